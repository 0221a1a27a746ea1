/*
 * Keeps listeners without duplicates; `onceOnly` marks those that go at their first call.
 */
#include "flixel/util/FlxSignal.h"

namespace flixel::util {

void FlxSignal::add(Function listener) {
    if (listener && !has(listener)) listeners.push(listener);
}

void FlxSignal::addOnce(Function listener) {
    if (!listener || has(listener)) return;
    listeners.push(listener);
    onceOnly.push(listener);
}

void FlxSignal::remove(Function listener) {
    listeners.remove(listener);
    onceOnly.remove(listener);
}

void FlxSignal::removeAll() {
    listeners.clear();
    onceOnly.clear();
}

void FlxSignal::dispatchAll(Array<> arguments) {
    // Walks a copy, so callbacks may change the list.
    for (Function listener : listeners.copy()) {
        if (!has(listener)) continue;
        // Removed before the call, so a nested dispatch doesn't repeat it.
        if (onceOnly.contains(listener)) remove(listener);
        listener.call(arguments);
    }
}

} // namespace flixel::util
