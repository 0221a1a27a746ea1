/*
 * Keeps the state of each pad's buttons, sticks and triggers and answers questions about them. The
 * manager passes each platform event to the pad in its slot, which records it as a press or
 * release with its time; sticks and triggers also act as buttons. Bindings and the named
 * properties both read the result through checkStatus(). endFrame() must come after the game has
 * looked at the frame's input, since it moves the buttons on and lets go of unplugged pads.
 */
#include "flixel/input/FlxGamepad.h"

#include "platform/host.h"
#include "platform/keys.h"

#include <algorithm>
#include <cmath>

namespace flixel::input::gamepad {

// Input codes as bindings hold them, see platform/keys.h.
static constexpr int ANY = -2, NONE = -1, LEFT_TRIGGER = 17, RIGHT_TRIGGER = 18, RIGHT_ANALOG_STICK = 20,
                     LEFT_STICK_DIGITAL_UP = 34, RIGHT_STICK_DIGITAL_UP = 38;
// Stick values below 0.15 in size read as 0, others pass unscaled: 0.1 gives 0, 0.2 stays 0.2. A
// direction or trigger counts as held only above 0.5, not at 0.5 itself.
static constexpr double DEAD_ZONE = 0.15, DIGITAL_FROM = 0.5;

bool FlxGamepadButtonList::operator[](const char* name) const { return get(name).toBool(); }

Value FlxGamepadButtonList::get(String name) const {
    // checkStatus(NONE) tells whether some input is not in the state, so its opposite means that
    // all are.
    if (name == "ALL") return !pad->checkStatus(NONE, state);
    int code = platform::gamepadCode(name.view());
    if (code == platform::unknownCode) return {};
    // As a property, NONE means that no input is in the state, which differs from passing the code
    // NONE to checkStatus().
    if (code == NONE) return !pad->checkStatus(ANY, state);
    return pad->checkStatus(code, state);
}

FlxGamepad::FlxGamepad(int id)
    : id(id), pressed(make<FlxGamepadButtonList>(this, PRESSED)),
      justPressed(make<FlxGamepadButtonList>(this, JUST_PRESSED)),
      justReleased(make<FlxGamepadButtonList>(this, JUST_RELEASED)) {}

// One pass notes both whether some input is in the state and whether some input is not; ANY
// returns the first, NONE the second. Other codes outside the table are false for every state,
// RELEASED included.
bool FlxGamepad::checkStatus(int inputID, int state) const {
    if (inputID == ANY || inputID == NONE) {
        bool found = false, free = false;
        for (const KeyState& button : buttons) (button.is(state) ? found : free) = true;
        return inputID == ANY ? found : free;
    }
    return inputID >= 0 && inputID < INPUTS && buttons[inputID].is(state);
}

bool FlxGamepad::anyInput() const { return checkStatus(ANY, PRESSED); }

static double outsideDeadZone(double value) { return std::abs(value) < DEAD_ZONE ? 0 : value; }
// Axes 0 and 1 belong to the left stick, 2 and 3 to the right. A code other than
// RIGHT_ANALOG_STICK reads the left one.
double FlxGamepad::getXAxis(int stick) const {
    return outsideDeadZone(axes[stick == RIGHT_ANALOG_STICK ? 2 : 0]);
}
double FlxGamepad::getYAxis(int stick) const {
    return outsideDeadZone(axes[stick == RIGHT_ANALOG_STICK ? 3 : 1]);
}

// A code outside the table, not just ANY, gives the latest time of all inputs.
int64_t FlxGamepad::cameInto(int state, int inputID) const {
    if (inputID >= 0 && inputID < INPUTS) return buttons[inputID].cameInto(state);
    int64_t latest = 0;
    for (const KeyState& button : buttons) latest = std::max(latest, button.cameInto(state));
    return latest;
}

void FlxGamepad::setButton(int inputID, bool down, int64_t time) {
    if (inputID < 0 || inputID >= INPUTS) return;
    if (down) buttons[inputID].press(time);
    else buttons[inputID].release(time);
}

void FlxGamepad::deliver(const platform::Event& event) {
    if (event.kind != platform::EventKind::gamepadAxis) {
        setButton(event.code, event.kind == platform::EventKind::gamepadDown, event.time);
        return;
    }
    int axis = int(event.axis);
    // Stored raw; the dead zone is applied only when the axis is read.
    axes[axis] = event.value;
    if (axis >= 4) {
        setButton(axis == 4 ? LEFT_TRIGGER : RIGHT_TRIGGER, event.value > DIGITAL_FROM, event.time);
        return;
    }
    // Directions stand in the order up, right, down, left.
    int up = axis < 2 ? LEFT_STICK_DIGITAL_UP : RIGHT_STICK_DIGITAL_UP;
    // Odd axes are vertical. A value of 0.8 on axis 3 presses 38 + 2, down, and releases 38, up.
    // Both directions are set each time, so a stick thrown straight across lets go of the side it
    // left.
    bool vertical = axis % 2 == 1;
    setButton(up + (vertical ? 2 : 1), event.value > DIGITAL_FROM, event.time);
    setButton(up + (vertical ? 0 : 3), event.value < -DIGITAL_FROM, event.time);
}

void FlxGamepad::endFrame() {
    for (KeyState& button : buttons) button.endFrame();
}

// ---- FlxGamepadManager ----

Array<Ref<FlxGamepad>> FlxGamepadManager::getActiveGamepads() const {
    // An unplugged pad still counts until endFrame() empties its slot.
    return slots.filter([](const Ref<FlxGamepad>& pad) { return bool(pad); });
}
int FlxGamepadManager::get_numActiveGamepads() const { return getActiveGamepads().length; }
Ref<FlxGamepad> FlxGamepadManager::getByID(int slot) const { return slots[slot]; }

static bool any(const Array<Ref<FlxGamepad>>& pads, int inputID, int state) {
    for (const Ref<FlxGamepad>& pad : pads)
        if (pad->checkStatus(inputID, state)) return true;
    return false;
}
bool FlxGamepadManager::anyPressed(int inputID) const { return any(getActiveGamepads(), inputID, PRESSED); }
bool FlxGamepadManager::anyJustPressed(int inputID) const {
    return any(getActiveGamepads(), inputID, JUST_PRESSED);
}
bool FlxGamepadManager::anyJustReleased(int inputID) const {
    return any(getActiveGamepads(), inputID, JUST_RELEASED);
}

void FlxGamepadManager::deliver(const platform::Event& event) {
    if (event.kind == platform::EventKind::gamepadAdded) {
        if (getByID(event.pad)) endFrame(); // the one before it is still leaving
        Ref<FlxGamepad> pad = make<FlxGamepad>(event.pad);
        slots.set(event.pad, pad);
        deviceConnected->dispatch(pad);
        return;
    }
    Ref<FlxGamepad> pad = getByID(event.pad);
    if (!pad) return;
    if (event.kind == platform::EventKind::gamepadRemoved) {
        pad->connected = false; // it leaves after the frame that learns of its buttons
        return;
    }
    pad->deliver(event);
    // A release that leaves nothing held, or a stick moved only slightly, doesn't make a pad the
    // last active one.
    if (pad->anyInput()) lastActive = pad;
}

void FlxGamepadManager::endFrame() {
    for (int slot = 0; slot < slots.length; ++slot) {
        // This reference keeps the pad alive for the listeners after its slot is emptied.
        const Ref<FlxGamepad> pad = slots[slot];
        if (!pad) continue;
        pad->endFrame();
        if (pad->connected) continue;
        // The slot and lastActive are cleared before the signal, so listeners find the manager
        // already without the pad.
        slots.set(slot, nullptr);
        if (lastActive == pad) lastActive = nullptr;
        deviceDisconnected->dispatch(pad);
    }
}

} // namespace flixel::input::gamepad
