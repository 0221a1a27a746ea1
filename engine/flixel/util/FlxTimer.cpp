#include "flixel/util/FlxTimer.h"

#include "runtime/script_call.h"

#include <algorithm>
#include <climits>
#include <cmath>

namespace flixel::util {

Ref<FlxTimerManager> FlxTimer::globalManager;

FlxTimer::FlxTimer(Ref<FlxTimerManager> manager) : manager(manager ? manager : globalManager) {}

FlxTimer* FlxTimer::start(double newTime, Function callback, int newLoops) {
    time = std::abs(newTime);
    loops = std::abs(std::max(newLoops, -INT_MAX));
    onComplete = callback;
    passed = 0;
    loopsDone = 0;
    finished = false;
    active = true;
    manager->add(this);
    return this;
}

FlxTimer* FlxTimer::reset(double newTime) { return start(newTime < 0 ? time : newTime, onComplete, loops); }

void FlxTimer::cancel() {
    finished = true;
    active = false;
    manager->remove(this);
}

void FlxTimer::destroy() {
    cancel();
    onComplete = nullptr;
}

// All loops that have ended, at once: a timer of nearly no time has more of them in a frame than anybody
// could count one by one.
void FlxTimer::countLoops() {
    if (passed < time) return;
    constexpr double MOST = 1e9;
    double ended = time > 0 ? std::floor(passed / time) : loops > 0 ? MOST : 1; // without time: once a frame
    if (loops > 0 && ended >= loops - loopsDone) {
        ended = loops - loopsDone;
        finished = true;
    }
    passed = std::max(0.0, passed - ended * time);
    loopsDone = int(std::min(loopsDone + ended, MOST));
}

void FlxTimerManager::add(Ref<FlxTimer> timer) {
    ScriptCall::needPlaceAfter(_timers.length);
    if (std::exchange(timer->hasStarted, true) && _timers.contains(timer)) return;
    _timers.push(timer);
}

void FlxTimerManager::remove(Ref<FlxTimer> timer) { _timers.remove(timer); }

void FlxTimerManager::update(double elapsed) {
    // Count first, report afterwards: a callback sees all timers of the frame where they stand.
    Array<Ref<FlxTimer>> reached;
    for (const Value& entry : ListWalk(_timers)) {
        FlxTimer* timer = objectAs<FlxTimer>(entry); // scripts reach the list
        if (!timer || !timer->active || timer->finished) continue;
        timer->passed += elapsed;
        int before = timer->loopsDone;
        timer->countLoops();
        if (timer->loopsDone != before) reached.push(timer);
    }
    _timers.getBody()->removeIf([](const Value& entry) {
        const FlxTimer* timer = objectAs<FlxTimer>(entry);
        return !timer || timer->finished;
    });
    for (const Ref<FlxTimer>& timer : reached) {
        // Cancelled or started anew by an earlier callback of this frame: nothing to report.
        if (timer->loopsDone == 0 || (timer->finished && !timer->active)) continue;
        if (timer->finished) timer->active = false;
        Function callback = timer->onComplete;
        callback(timer);
    }
}

void FlxTimerManager::clear() {
    _timers.clear(); // first, or each would be looked for in it
    for (Ref<FlxTimer> timer : FlxTimer::all())
        if (timer->manager == this) timer->destroy();
    _timers.clear();
}

void FlxTimerManager::forEach(Function action) {
    for (const Value& entry : ListWalk(_timers)) action(entry);
}

} // namespace flixel::util
