/*
 * Tells Lua scripts what the player is pressing. Questions about keys and gamepad buttons come in
 * three forms, just pressed, held and just released, so the functions for them are templates over
 * the state, and the table at the end binds three instances of each. Names go through the song's
 * control bindings, straight to the keyboard or to a gamepad; the mouse functions pick a button by
 * name. Nothing is stored here: a call reads the input state afresh. Bound controls and the mouse
 * position need a running song, because they go through play().
 */
#include "api/lookup.h"
#include "platform/keys.h"

// Keys, gamepads and the mouse, as they are in this frame.

using namespace api;
using flixel::input::FlxInputState;
using flixel::input::JUST_PRESSED, flixel::input::JUST_RELEASED, flixel::input::PRESSED;
using flixel::input::gamepad::FlxGamepad;
using flixel::input::gamepad::FlxGamepadButtonList;

namespace {

// ---- Actions of the player's bindings ----

struct Action {
    // A null means that the binding has no such state, and action() then answers false.
    const char *name, *justPressed, *pressed, *justReleased; // properties of the controls
};
constexpr Action ACTIONS[] = {
    {"left", "NOTE_LEFT_P", "NOTE_LEFT", "NOTE_LEFT_R"},
    {"down", "NOTE_DOWN_P", "NOTE_DOWN", "NOTE_DOWN_R"},
    {"up", "NOTE_UP_P", "NOTE_UP", "NOTE_UP_R"},
    {"right", "NOTE_RIGHT_P", "NOTE_RIGHT", "NOTE_RIGHT_R"},
    {"accept", "ACCEPT", nullptr, nullptr},
    {"back", "BACK", nullptr, nullptr},
    {"pause", "PAUSE", nullptr, nullptr},
    {"reset", "RESET", nullptr, nullptr},
};

// "space" is no binding: it asks the keyboard for key code 32 and works without a song. A name
// missing from ACTIONS gives false, and so does "accept" with PRESSED, whose control is null; the
// && then keeps play() from being called, so no error is raised either.
template <FlxInputState state> bool action(String name) {
    constexpr int SPACE = 32;
    if (name == "space") return FlxG::keys->checkStatus(SPACE, state);
    for (const Action& action : ACTIONS) {
        if (!(name == action.name)) continue;
        const char* control = state == JUST_PRESSED ? action.justPressed
                              : state == PRESSED    ? action.pressed
                                                    : action.justReleased;
        return control && play()->getControl(control);
    }
    return false;
}

// ---- The keyboard itself: nil for a name that no key has ----

template <FlxInputState state> Value key(String name) {
    const auto& keys = state == JUST_PRESSED ? FlxG::keys->justPressed
                       : state == PRESSED    ? FlxG::keys->pressed
                                             : FlxG::keys->justReleased;
    return keys->get(name);
}

// ---- Gamepads ----

template <FlxInputState state> bool isButton(const FlxGamepad& pad, const String& name) {
    const Ref<FlxGamepadButtonList>& buttons = state == JUST_PRESSED ? pad.justPressed
                                               : state == PRESSED    ? pad.pressed
                                                                     : pad.justReleased;
    return buttons->get(name).toBool();
}

// Lower-case names work here: "a" is looked up as "A". A name without a gamepad code is replaced
// by "NONE" before the pads are asked.
template <FlxInputState state> bool anyGamepad(String name) {
    name = name.toUpperCase();
    if (platform::gamepadCode(name.view()) == platform::unknownCode) name = "NONE";
    for (const Ref<FlxGamepad>& pad : FlxG::gamepads->getActiveGamepads())
        if (isButton<state>(*pad, name)) return true;
    return false;
}

// Unlike anyGamepad, passes the name on as the script wrote it, with no change of case. An id
// without a pad gives false.
template <FlxInputState state> bool gamepad(int id, String name) {
    const Ref<FlxGamepad> pad = FlxG::gamepads->getByID(id);
    return pad && isButton<state>(*pad, name);
}

// Leaving out the side means the left stick. Without a pad the answer is 0, the same as for a
// stick at rest.
template <bool isX> double stick(int id, std::optional<bool> left) {
    const Ref<FlxGamepad> pad = FlxG::gamepads->getByID(id);
    if (!pad) return 0;
    const int stick = platform::gamepadCode(left.value_or(true) ? "LEFT_ANALOG_STICK" : "RIGHT_ANALOG_STICK");
    return isX ? pad->getXAxis(stick) : pad->getYAxis(stick);
}

// ---- The mouse ----

bool mouseClicked(String button) {
    // Whatever is neither "middle" nor "right", a misspelt name included, means the left button.
    return button == "middle"  ? FlxG::mouse->justPressedMiddle
           : button == "right" ? FlxG::mouse->justPressedRight
                               : FlxG::mouse->justPressed;
}
bool mousePressed(String button) {
    return button == "middle"  ? FlxG::mouse->pressedMiddle
           : button == "right" ? FlxG::mouse->pressedRight
                               : FlxG::mouse->pressed;
}
bool mouseReleased(String button) {
    return button == "middle"  ? FlxG::mouse->justReleasedMiddle
           : button == "right" ? FlxG::mouse->justReleasedRight
                               : FlxG::mouse->justReleased;
}
// A camera name that cameraFromString doesn't know gives the position on the game camera.
double getMouseX(String camera) {
    return FlxG::mouse->getScreenPosition(TembraLua::cameraFromString(camera))->x;
}
double getMouseY(String camera) {
    return FlxG::mouse->getScreenPosition(TembraLua::cameraFromString(camera))->y;
}

// The Released names are bound to JUST_RELEASED: true in the frame of the release, not all the
// time a key is up.
const LuaFunctions functions = {
    {"keyJustPressed", lua::bind<action<JUST_PRESSED>>},
    {"keyPressed", lua::bind<action<PRESSED>>},
    {"keyReleased", lua::bind<action<JUST_RELEASED>>},
    {"keyboardJustPressed", lua::bind<key<JUST_PRESSED>>},
    {"keyboardPressed", lua::bind<key<PRESSED>>},
    {"keyboardReleased", lua::bind<key<JUST_RELEASED>>},
    {"anyGamepadJustPressed", lua::bind<anyGamepad<JUST_PRESSED>>},
    {"anyGamepadPressed", lua::bind<anyGamepad<PRESSED>>},
    {"anyGamepadReleased", lua::bind<anyGamepad<JUST_RELEASED>>},
    {"gamepadJustPressed", lua::bind<gamepad<JUST_PRESSED>>},
    {"gamepadPressed", lua::bind<gamepad<PRESSED>>},
    {"gamepadReleased", lua::bind<gamepad<JUST_RELEASED>>},
    {"gamepadAnalogX", lua::bind<stick<true>>},
    {"gamepadAnalogY", lua::bind<stick<false>>},
    {"mouseClicked", lua::bind<mouseClicked>},
    {"mousePressed", lua::bind<mousePressed>},
    {"mouseReleased", lua::bind<mouseReleased>},
    {"getMouseX", lua::bind<getMouseX>},
    {"getMouseY", lua::bind<getMouseY>},
};

} // namespace
