#pragma once

#include "flixel/input/KeyState.h"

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

    // `time` is when the key moved.
    HIDDEN void keyDown(int code, int64_t time);
    HIDDEN bool keyUp(int code, int64_t time); // false when it wasn't held
    HIDDEN Array<int> heldKeys() const;
    HIDDEN int64_t cameInto(int state, int code) const; // see KeyState; the latest of all for the code ANY
    HIDDEN void endFrame();                             // "just" states end

  private:
    static constexpr int CODES = 320;
    KeyState keys[CODES];
};

} // namespace flixel::input::keyboard
