/*
 * Turns keys and gamepad buttons into named actions. One table pairs the actions with a control
 * and a trigger state; the constructor builds them from it, and binding, unbinding and lookup walk
 * the same table, so a key bound to a direction reaches its held, pressed and released actions
 * together. Controls, devices and schemes come in as dynamic values and are checked against their
 * enum before use. Keyboard schemes and the default gamepad layout are data too, fed through the
 * same binding calls.
 */
#include "settings/Controls.h"

#include "platform/keys.h"
#include "settings/ClientPrefs.h"

using namespace flixel::input;
using namespace flixel::input::actions;

// Every action with its control and what its keys must do to set it off; in the order of the set.
struct ActionRow {
    // Becomes the key in byName, by which checkByName and copyFrom find the action.
    const char* name;
    // A pointer to the member, not to an action, so one constant table serves all sets.
    Ref<Controls::Action> Controls::*action;
    Control control;
    FlxInputState trigger;
};
// A direction's held row must stay ahead of its press and release rows: getActionFromControl takes
// the first match, so for UI_UP it meets ui_up before ui_up-press. A field without a row here is
// not created by the constructor and gets no bindings.
static constexpr ActionRow ACTIONS[] = {
    {"ui_up", &Controls::_ui_up, Control::UI_UP, PRESSED},
    {"ui_left", &Controls::_ui_left, Control::UI_LEFT, PRESSED},
    {"ui_right", &Controls::_ui_right, Control::UI_RIGHT, PRESSED},
    {"ui_down", &Controls::_ui_down, Control::UI_DOWN, PRESSED},
    {"ui_up-press", &Controls::_ui_upP, Control::UI_UP, JUST_PRESSED},
    {"ui_left-press", &Controls::_ui_leftP, Control::UI_LEFT, JUST_PRESSED},
    {"ui_right-press", &Controls::_ui_rightP, Control::UI_RIGHT, JUST_PRESSED},
    {"ui_down-press", &Controls::_ui_downP, Control::UI_DOWN, JUST_PRESSED},
    {"ui_up-release", &Controls::_ui_upR, Control::UI_UP, JUST_RELEASED},
    {"ui_left-release", &Controls::_ui_leftR, Control::UI_LEFT, JUST_RELEASED},
    {"ui_right-release", &Controls::_ui_rightR, Control::UI_RIGHT, JUST_RELEASED},
    {"ui_down-release", &Controls::_ui_downR, Control::UI_DOWN, JUST_RELEASED},
    {"note_up", &Controls::_note_up, Control::NOTE_UP, PRESSED},
    {"note_left", &Controls::_note_left, Control::NOTE_LEFT, PRESSED},
    {"note_right", &Controls::_note_right, Control::NOTE_RIGHT, PRESSED},
    {"note_down", &Controls::_note_down, Control::NOTE_DOWN, PRESSED},
    {"note_up-press", &Controls::_note_upP, Control::NOTE_UP, JUST_PRESSED},
    {"note_left-press", &Controls::_note_leftP, Control::NOTE_LEFT, JUST_PRESSED},
    {"note_right-press", &Controls::_note_rightP, Control::NOTE_RIGHT, JUST_PRESSED},
    {"note_down-press", &Controls::_note_downP, Control::NOTE_DOWN, JUST_PRESSED},
    {"note_up-release", &Controls::_note_upR, Control::NOTE_UP, JUST_RELEASED},
    {"note_left-release", &Controls::_note_leftR, Control::NOTE_LEFT, JUST_RELEASED},
    {"note_right-release", &Controls::_note_rightR, Control::NOTE_RIGHT, JUST_RELEASED},
    {"note_down-release", &Controls::_note_downR, Control::NOTE_DOWN, JUST_RELEASED},
    {"accept", &Controls::_accept, Control::ACCEPT, JUST_PRESSED},
    {"back", &Controls::_back, Control::BACK, JUST_PRESSED},
    {"pause", &Controls::_pause, Control::PAUSE, JUST_PRESSED},
    {"reset", &Controls::_reset, Control::RESET, JUST_PRESSED},
};

// ---- dynamic enum values ----

template <class E> static const EnumValueBody& bodyOf(const Value& value) {
    // The kind is tested before the cast, since only an enum value has a body of this type.
    const auto* body =
        value.kind() == Value::Kind::EnumValue ? static_cast<EnumValueBody*>(value.rawBody()) : nullptr;
    // A null, a plain number or a value of another enum, such as a Device given as a Control, ends
    // here and not as a wrong index.
    if (!body || body->type != enumFor<E>()) throwNullReference();
    return *body;
}
// The index is cast straight to the C++ enum, so both must number their values alike.
template <class E> static E valueOf(const Value& value) { return E(bodyOf<E>(value).index); }
// Gives the first parameter alone, and a null value for constructors that carry none, such as
// Keys.
template <class E> static Value parameterOf(const Value& value) {
    const Array<>& parameters = bodyOf<E>(value).parameters;
    return parameters.isNull() ? Value() : parameters[0];
}

// ---- the set ----

Controls::Controls(String name, Value scheme) : FlxActionSet(name) {
    // The actions have to exist before the scheme is applied below, because binding a key reaches
    // through these fields.
    for (const ActionRow& row : ACTIONS) {
        Ref<Action> action = make<Action>(row.name);
        this->*row.action = action;
        byName.set(row.name, action);
        add(action);
    }
    // Without a reset, since a new set has no keys to take off.
    setKeyboardScheme(scheme, false);
}

// Expects a name from the table, such as "ui_up-press", not the property name UI_UP_P.
bool Controls::checkByName(const String& name) { return byName[name]->check(); }

// Runs fn once for each row of the control: three times for NOTE_LEFT, with PRESSED, JUST_PRESSED
// and JUST_RELEASED, but once for ACCEPT, with JUST_PRESSED.
void Controls::forEachBound(Value control, Function fn) {
    const Control wanted = valueOf<Control>(control);
    for (const ActionRow& row : ACTIONS)
        if (row.control == wanted) fn(this->*row.action, int(row.trigger));
}

Ref<Controls::Action> Controls::getActionFromControl(Value control) {
    const Control wanted = valueOf<Control>(control);
    for (const ActionRow& row : ACTIONS)
        if (row.control == wanted) return this->*row.action;
    // Each Control has a row, so this is reached only if one is added to the enum and not to the
    // table.
    return nullptr;
}

// ---- taking bindings off ----

template <class F> static void removeInputs(const Ref<Controls::Action>& action, F matches) {
    // Goes from the end, as taking an input out shifts those behind it, and these have been looked
    // at by then.
    for (int i = action->inputs.length - 1; i >= 0; --i)
        if (Ref<Controls::Input> input = action->inputs[i]; matches(input)) action->remove(input);
}

bool Controls::isGamepad(Ref<Input> input, int id) {
    // An id of -1 matches all slots. The reverse does not hold: an input whose own deviceID is -1
    // is not matched by id 0.
    return input->device == FlxInputDevice::GAMEPAD && (id == -1 || input->deviceID == id);
}

// The device must not be null here, which is why copyFrom tests for null before it asks.
bool Controls::isDevice(Ref<Input> input, Value device) {
    if (valueOf<Device>(device) == Device::Keys) return input->device == FlxInputDevice::KEYBOARD;
    return isGamepad(input, parameterOf<Device>(device).toInt());
}

void Controls::removeKeys(Ref<Action> action, Array<int> keys) {
    removeInputs(action, [&](const Ref<Input>& input) {
        // The device is compared as well, because a gamepad button may have the same number as a
        // key.
        return input->device == FlxInputDevice::KEYBOARD && keys.contains(input->inputID);
    });
}

void Controls::removeButtons(Ref<Action> action, int id, Array<int> buttons) {
    removeInputs(action, [&](const Ref<Input>& input) {
        return isGamepad(input, id) && buttons.contains(input->inputID);
    });
}

void Controls::removeKeyboard() {
    // Walks the set's own list and not the table, so an action added to the set later loses its
    // keys too. The recorded scheme is left to the caller.
    for (const Ref<Action>& action : digitalActions)
        removeInputs(action,
                     [](const Ref<Input>& input) { return input->device == FlxInputDevice::KEYBOARD; });
}

void Controls::removeGamepad(int id) {
    for (const Ref<Action>& action : digitalActions)
        removeInputs(action, [id](const Ref<Input>& input) { return isGamepad(input, id); });
    gamepadsAdded.remove(id);
}

void Controls::removeDevice(Value device) {
    // Keys go through the None scheme and not straight to removeKeyboard, so that keyboardScheme
    // is None afterwards and the next merge counts as the first.
    if (valueOf<Device>(device) == Device::Keys) setKeyboardScheme(KeyboardScheme::None);
    else removeGamepad(parameterOf<Device>(device).toInt());
}

void Controls::unbindKeys(Value control, Array<int> keys) {
    keys = keys.copy(); // an error without a list, also where no key is bound
    forEachBound(control, [&](Ref<Action> action) { removeKeys(action, keys); });
}

void Controls::unbindButtons(Value control, int id, Array<int> buttons) {
    forEachBound(control, [&](Ref<Action> action) { removeButtons(action, id, buttons); });
}

// ---- binding ----

void Controls::addKeys(Ref<Action> action, Array<int> keys, int state) {
    // A code of -1 is an empty place in a list of binds: {87, -1} binds 87 alone.
    for (const int key : keys)
        if (key != -1) action->addKey(key, state);
}

void Controls::addButtons(Ref<Action> action, Array<int> buttons, int state, int id) {
    // Passes on each code as it is; the test for -1 in addKeys has no counterpart here.
    for (const int button : buttons) action->addGamepad(button, state, id);
}

void Controls::bindKeys(Value control, Array<int> keys) {
    // The same keys go to each action with that action's own trigger: 87 on UI_UP is bound to
    // ui_up as PRESSED, to ui_up-press as JUST_PRESSED and to ui_up-release as JUST_RELEASED.
    // Earlier bindings stay.
    forEachBound(control, [&](Ref<Action> action, int state) { addKeys(action, keys, state); });
}

void Controls::bindButtons(Value control, int id, Array<int> buttons) {
    forEachBound(control, [&](Ref<Action> action, int state) { addButtons(action, buttons, state, id); });
}

void Controls::replaceBinding(Value control, Value device, Value toAdd, Value toRemove) {
    // Also covers null for both. With null for one of them, the code below only adds or only
    // removes.
    if (toAdd == toRemove) return;
    if (valueOf<Device>(device) == Device::Keys) {
        if (!toRemove.isNull()) unbindKeys(control, {toRemove.toInt()});
        if (!toAdd.isNull()) bindKeys(control, {toAdd.toInt()});
    } else {
        // The slot goes to both calls, so the same button on another gamepad keeps its binding,
        // unless the slot is -1, which unbinds from all.
        const int id = parameterOf<Device>(device).toInt();
        if (!toRemove.isNull()) unbindButtons(control, id, {toRemove.toInt()});
        if (!toAdd.isNull()) bindButtons(control, id, {toAdd.toInt()});
    }
}

// ---- keyboard schemes ----

struct SchemeRow {
    Control control;
    // The key into ClientPrefs::keyBinds, read by the Solo scheme alone.
    const char* preference;
    // The two halves of a shared keyboard: Duo(true) takes letters, Duo(false) takes arrows.
    std::initializer_list<int> letters, arrows;
};
// Character literals serve as key codes, so 'W' is 87. For ACCEPT, Duo(true) binds both G and Z,
// and Duo(false) binds O.
static const SchemeRow SCHEMES[] = {
    {Control::UI_UP, "ui_up", {'W'}, {38}},         {Control::UI_DOWN, "ui_down", {'S'}, {40}},
    {Control::UI_LEFT, "ui_left", {'A'}, {37}},     {Control::UI_RIGHT, "ui_right", {'D'}, {39}},
    {Control::NOTE_UP, "note_up", {'W'}, {38}},     {Control::NOTE_DOWN, "note_down", {'S'}, {40}},
    {Control::NOTE_LEFT, "note_left", {'A'}, {37}}, {Control::NOTE_RIGHT, "note_right", {'D'}, {39}},
    {Control::ACCEPT, "accept", {'G', 'Z'}, {'O'}}, {Control::BACK, "back", {'H', 'X'}, {'P'}},
    {Control::PAUSE, "pause", {'1'}, {13}},         {Control::RESET, "reset", {'R'}, {8}},
};

void Controls::setKeyboardScheme(Value scheme, bool reset) {
    // Read first, so that a null scheme fails before any key has been taken off.
    const KeyboardScheme wanted = valueOf<KeyboardScheme>(scheme);
    // Without the reset the old keys stay and those of the new scheme come on top.
    if (reset) removeKeyboard();
    keyboardScheme = scheme;
    // Neither has a layout of its own. After a reset the set is therefore left without keys, and
    // for Custom the caller binds them.
    if (wanted == KeyboardScheme::None || wanted == KeyboardScheme::Custom) return;
    // Only Duo carries this parameter; Solo takes the first branch below and never looks at it.
    const bool letters = parameterOf<KeyboardScheme>(scheme).toBool();
    for (const SchemeRow& row : SCHEMES) {
        const Array<int> keys = wanted == KeyboardScheme::Solo ? ClientPrefs::keyBinds[row.preference]
                                : letters                      ? Array<int>(row.letters)
                                                               : Array<int>(row.arrows);
        if (!keys.isNull()) bindKeys(row.control, keys); // a script may have left the preferences without
    }
}

void Controls::mergeKeyboardScheme(Value scheme) {
    if (valueOf<KeyboardScheme>(scheme) == KeyboardScheme::None) return;
    // Only the record changes here, no key is bound. None merged with Solo gives Solo; any scheme
    // merged into one already there gives Custom, even Solo into Solo.
    const bool isFirst = valueOf<KeyboardScheme>(keyboardScheme) == KeyboardScheme::None;
    keyboardScheme = isFirst ? scheme : KeyboardScheme::Custom;
}

// ---- gamepads ----

void Controls::addDefaultGamepad(int id) {
    auto code = platform::gamepadCode;
    // Looked up once, as the menu directions and the notes share the D-pad and the left stick.
    int dpadUp = code("DPAD_UP"), dpadLeft = code("DPAD_LEFT"), dpadRight = code("DPAD_RIGHT"),
        dpadDown = code("DPAD_DOWN");
    int up = code("LEFT_STICK_DIGITAL_UP"), left = code("LEFT_STICK_DIGITAL_LEFT");
    int right = code("LEFT_STICK_DIGITAL_RIGHT"), down = code("LEFT_STICK_DIGITAL_DOWN");
    // A button may serve several controls: A is both NOTE_DOWN and ACCEPT, B both NOTE_RIGHT and
    // BACK, START both ACCEPT and PAUSE. Which one counts depends on what the screen asks for.
    addGamepad(id,
               {
                   {Control::UI_UP, {dpadUp, up}},
                   {Control::UI_LEFT, {dpadLeft, left}},
                   {Control::UI_RIGHT, {dpadRight, right}},
                   {Control::UI_DOWN, {dpadDown, down}},
                   {Control::NOTE_UP, {dpadUp, up, code("RIGHT_STICK_DIGITAL_UP"), code("Y")}},
                   {Control::NOTE_LEFT, {dpadLeft, left, code("RIGHT_STICK_DIGITAL_LEFT"), code("X")}},
                   {Control::NOTE_RIGHT, {dpadRight, right, code("RIGHT_STICK_DIGITAL_RIGHT"), code("B")}},
                   {Control::NOTE_DOWN, {dpadDown, down, code("RIGHT_STICK_DIGITAL_DOWN"), code("A")}},
                   {Control::RESET, {code("LEFT_STICK_CLICK")}},
                   {Control::ACCEPT, {code("A"), code("START")}},
                   {Control::BACK, {code("B")}},
                   {Control::PAUSE, {code("START")}},
               });
}

void Controls::addGamepad(int id, Map<Control, Array<int>> buttonMap) {
    // Noted so that copyFrom can hand the slot on to another set.
    gamepadsAdded.push(id);
    for (const Control control : buttonMap.keys()) bindButtons(control, id, buttonMap[control]);
}

// ---- reading and sharing bindings ----

Array<int> Controls::getInputsFor(Value control, Value device, Array<int> list) {
    // Found codes go behind those already in the list; null starts an empty one.
    Array<int> codes = list.isNull() ? Array<int>() : list;
    const bool wantsKeys = valueOf<Device>(device) == Device::Keys;
    const int id = parameterOf<Device>(device).toInt();
    // One action is enough: bindKeys and bindButtons give all three actions of a direction the
    // same codes, and reading each would list them three times.
    for (const Ref<Input>& input : getActionFromControl(control)->inputs)
        if (wantsKeys ? input->device == FlxInputDevice::KEYBOARD : input->deviceID == id)
            codes.push(input->inputID);
    return codes;
}

// Both sets hold the same inputs afterwards, so that copying again adds nothing.
void Controls::copyFrom(Ref<Controls> other, Value device) {
    // Pairing by name works because the constructor gives each set the same names.
    for (const String& name : other->byName.keys())
        for (const Ref<Input>& input : other->byName[name]->inputs)
            if (device.isNull() || isDevice(input, device)) byName[name]->add(input);

    // The records follow the bindings: a full copy takes over all slots not yet known, then goes
    // on to the keyboard scheme.
    if (device.isNull()) {
        for (const int id : other->gamepadsAdded)
            if (!gamepadsAdded.contains(id)) gamepadsAdded.push(id);
    } else if (valueOf<Device>(device) == Device::Gamepad) {
        // One gamepad brings no keys, so the keyboard scheme must not be merged.
        gamepadsAdded.push(parameterOf<Device>(device).toInt());
        return;
    }
    mergeKeyboardScheme(other->keyboardScheme);
}

void Controls::copyTo(Ref<Controls> other, Value device) { other->copyFrom(this, device); }

// Makes a code without a name show as "[null]" or "(null)" and not as empty brackets.
static String nameOr(std::string_view name, const char* otherwise) {
    return name.empty() ? String(otherwise) : name;
}

String Controls::getDialogueName(Ref<Action> action) {
    // The action needs at least one binding; later ones are not shown.
    Ref<Input> first = action->inputs[0];
    // The brackets tell the devices apart, square for keys and round for gamepads; inputs of other
    // devices raise an error.
    switch (first->device) {
    case FlxInputDevice::KEYBOARD: return "[" + nameOr(platform::keyName(first->inputID), "null") + "]";
    case FlxInputDevice::GAMEPAD: return "(" + nameOr(platform::gamepadName(first->inputID), "null") + ")";
    default: raise("unhandled device: "_s + Value(first->device));
    }
}

String Controls::getDialogueNameFromToken(const String& token) {
    // Upper case lets a text write "accept" for ACCEPT. An unknown name gives null and is reported
    // with the token as it was written.
    const Value control = enumFor<Control>()->value(Name(token.toUpperCase()));
    if (control.isNull()) raise("There is no control named "_s + token);
    return getDialogueName(getActionFromControl(control));
}

void Controls::init() { FlxG::inputs->add(make<FlxActionManager>()); }
