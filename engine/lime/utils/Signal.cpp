/*
 * Keeps listeners and calls them in turn; one added for a single call stands in both lists, so
 * removal must clear both.
 */
#include "lime/utils/Signal.h"

namespace lime::utils {

void Signal::add(Function listener) {
    if (listener && !has(listener)) listeners.push(listener);
}

void Signal::addOnce(Function listener) {
    if (!listener || has(listener)) return;
    listeners.push(listener);
    onceOnly.push(listener);
}

void Signal::remove(Function listener) {
    listeners.remove(listener);
    onceOnly.remove(listener);
}

void Signal::removeAll() {
    listeners.clear();
    onceOnly.clear();
}

void Signal::dispatchAll(Array<> arguments) {
    // Walks a copy, so a listener added meanwhile waits for the next dispatch.
    for (Function listener : listeners.copy()) {
        if (!has(listener)) continue;
        // Removed before its call, so that it isn't called again if it dispatches the same signal.
        if (onceOnly.contains(listener)) remove(listener);
        listener.call(arguments);
    }
}

} // namespace lime::utils
