#pragma once

#include "flixel/util/IFlxDestroyable.h"

namespace flixel::input::gamepad {
class FlxGamepad;
}

namespace flixel::input::actions {

enum class FlxInputDevice { UNKNOWN, MOUSE, MOUSE_WHEEL, KEYBOARD, GAMEPAD, STEAM_CONTROLLER, ALL, NONE };

// One key or button that sets off an action when it is in its trigger state.
class FlxActionInput : public util::IFlxDestroyable {
  public:
    FlxInputDevice device = FlxInputDevice::UNKNOWN;
    int deviceID; // pad slot; -1 all pads, -2 the first active one, which keyboard inputs carry too
    int inputID;
    int trigger; // an FlxInputState: pressed holds also in the frame of the press
    virtual bool check() const { return false; }
    HIDDEN virtual int64_t time() const { return 0; } // when it came into that state, on the host's clock

  protected:
    FlxActionInput(FlxInputDevice device, int deviceID, int inputID, int trigger)
        : device(device), deviceID(deviceID), inputID(inputID), trigger(trigger) {}
};

class FlxActionInputDigitalKeyboard : public FlxActionInput {
  public:
    FlxActionInputDigitalKeyboard(int key, int trigger)
        : FlxActionInput(FlxInputDevice::KEYBOARD, -2, key, trigger) {}
    bool check() const override;
    int64_t time() const override;
};

class FlxActionInputDigitalGamepad : public FlxActionInput {
  public:
    FlxActionInputDigitalGamepad(int inputID, int trigger, int gamepadID = -2)
        : FlxActionInput(FlxInputDevice::GAMEPAD, gamepadID, inputID, trigger) {}
    bool check() const override;
    int64_t time() const override;

  private:
    Ref<gamepad::FlxGamepad> findPad() const; // one on which it is in its trigger state
};

class FlxActionDigital : public util::IFlxDestroyable {
  public:
    explicit FlxActionDigital(String name = "", Function callback = nullptr)
        : name(name), callback(callback) {}
    String name;
    Function callback;
    Array<Ref<FlxActionInput>> inputs; // in binding order

    // Both always add a new input, so equal bindings pile up.
    FlxActionDigital* addKey(int key, int trigger);
    FlxActionDigital* addGamepad(int inputID, int trigger, int gamepadID = -2);
    FlxActionDigital* add(Ref<FlxActionInput> input); // skips only the very same object
    void remove(Ref<FlxActionInput> input, bool destroy = false);
    void removeAll(bool destroy = true);
    // Looked up at most once a frame, and right without any manager.
    bool check();
    // Milliseconds since the press or release that sets it off: a frame learns of it only afterwards.
    HIDDEN double age() const;
    void destroy() override;

  private:
    int checkedIn = -1; // frame
    bool answer = false;
};

class FlxActionSet : public util::IFlxDestroyable {
  public:
    explicit FlxActionSet(String name = "", Array<Ref<FlxActionDigital>> digitalActions = nullptr,
                          Array<> analogActions = nullptr);
    String name;
    Array<Ref<FlxActionDigital>> digitalActions;
    Array<> analogActions;
    bool active = true;
    bool add(Ref<FlxActionDigital> action); // skips one already present
    bool remove(Ref<FlxActionDigital> action, bool destroy = true);
    virtual void update(); // refreshes every action while active
    void destroy() override;
};

class FlxActionManager : public util::IFlxDestroyable {
  public:
    Array<Ref<FlxActionSet>> sets;
    int addSet(Ref<FlxActionSet> set) { return sets.push(set) - 1; }
};

} // namespace flixel::input::actions
