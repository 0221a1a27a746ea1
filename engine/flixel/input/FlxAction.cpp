#include "flixel/input/FlxAction.h"

#include "flixel/FlxG.h"
#include "flixel/FlxGame.h"
#include "flixel/input/FlxGamepad.h"

namespace flixel::input::actions {

bool FlxActionInputDigitalKeyboard::check() const { return FlxG::keys->checkStatus(inputID, trigger); }

bool FlxActionInputDigitalGamepad::check() const {
    Array<Ref<gamepad::FlxGamepad>> pads = FlxG::gamepads->getActiveGamepads();
    if (deviceID >= 0) {
        Ref<gamepad::FlxGamepad> pad = FlxG::gamepads->getByID(deviceID);
        return pad && pad->checkStatus(inputID, trigger);
    }
    for (const Ref<gamepad::FlxGamepad>& pad : pads) {
        if (pad->checkStatus(inputID, trigger)) return true;
        if (deviceID == -2) return false;
    }
    return false;
}

FlxActionDigital* FlxActionDigital::addKey(int key, int trigger) {
    return add(make<FlxActionInputDigitalKeyboard>(key, trigger));
}
FlxActionDigital* FlxActionDigital::addGamepad(int inputID, int trigger, int gamepadID) {
    return add(make<FlxActionInputDigitalGamepad>(inputID, trigger, gamepadID));
}
FlxActionDigital* FlxActionDigital::add(Ref<FlxActionInput> input) {
    if (!inputs.contains(input)) inputs.push(input);
    return this;
}
void FlxActionDigital::remove(Ref<FlxActionInput> input, bool destroy) {
    if (inputs.remove(input) && destroy) input->destroy();
}
void FlxActionDigital::removeAll(bool destroy) {
    for (const Ref<FlxActionInput>& input : inputs.copy()) remove(input, destroy);
}

bool FlxActionDigital::check() {
    if (checkedIn != FlxGame::frameNumber) {
        checkedIn = FlxGame::frameNumber;
        answer = false;
        for (const Ref<FlxActionInput>& input : inputs)
            if (input && input->check()) {
                answer = true;
                break;
            }
        if (answer) callback(this);
    }
    return answer;
}

void FlxActionDigital::destroy() {
    removeAll();
    callback = nullptr;
}

FlxActionSet::FlxActionSet(String name, Array<Ref<FlxActionDigital>> digital, Array<> analog)
    : name(name), digitalActions(digital.isNull() ? Array<Ref<FlxActionDigital>>() : digital),
      analogActions(analog.isNull() ? Array<>() : analog) {}

bool FlxActionSet::add(Ref<FlxActionDigital> action) {
    if (digitalActions.contains(action)) return false;
    digitalActions.push(action);
    return true;
}

bool FlxActionSet::remove(Ref<FlxActionDigital> action, bool destroy) {
    if (!digitalActions.remove(action)) return false;
    if (destroy) action->destroy();
    return true;
}

void FlxActionSet::update() {
    if (!active) return;
    for (const Ref<FlxActionDigital>& action : digitalActions) action->check();
}

void FlxActionSet::destroy() {
    for (const Ref<FlxActionDigital>& action : digitalActions.copy()) action->destroy();
    digitalActions.clear();
}

} // namespace flixel::input::actions
