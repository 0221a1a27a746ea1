/*
 * Keeps the listeners of each event type in a list sorted by falling priority and calls them in
 * that order. Adding and removing change the list itself, whereas a dispatch walks a copy, so
 * listeners may do both while it runs.
 */
#include "openfl/events/Event.h"

namespace openfl::events {

void EventDispatcher::addEventListener(String type, Function listener, bool, int priority, bool) {
    if (!listener) return;
    if (listeners.isNull()) listeners = Map<String, Array<Ref<Listener>>>();
    if (!listeners.exists(type)) listeners.set(type, {});
    Array<Ref<Listener>> list = listeners[type];
    for (Ref<Listener> present : list)
        if (present->function == listener) return;
    // Goes behind all of equal priority: into 5, 0 a new 0 comes last, a 3 between them.
    int place = 0;
    while (place < list.length && list[place]->priority >= priority) ++place;
    list.insert(place, make<Listener>(listener, priority));
}

void EventDispatcher::removeEventListener(String type, Function listener, bool) {
    if (listeners.isNull() || !listeners.exists(type)) return;
    Array<Ref<Listener>> list = listeners[type];
    for (Ref<Listener> present : list) {
        if (!(present->function == listener)) continue;
        // A running dispatch still has this entry in its copy; only the shared object can tell it
        // of the removal.
        present->function = nullptr;
        list.remove(present);
        return;
    }
}

bool EventDispatcher::hasEventListener(String type) const {
    return !listeners.isNull() && listeners.exists(type) && listeners[type].length > 0;
}

bool EventDispatcher::dispatchEvent(Ref<Event> event) {
    if (!hasEventListener(event->type)) return false;
    // An event sent on by a second dispatcher keeps its first target.
    if (!event->target) event->target = this;
    for (Ref<Listener> listener : listeners[event->type].copy()) listener->function(event);
    return true;
}

} // namespace openfl::events
