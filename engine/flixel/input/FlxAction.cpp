/*
 * Answers whether a named action is set off, by asking the keyboard and the gamepads about each
 * key or button bound to it. A set refreshes its actions once per update, and each action
 * remembers its answer for the frame, so later questions cost nothing and its callback runs at
 * most once per frame. Inputs are asked in binding order and the first match decides.
 */
#include "flixel/input/FlxAction.h"

#include "flixel/FlxG.h"
#include "flixel/FlxGame.h"
#include "flixel/input/FlxGamepad.h"
#include "platform/host.h"

namespace flixel::input::actions {

bool FlxActionInputDigitalKeyboard::check() const { return FlxG::keys->checkStatus(inputID, trigger); }

int64_t FlxActionInputDigitalKeyboard::time() const { return FlxG::keys->cameInto(trigger, inputID); }

// Slot 3 looks at that pad alone, -1 goes through the pads until one matches, and -2 stops after
// the first active pad even if a later one would match.
Ref<gamepad::FlxGamepad> FlxActionInputDigitalGamepad::findPad() const {
    Array<Ref<gamepad::FlxGamepad>> pads = FlxG::gamepads->getActiveGamepads();
    // An empty slot gives a null entry here, hence the test of pad in the loop.
    if (deviceID >= 0) pads = {FlxG::gamepads->getByID(deviceID)};
    for (const Ref<gamepad::FlxGamepad>& pad : pads) {
        if (pad && pad->checkStatus(inputID, trigger)) return pad;
        if (deviceID == -2) break;
    }
    return nullptr;
}

bool FlxActionInputDigitalGamepad::check() const { return bool(findPad()); }

int64_t FlxActionInputDigitalGamepad::time() const {
    Ref<gamepad::FlxGamepad> pad = findPad();
    return pad ? pad->cameInto(trigger, inputID) : 0;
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
    // Walks a copy because remove() shrinks inputs.
    for (const Ref<FlxActionInput>& input : inputs.copy()) remove(input, destroy);
}

bool FlxActionDigital::check() {
    if (checkedIn != FlxGame::frameNumber) {
        // Marked before the callback runs, so a callback that calls check() gets the stored answer
        // instead of starting over.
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

// Asks the inputs anew instead of using the stored answer. The host's clock is divided by 1000, so
// a difference of 2500 gives 2.5 milliseconds; 0 if no input matches.
double FlxActionDigital::age() const {
    for (const Ref<FlxActionInput>& input : inputs)
        if (input && input->check()) return double(platform::host().now() - input->time()) / 1000;
    return 0;
}

void FlxActionDigital::destroy() {
    // Destroys the inputs too, even those also bound to another action.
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
