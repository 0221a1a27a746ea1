#pragma once

#include "runtime/reflect.h"

namespace flixel::input {

enum FlxInputState { JUST_RELEASED = -1, RELEASED = 0, PRESSED = 1, JUST_PRESSED = 2 };

} // namespace flixel::input

namespace flixel::input::keyboard {

class FlxKeyboard;

// One Bool property for each key name: FlxG.keys.justPressed.ENTER, also ANY and NONE.
class FlxKeyList : public Object {
  public:
    HIDDEN FlxKeyList(FlxKeyboard* keyboard, FlxInputState state) : keyboard(keyboard), state(state) {}
    HIDDEN bool operator[](const char* name) const;
    SCRIPT_NAME("__get") Value get(String name) const; // null for an unknown name

  private:
    FlxKeyboard* keyboard;
    FlxInputState state;
};

// The state of every key in this frame. A key that goes down and up between two frames is just pressed in the
// first and just released in the second.
class FlxKeyboard : public Object {
  public:
    FlxKeyboard();
    Ref<FlxKeyList> pressed, justPressed, justReleased;
    Array<int> preventDefaultKeys = nullptr; // accepted, without effect

    bool checkStatus(int keyCode, int state) const; // codes -1 and 0 are never pressed
    bool anyPressed(Array<int> keyCodes) const;
    bool anyJustPressed(Array<int> keyCodes) const;
    bool anyJustReleased(Array<int> keyCodes) const;
    int firstPressed() const;
    int firstJustPressed() const; // -1: none
    int firstJustReleased() const;
    void reset();

    HIDDEN void keyDown(int code);
    HIDDEN bool keyUp(int code); // false when it wasn't held
    HIDDEN Array<int> heldKeys() const;
    HIDDEN int64_t pressTime(int code) const; // on the host's clock
    HIDDEN void endFrame();                   // "just" states end

  private:
    static constexpr int CODES = 320;
    struct Key {
        signed char state = RELEASED;
        bool releaseFollows = false; // went up in the frame in which it went down
        int64_t pressTime = 0;
    } keys[CODES];
};

} // namespace flixel::input::keyboard
