/*
 * Declares the set of actions through which screens ask for input by meaning. A property such as
 * ACCEPT checks one action, and the action looks at the inputs bound to it. The constructor puts
 * the same action objects into the fields and into byName; schemes, gamepads and copies from
 * another set then add or remove inputs on them. The last scheme and the added slots are recorded
 * beside the bindings, so that a copy can carry them along.
 */
#pragma once

#include "prelude.h"

// valueOf casts the index of a dynamic value to this enum, so the order here must agree with the
// numbers used there.
enum class Control {
    UI_UP,
    UI_LEFT,
    UI_RIGHT,
    UI_DOWN,
    NOTE_UP,
    NOTE_LEFT,
    NOTE_RIGHT,
    NOTE_DOWN,
    RESET,
    ACCEPT,
    BACK,
    PAUSE,
};
// Solo binds the player's own keys from the preferences. Custom stands for a mix and binds nothing
// itself; merging a scheme into another also leads to it.
enum class KeyboardScheme { Solo, Duo, None, Custom }; // Duo carries a Bool: the letters or the arrow keys
// The slot is compared with an input's deviceID, where -1 matches all slots.
enum class Device { Keys, Gamepad };                   // Gamepad carries its slot

// A player's named actions. Menus ask `controls->ACCEPT`, never a key.
//
// Actions of directions exist three times: held, pressed in this frame (_P), let go in this frame (_R).
// Controls, schemes and devices are passed as dynamic enum values: some carry something, and a script that
// passes null hears of it.
class Controls : public flixel::input::actions::FlxActionSet {
  public:
    using Action = flixel::input::actions::FlxActionDigital;
    using Input = flixel::input::actions::FlxActionInput;

    // With the default scheme the set starts without keys; it answers only after a scheme, a
    // gamepad or a copy has bound something.
    explicit Controls(String name, Value scheme = KeyboardScheme::None);

    // clang-format off
    READ_PROPERTY(bool, UI_UP);        bool get_UI_UP() { return _ui_up->check(); }
    READ_PROPERTY(bool, UI_LEFT);      bool get_UI_LEFT() { return _ui_left->check(); }
    READ_PROPERTY(bool, UI_RIGHT);     bool get_UI_RIGHT() { return _ui_right->check(); }
    READ_PROPERTY(bool, UI_DOWN);      bool get_UI_DOWN() { return _ui_down->check(); }
    // The field ends in P where the property ends in _P: UI_UP_P reads _ui_upP, which byName lists
    // as "ui_up-press".
    READ_PROPERTY(bool, UI_UP_P);      bool get_UI_UP_P() { return _ui_upP->check(); }
    READ_PROPERTY(bool, UI_LEFT_P);    bool get_UI_LEFT_P() { return _ui_leftP->check(); }
    READ_PROPERTY(bool, UI_RIGHT_P);   bool get_UI_RIGHT_P() { return _ui_rightP->check(); }
    READ_PROPERTY(bool, UI_DOWN_P);    bool get_UI_DOWN_P() { return _ui_downP->check(); }
    READ_PROPERTY(bool, UI_UP_R);      bool get_UI_UP_R() { return _ui_upR->check(); }
    READ_PROPERTY(bool, UI_LEFT_R);    bool get_UI_LEFT_R() { return _ui_leftR->check(); }
    READ_PROPERTY(bool, UI_RIGHT_R);   bool get_UI_RIGHT_R() { return _ui_rightR->check(); }
    READ_PROPERTY(bool, UI_DOWN_R);    bool get_UI_DOWN_R() { return _ui_downR->check(); }
    // Notes have actions apart from the menu directions, so they can be bound differently,
    // although both Duo layouts give them the same keys.
    READ_PROPERTY(bool, NOTE_UP);      bool get_NOTE_UP() { return _note_up->check(); }
    READ_PROPERTY(bool, NOTE_LEFT);    bool get_NOTE_LEFT() { return _note_left->check(); }
    READ_PROPERTY(bool, NOTE_RIGHT);   bool get_NOTE_RIGHT() { return _note_right->check(); }
    READ_PROPERTY(bool, NOTE_DOWN);    bool get_NOTE_DOWN() { return _note_down->check(); }
    READ_PROPERTY(bool, NOTE_UP_P);    bool get_NOTE_UP_P() { return _note_upP->check(); }
    READ_PROPERTY(bool, NOTE_LEFT_P);  bool get_NOTE_LEFT_P() { return _note_leftP->check(); }
    READ_PROPERTY(bool, NOTE_RIGHT_P); bool get_NOTE_RIGHT_P() { return _note_rightP->check(); }
    READ_PROPERTY(bool, NOTE_DOWN_P);  bool get_NOTE_DOWN_P() { return _note_downP->check(); }
    READ_PROPERTY(bool, NOTE_UP_R);    bool get_NOTE_UP_R() { return _note_upR->check(); }
    READ_PROPERTY(bool, NOTE_LEFT_R);  bool get_NOTE_LEFT_R() { return _note_leftR->check(); }
    READ_PROPERTY(bool, NOTE_RIGHT_R); bool get_NOTE_RIGHT_R() { return _note_rightR->check(); }
    READ_PROPERTY(bool, NOTE_DOWN_R);  bool get_NOTE_DOWN_R() { return _note_downR->check(); }
    // These four have a single action each, triggered by JUST_PRESSED. They are true only in the
    // frame of the press although they carry no _P, so holding the key does not repeat them.
    READ_PROPERTY(bool, ACCEPT);       bool get_ACCEPT() { return _accept->check(); }
    READ_PROPERTY(bool, BACK);         bool get_BACK() { return _back->check(); }
    READ_PROPERTY(bool, PAUSE);        bool get_PAUSE() { return _pause->check(); }
    READ_PROPERTY(bool, RESET);        bool get_RESET() { return _reset->check(); }
    // clang-format on

    Ref<Action> _ui_up, _ui_left, _ui_right, _ui_down;
    // The constructor fills these fields through the ACTIONS table, so a new field also needs a
    // row there.
    Ref<Action> _ui_upP, _ui_leftP, _ui_rightP, _ui_downP;
    Ref<Action> _ui_upR, _ui_leftR, _ui_rightR, _ui_downR;
    Ref<Action> _note_up, _note_left, _note_right, _note_down;
    Ref<Action> _note_upP, _note_leftP, _note_rightP, _note_downP;
    Ref<Action> _note_upR, _note_leftR, _note_rightR, _note_downR;
    Ref<Action> _accept, _back, _pause, _reset;

    // Holds the same objects as the fields above, so a binding added through one is seen through
    // the other.
    Map<String, Ref<Action>> byName;
    // Only a record of slots. The bindings themselves lie in the actions, so changing this list
    // binds nothing.
    Array<int> gamepadsAdded;
    Value keyboardScheme = KeyboardScheme::None; // the one applied last

    bool checkByName(const String& name);
    Ref<Action> getActionFromControl(Value control); // held for a direction
    void forEachBound(Value control, Function fn);   // fn(action, trigger state)

    void setKeyboardScheme(Value scheme, bool reset = true);
    // Adjusts keyboardScheme after keys were copied in; it binds none itself.
    void mergeKeyboardScheme(Value scheme);
    void removeKeyboard();
    // Adds to what is bound; use replaceBinding to swap one key for another.
    void bindKeys(Value control, Array<int> keys);
    void unbindKeys(Value control, Array<int> keys);

    void addDefaultGamepad(int id);
    void addGamepad(int id, Map<Control, Array<int>> buttonMap);
    void addGamepadLiteral(int id, Map<Control, Array<int>> buttonMap) { addGamepad(id, buttonMap); }
    void removeGamepad(int id = -1); // -1: all
    void bindButtons(Value control, int id, Array<int> buttons);
    // An id of -1 takes the buttons off all slots.
    void unbindButtons(Value control, int id, Array<int> buttons);

    // For Keys this also sets the recorded scheme back to None.
    void removeDevice(Value device);
    void replaceBinding(Value control, Value device, Value toAdd, Value toRemove); // codes or null
    Array<int> getInputsFor(Value control, Value device, Array<int> list = nullptr);
    // Bindings already in this set stay, and those of the other set come on top.
    void copyFrom(Ref<Controls> other, Value device = nullptr); // null: all devices
    void copyTo(Ref<Controls> other, Value device = nullptr);

    String getDialogueName(Ref<Action> action); // of its first binding: "[SPACE]", "(A)"
    String getDialogueNameFromToken(const String& token);

    static void init(); // registers an action manager; the game itself needs none
    // These static helpers change a single action and leave the recorded scheme and slots alone.
    // To keep the three actions of a direction alike, go through bindKeys, bindButtons and their
    // counterparts.
    static void addKeys(Ref<Action> action, Array<int> keys, int state);
    static void removeKeys(Ref<Action> action, Array<int> keys);
    static void addButtons(Ref<Action> action, Array<int> buttons, int state, int id);
    static void removeButtons(Ref<Action> action, int id, Array<int> buttons);
    static bool isDevice(Ref<Input> input, Value device);
    static bool isGamepad(Ref<Input> input, int id);
};
