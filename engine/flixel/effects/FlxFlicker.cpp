/*
 * Toggles an object's visibility on a timer and leaves it in a chosen state. flicker() enters each
 * run in a shared list, where find() looks for an object's run and drops those whose timer is no
 * longer active. A run that completes and one that is cut short both go through stop(), which
 * takes it off the list.
 */
#include "flixel/effects/FlxFlicker.h"

#include <algorithm>
#include <cmath>

namespace flixel::effects {

// Those at work. A screen switch ends their timers, and what is left here is dropped with the next flicker.
static Array<Ref<FlxFlicker>>& running() {
    static Array<Ref<FlxFlicker>> flickers;
    return flickers;
}

static Ref<FlxFlicker> find(const Ref<FlxBasic>& object) {
    // Walks a copy, because entries are removed from the real list on the way.
    for (const Ref<FlxFlicker>& flicker : running().copy()) {
        if (!flicker->timer->active) running().remove(flicker);
        else if (flicker->object == object) return flicker;
    }
    return nullptr;
}

Ref<FlxFlicker> FlxFlicker::flicker(Ref<FlxBasic> object, double duration, double interval, bool endVisible,
                                    bool forceRestart, Function onComplete) {
    if (!object) throwNullReference();
    if (Ref<FlxFlicker> present = find(object)) {
        if (!forceRestart) return present;
        present->stop();
    }
    Ref<FlxFlicker> flicker = make<FlxFlicker>();
    flicker->object = object;
    flicker->endVisibility = endVisible;
    flicker->completionCallback = onComplete;
    flicker->timer = make<util::FlxTimer>();
    running().push(flicker);
    if (interval <= 0) interval = 1.0 / 60;
    // 1 second at 0.04 gives 25 toggles. A short positive duration still gets one, since 0 loops
    // makes the timer repeat without end.
    int loops = duration <= 0 ? 0 : std::max(1, int(std::lround(duration / interval)));
    Function blink = Function(flicker.get(), [flicker = flicker.get()](Ref<util::FlxTimer> timer) {
        flicker->object->visible = !flicker->object->visible;
        if (!timer->finished) return;
        // Taken out first because stop() clears it. The callback then finds the object in its
        // final state.
        Function callback = flicker->completionCallback;
        flicker->stop();
        callback(flicker);
    });
    flicker->timer->start(interval, blink, loops);
    return flicker;
}

void FlxFlicker::stop() {
    // A null object marks a run that is over, so a second stop() does nothing.
    if (!object) return;
    timer->destroy();
    object->visible = endVisibility;
    object = nullptr;
    completionCallback = nullptr;
    running().remove(this);
}

bool FlxFlicker::isFlickering(Ref<FlxBasic> object) { return bool(find(object)); }
void FlxFlicker::stopFlickering(Ref<FlxBasic> object) {
    if (Ref<FlxFlicker> flicker = find(object)) flicker->stop();
}

} // namespace flixel::effects
