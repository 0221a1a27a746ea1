/*
 * Measures what Lua and Haxe scripts cost a play state: single calls into the game, hooks that no
 * script defines, ten scripts that move receptors, and the start of a script. openPlayState builds
 * the state by hand instead of switching to it. start and startHaxe then load code and push the
 * script to the state's luaArray or haxeArray, and most benchmarks call hooks through callOnLuas
 * or callOnHaxes.
 */
#include "open_game.h"
#include "platform/files/files.h"
#include "play/PlayState.h"

#include <benchmark/benchmark.h>

// Scripts in a play state with eight receptors.

namespace {

// Gives the state only a boyfriend and the receptors, so a script here can use little else of it.
// The state becomes the current instance before any script starts.
Ref<PlayState> openPlayState() {
    openGame();
    platform::files::createFolder("mods");
    platform::setLogListener([](std::string_view) {}); // each start of a script is logged
    Ref<PlayState> play = make<PlayState>();
    PlayState::set_instance(play);
    play->boyfriend = make<Boyfriend>(770, 100);
    play->strumLineNotes = make<GroupOf<StrumNote>>();
    // i / 4 splits the eight into two groups of four: receptor 5 stands at x = 500 with the
    // numbers 1 and 1.
    for (int i = 0; i < 8; ++i) play->strumLineNotes->add(make<StrumNote>(100 * i, 50, i % 4, i / 4));
    return play;
}

// Nothing is measured when scripts are left out.
void demand(benchmark::State& state, bool hasRun) {
    // Called ahead of a benchmark's loop, this makes the loop do no rounds and the result an error
    // instead of a tiny time.
    if (!hasRun) state.SkipWithError("no script ran");
}

// TembraLua is given a path, so the code goes through a file in mods, which is deleted as soon as
// the constructor returns. All scripts use the same path, one after the other.
Ref<TembraLua> start(benchmark::State& state, const Ref<PlayState>& play, const char* code) {
    platform::files::write("mods/bench.lua", code);
    Ref<TembraLua> script = make<TembraLua>("mods/bench.lua");
    platform::files::remove("mods/bench.lua");
    demand(state, bool(script->lua));
    play->luaArray.push(script);
    return script;
}

void startHaxe(benchmark::State& state, const Ref<PlayState>& play, const char* code) {
    // Takes the code itself, so unlike start it touches no file.
    const Ref<kavo::TembraHX> script = make<kavo::TembraHX>(code, nullptr, 1);
    demand(state, script->loaded);
    play->haxeArray.push(script);
}

// The time of one call inside a loop of the script, as a script sees it.
void callsFromScript(benchmark::State& state, const char* call) {
    constexpr int TIMES = 10000;
    Ref<PlayState> play = openPlayState();
    const std::string loop = std::string("function loop(times) for i = 1, times do ") + call + " end end";
    Ref<TembraLua> script = start(state, play, loop.c_str());
    // One round enters the script once and makes 10,000 calls there, so the cost of entering
    // nearly vanishes in the time per item. The step of the Lua loop remains part of it.
    for (auto _ : state) script->call("loop", {TIMES});
    state.SetItemsProcessed(state.iterations() * TIMES);
}

void hookNobodyHas(benchmark::State& state) {
    constexpr int SCRIPTS = 10;
    Ref<PlayState> play = openPlayState();
    // The scripts do have a hook, but under another name than the one called below, so what is
    // timed is finding out that there is nothing to run.
    for (int i = 0; i < SCRIPTS; ++i) start(state, play, "function onUpdate() end");
    const Array<> arguments = {0.016};
    for (auto _ : state) play->callOnLuas("onSomething", arguments);
    // An item is one script asked, not one round over all ten.
    state.SetItemsProcessed(state.iterations() * SCRIPTS);
}

void haxeHookNobodyHas(benchmark::State& state) {
    constexpr int SCRIPTS = 10;
    Ref<PlayState> play = openPlayState();
    for (int i = 0; i < SCRIPTS; ++i) startHaxe(state, play, "function update(elapsed) {}");
    const Array<> arguments = {0.016};
    for (auto _ : state) play->callOnHaxes("onEvent", arguments);
    state.SetItemsProcessed(state.iterations() * SCRIPTS);
}

// What a frame costs that ten scripts fill with movement.
void tenScriptsMoveReceptors(benchmark::State& state) {
    Ref<PlayState> play = openPlayState();
    // Each script sets two properties of eight receptors, so a round makes 10 * 8 * 2 = 160 calls
    // by group name, index and property name.
    for (int i = 0; i < 10; ++i)
        start(state, play, R"(
            local time = 0
            function onUpdate(elapsed)
                time = time + elapsed
                for i = 0, 7 do
                    setPropertyFromGroup('strumLineNotes', i, 'x', 100 * i + 30 * math.sin(time + i))
                    setPropertyFromGroup('strumLineNotes', i, 'y', 50 + 20 * math.cos(time + i))
                end
            end)");
    const Array<> arguments = {0.016};
    for (auto _ : state) play->callOnLuas("onUpdate", arguments);
}

void tenHaxeScriptsMoveReceptors(benchmark::State& state) {
    Ref<PlayState> play = openPlayState();
    // Moves the receptors as the Lua scripts do, but takes them from the game's list and writes
    // their fields directly.
    for (int i = 0; i < 10; ++i)
        startHaxe(state, play, R"(
            var time = 0.0;
            function update(elapsed) {
                time += elapsed;
                for (i => receptor in game.strumLineNotes.members) {
                    receptor.x = 100 * i + 30 * Math.sin(time + i);
                    receptor.y = 50 + 20 * Math.cos(time + i);
                }
            })");
    const Array<> arguments = {0.016};
    for (auto _ : state) play->callOnHaxes("update", arguments);
}

void startScript(benchmark::State& state) {
    Ref<PlayState> play = openPlayState();
    for (auto _ : state) {
        // Writing and deleting the file is part of the measured time.
        start(state, play, "function onCreate() end");
        // Emptying the array and freeing what is unused keeps scripts of earlier rounds from
        // piling up.
        play->luaArray.clear();
        Object::freeUnused();
    }
}

void startHaxeScript(benchmark::State& state) {
    Ref<PlayState> play = openPlayState();
    for (auto _ : state) {
        startHaxe(state, play, "function create() {}");
        // The array is emptied in each round, so index 0 is the script just started.
        play->haxeArray[0]->destroy();
        play->haxeArray.clear();
        Object::freeUnused();
    }
}

BENCHMARK_CAPTURE(callsFromScript, getProperty, "local x = getProperty('boyfriend.x')");
// The dots are followed one by one: boyfriend, then its scale, then x.
BENCHMARK_CAPTURE(callsFromScript, setProperty, "setProperty('boyfriend.scale.x', 1.5)");
BENCHMARK_CAPTURE(callsFromScript, getPropertyFromGroup,
                  "local x = getPropertyFromGroup('strumLineNotes', 3, 'x')");
BENCHMARK(hookNobodyHas);
BENCHMARK(tenScriptsMoveReceptors)->Unit(benchmark::kMicrosecond);
BENCHMARK(startScript)->Unit(benchmark::kMicrosecond);
BENCHMARK(haxeHookNobodyHas);
BENCHMARK(tenHaxeScriptsMoveReceptors)->Unit(benchmark::kMicrosecond);
BENCHMARK(startHaxeScript)->Unit(benchmark::kMicrosecond);

} // namespace
