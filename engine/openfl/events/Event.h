/*
 * Carries what happened, as an Event or a subclass with more details, from a sender to the
 * functions registered under the event's type. Types are compared as text, so names other than the
 * constants work too. A dispatcher calls its own listeners only: `bubbles` sends nothing on to a
 * parent.
 */
#pragma once

#include "runtime/reflect.h"

namespace openfl::events {

class Event : public Object {
  public:
    Event(String type, bool bubbles = false, bool cancelable = false)
        : type(type), bubbles(bubbles), cancelable(cancelable) {}
    String type;
    bool bubbles, cancelable;
    Ref<Object> target;
    void preventDefault() { defaultPrevented = true; }
    bool isDefaultPrevented() const { return defaultPrevented; }

    static constexpr const char *ADDED_TO_STAGE = "addedToStage", *ENTER_FRAME = "enterFrame",
                                *RESIZE = "resize", *FULLSCREEN = "fullScreen", *COMPLETE = "complete",
                                *CANCEL = "cancel", *SELECT = "select", *IO_ERROR = "ioError";

  private:
    // Nothing sets it back, so an event dispatched a second time still has the answer of the
    // first.
    bool defaultPrevented = false;
};

class KeyboardEvent : public Event {
  public:
    KeyboardEvent(String type, bool bubbles = true, bool cancelable = true, int charCode = 0, int keyCode = 0)
        : Event(type, bubbles, cancelable), charCode(charCode), keyCode(keyCode) {}
    int charCode, keyCode;
    HIDDEN double age = 0; // milliseconds since the key moved
    static constexpr const char *KEY_DOWN = "keyDown", *KEY_UP = "keyUp";
};

class UncaughtErrorEvent : public Event {
  public:
    static constexpr const char* UNCAUGHT_ERROR = "uncaughtError";
    // In the list `error` is the parameter, which hides the member of that name: listeners find
    // the bare thrown value there.
    HIDDEN explicit UncaughtErrorEvent(const Error& error)
        : Event(UNCAUGHT_ERROR, true, true), error(error.value), raised(error) {}
    Value error;
    HIDDEN Error raised; // with its call stack
};

// A listener removed during a dispatch isn't called any more in it; one added is called in the next.
class EventDispatcher : public Object {
  public:
    // A function already registered for the type isn't added again and keeps its first priority.
    void addEventListener(String type, Function listener, bool useCapture = false, int priority = 0,
                          bool useWeakReference = false);
    void removeEventListener(String type, Function listener, bool useCapture = false);
    bool hasEventListener(String type) const;
    // True if there was a listener, whatever it did with the event.
    bool dispatchEvent(Ref<Event> event);

  private:
    struct Listener final : Object {
        Listener(Function function, int priority) : function(function), priority(priority) {}
        Function function; // null: removed
        int priority;
    };
    Map<String, Array<Ref<Listener>>> listeners = nullptr;
};

} // namespace openfl::events
