/*
 * Holds the preferences that are lists or maps, checks what is written to them by name, and hands
 * the key binds to the controls. Such writes end in replace(), which keeps the old value when the
 * new one doesn't fit. loadDefaultKeys() has to run while keyBinds still holds the values below,
 * and reloadControls() after each change of them.
 */
#include "settings/ClientPrefs.h"

#include "settings/PlayerSettings.h"

Array<Array<int>> ClientPrefs::arrowHSV = {{0, 0, 0}, {0, 0, 0}, {0, 0, 0}, {0, 0, 0}};
Array<int> ClientPrefs::comboOffset = {0, 0, 0, 0, 0, 0};
Map<String> ClientPrefs::gameplaySettings = {
    {"scrollspeed", 1.0},    {"scrolltype", "multiplicative"},
    {"songspeed", 1.0},      {"healthgain", 1.0},
    {"healthloss", 1.0},     {"instakill", false},
    {"practice", false},     {"botplay", false},
    {"opponentplay", false},
};
KeyMap ClientPrefs::keyBinds = {
    {"note_left", {'A', 37}},   {"note_down", {'S', 40}},  {"note_up", {'W', 38}},
    {"note_right", {'D', 39}},  {"ui_left", {'A', 37}},    {"ui_down", {'S', 40}},
    {"ui_up", {'W', 38}},       {"ui_right", {'D', 39}},   {"accept", {' ', 13}},
    {"back", {8, 27}},          {"pause", {13, 27}},       {"reset", {'R', -1}},
    {"volume_mute", {'0', -1}}, {"volume_up", {107, 187}}, {"volume_down", {109, 189}},
    {"debug_1", {'7', -1}},     {"debug_2", {'8', -1}},
};
KeyMap ClientPrefs::defaultKeys = nullptr;

// ---- writing by name ----

template <class T> static bool isWhole(const T& collection) { return !collection.isNull(); }
// One null row is enough to refuse the whole list, as {{0, 0, 0}, null} would be. The length of a
// row isn't checked.
static bool isWhole(const Array<Array<int>>& rows) {
    return !rows.isNull() && rows.filter([](const Array<int>& row) { return row.isNull(); }).length == 0;
}
static bool isWhole(const KeyMap& binds) {
    return !binds.isNull() &&
           binds.keys().filter([&](const String& name) { return binds[name].isNull(); }).length == 0;
}

template <class T> Value ClientPrefs::replace(const char* name, T& preference, const Value& value) {
    // The value is converted into a local first, so a refused one never touches the preference.
    // Either way the caller gets what now stands.
    if (T given = value.to<T>(); isWhole(given)) return preference = given;
    trace("The preference "_s + name + " can't be " + value + " and stays as it is");
    return preference;
}
// The body of the template is only in this file, while the setters in the header are used
// elsewhere. A collection preference of a new type needs its line here, or linking fails.
template Value ClientPrefs::replace(const char*, Array<int>&, const Value&);
template Value ClientPrefs::replace(const char*, Array<Array<int>>&, const Value&);
template Value ClientPrefs::replace(const char*, Map<String>&, const Value&);
template Value ClientPrefs::replace(const char*, KeyMap&, const Value&);

// ---- modifiers and key binds ----

Value ClientPrefs::getGameplaySetting(const String& name, Value defaultValue) {
    // Asks for the name and not for the value, so a stored false is returned and not replaced by
    // the default.
    return gameplaySettings.exists(name) ? gameplaySettings[name] : defaultValue;
}

Array<int> ClientPrefs::copyKey(Array<int> keys) {
    // {'R', -1} becomes {'R'}. Null gives an empty list, so callers need no test.
    return keys.isNull() ? Array<int>() : keys.filter([](int key) { return key != -1; });
}

KeyMap ClientPrefs::copyBinds(const KeyMap& binds) {
    KeyMap copy;
    // The lists are copied too; otherwise changing a bind in place would change the defaults with
    // it.
    for (const String& name : binds.keys()) copy.set(name, binds[name].copy());
    return copy;
}

void ClientPrefs::loadDefaultKeys() { defaultKeys = copyBinds(keyBinds); }

void ClientPrefs::reloadControls() {
    PlayerSettings::firstControls()->setKeyboardScheme(KeyboardScheme::Solo);
    // copyKey() makes new lists, so a change in keyBinds reaches the volume keys only through this
    // function.
    FlxG::sound->muteKeys = muteKeys = copyKey(keyBinds["volume_mute"]);
    FlxG::sound->volumeDownKeys = volumeDownKeys = copyKey(keyBinds["volume_down"]);
    FlxG::sound->volumeUpKeys = volumeUpKeys = copyKey(keyBinds["volume_up"]);
}
