/*
 * Starts and cancels timers for scripts, one per tag: runTimer cancels the tag's old timer first,
 * and a timer gives up its tag when its last loop ends.
 */
#include "api/lookup.h"

// Timers under tags. All scripts hear of every loop.

using namespace api;

void TembraLua::cancelTimer(String tag) {
    const Ref<FlxTimer> timer = play()->modchartTimers[tag];
    if (!timer) return;
    timer->cancel();
    timer->destroy();
    play()->modchartTimers.remove(tag);
}

namespace {

void runTimer(String tag, std::optional<double> time, std::optional<int> loops) {
    TembraLua::cancelTimer(tag);
    const Function completed = [tag](Ref<FlxTimer> timer) {
        // The tag is freed before the scripts hear of it. Otherwise a timer started under the same
        // tag in onTimerCompleted would lose its entry.
        if (timer->finished) play()->modchartTimers.remove(tag);
        play()->callOnLuas("onTimerCompleted", {tag, timer->loops, timer->loopsLeft});
    };
    const Ref<FlxTimer> timer = make<FlxTimer>();
    timer->start(time.value_or(1), completed, loops.value_or(1));
    play()->modchartTimers.set(tag, timer);
}

const LuaFunctions functions = {
    {"runTimer", lua::bind<runTimer>},
    {"cancelTimer", lua::bind<TembraLua::cancelTimer>},
};

} // namespace
