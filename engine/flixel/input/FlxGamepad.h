#pragma once

#include "flixel/input/FlxKeyboard.h"
#include "flixel/util/FlxSignal.h"

namespace platform {
struct Event;
}

namespace flixel::input::gamepad {

class FlxGamepad;

// One Bool property for each input name, plus ALL and NONE.
class FlxGamepadButtonList : public Object {
  public:
    HIDDEN FlxGamepadButtonList(FlxGamepad* pad, FlxInputState state) : pad(pad), state(state) {}
    HIDDEN bool operator[](const char* name) const;
    SCRIPT_NAME("__get") Value get(String name) const;

  private:
    FlxGamepad* pad;
    FlxInputState state;
};

class FlxGamepad : public Object {
  public:
    explicit FlxGamepad(int id);
    int id; // slot
    bool connected = true;
    Ref<FlxGamepadButtonList> pressed, justPressed, justReleased;
    bool checkStatus(int inputID, int state) const;
    double getXAxis(int stick) const; // -1 to 1, right positive, 0 near the centre
    double getYAxis(int stick) const; // down positive
    bool anyInput() const;

    HIDDEN int64_t cameInto(int state, int inputID) const; // see KeyState; the latest of all for ANY
    HIDDEN void deliver(const platform::Event& event);
    HIDDEN void endFrame();

  private:
    void setButton(int inputID, bool down, int64_t time);
    static constexpr int INPUTS = 48;
    KeyState buttons[INPUTS];
    double axes[6] = {};
};

class FlxGamepadManager : public Object {
  public:
    READ_PROPERTY(int, numActiveGamepads);
    Ref<FlxGamepad> lastActive;
    Ref<util::FlxSignal> deviceConnected = make<util::FlxSignal>();    // with the new pad
    Ref<util::FlxSignal> deviceDisconnected = make<util::FlxSignal>(); // with the one that is gone
    int get_numActiveGamepads() const;
    Ref<FlxGamepad> getByID(int slot) const; // null for an empty slot
    Array<Ref<FlxGamepad>> getActiveGamepads() const;
    bool anyPressed(int inputID) const;
    bool anyJustPressed(int inputID) const;
    bool anyJustReleased(int inputID) const;

    HIDDEN void deliver(const platform::Event& event);
    HIDDEN void endFrame();

  private:
    Array<Ref<FlxGamepad>> slots;
};

} // namespace flixel::input::gamepad
