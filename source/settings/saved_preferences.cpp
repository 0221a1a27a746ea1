#include "settings/ClientPrefs.h"
#include "settings/InputFormatter.h"
#include "settings/Progress.h"

#include "runtime/saves.h"
#include "runtime/script_rights.h"

#include <algorithm>
#include <vector>

// Preferences that start every run anew, and the key binds, which have a slot of their own.
static constexpr std::string_view NOT_IN_MAIN_SAVE[] = {"cursing", "violence", "keyBinds", "defaultKeys"};

static const std::vector<const Member*>& savedPreferences() {
    static const std::vector<const Member*> members = [] {
        std::vector<const Member*> found;
        const Class* preferences = classFor<ClientPrefs>();
        for (const String& name : preferences->staticFields()) {
            const Member* member = preferences->findStatic(name);
            const bool isSaved =
                std::ranges::find(NOT_IN_MAIN_SAVE, name.view()) == std::end(NOT_IN_MAIN_SAVE);
            if (member->kind != Member::Kind::Method && isSaved) found.push_back(member);
        }
        return found;
    }();
    return members;
}

static Ref<FlxSave> openKeySlot() {
    Ref<FlxSave> slot = make<FlxSave>();
    slot->bind("controls_v2", ClientPrefs::SAVE_FOLDER);
    return slot;
}

// The save has lists and maps of its own: what changes for a song only must not get into it.
static Value copyOf(const Value& value) { return saves::decode(saves::encode({{"value", value}}))["value"]; }

// ---- saving ----

// In the order in which they find room in the file.
void ClientPrefs::keepSaved() {
    const std::string& main = FlxG::save->getFile();
    for (const char* name : {"achievementsMap", "weekCompleted"})
        saves::keep(main, name, Map<String>(), true);
    for (const Member* preference : savedPreferences())
        saves::keep(main, preference->name, preference->read(nullptr), false);
    for (const char* name : {"henchmenDeath", "volume", "mute"}) saves::keep(main, name, 0, false);
    saves::keep(main, "autosave", "", false); // of the chart editor
    saves::keep(openKeySlot()->getFile(), "customControls", keyBinds, false);
}

// Another copy of the game may have saved other preferences. Those that haven't changed here, since they were
// loaded or saved, stay as it wants them.
static Record known;

static Record present() {
    Record all{{"customControls", ClientPrefs::keyBinds}};
    for (const Member* preference : savedPreferences()) all.set(preference->name, preference->read(nullptr));
    return copyOf(all).to<Record>();
}

void ClientPrefs::saveSettings() {
    const GameRights rights; // whoever asks for it
    const Ref<FlxSave> keys = openKeySlot();
    const Record wanted = present();
    for (const Ref<FlxSave>& slot : {FlxG::save, keys}) saves::merge(wanted, known, slot->data);
    known = present();
    for (const Member* preference : savedPreferences())
        FlxG::save->data.set(preference->name, wanted[preference->name]);
    keys->data.set("customControls", wanted["customControls"]);
    keys->flush();
    Progress::saveAwards();
}

// ---- loading ----

static void reportBroken(const String& name, const Value& stored) {
    trace("The saved "_s + name + " can't be " + stored + " and is passed over");
}

// Numbers and flags stand for each other; a text says nothing about a number.
static bool isOfKind(const Value& stored, Value::Kind kind) {
    switch (kind) {
    case Value::Kind::Bool:
    case Value::Kind::Int:
    case Value::Kind::Float: return stored.isNumber() || stored.kind() == Value::Kind::Bool;
    case Value::Kind::String: return stored.isText();
    default: return true; // lists and maps look for themselves
    }
}

static void load(const Member& preference, const Value& stored) {
    if (stored.isNull()) return;
    if (isOfKind(stored, preference.type->kind)) preference.write(nullptr, copyOf(stored));
    else reportBroken(preference.name.text(), stored);
}

// Entries that the save lacks keep what they have; new ones are taken along.
static void loadModifiers(const Value& stored) {
    const Map<String> saved = stored.to<Map<String>>();
    if (saved.isNull()) return stored.isNull() ? void() : reportBroken("gameplaySettings", stored);
    for (const String& name : saved.keys()) {
        const Value current = ClientPrefs::gameplaySettings[name], value = saved[name];
        if (current.isNull() || isOfKind(value, current.kind()))
            ClientPrefs::gameplaySettings.set(name, value);
        else reportBroken(name, value);
    }
}

// Without a key for each of these nobody finds the way to the options.
static void keepMenusInReach() {
    if (ClientPrefs::defaultKeys.isNull()) return;
    const auto isKey = [](int key) { return key >= 0 && InputFormatter::getKeyName(key) != "---"; };
    for (const char* action : {"ui_left", "ui_down", "ui_up", "ui_right", "accept", "back"}) {
        const Array<int> keys = ClientPrefs::keyBinds[action], usual = ClientPrefs::defaultKeys[action];
        const bool hasKey = !keys.isNull() && keys.filter(isKey).length > 0;
        if (!hasKey && !usual.isNull()) ClientPrefs::keyBinds.set(action, usual.copy());
    }
}

static void loadKeyBinds() {
    const Value stored = copyOf(openKeySlot()->data["customControls"]);
    if (stored.isNull()) return;
    KeyMap saved = stored.to<KeyMap>();
    if (saved.isNull()) return reportBroken("customControls", stored);
    for (const String& name : saved.keys())
        if (const Array<int> keys = saved[name]; !keys.isNull()) ClientPrefs::keyBinds.set(name, keys);
        else reportBroken(name, saved.getBody()->get(name));
    keepMenusInReach();
    ClientPrefs::reloadControls();
}

// The drawing rate never rises above the updating rate, not even for a moment.
void ClientPrefs::applyFramerate() {
    constexpr int USUAL = 60, LOWEST = 30; // with less nobody finds the way back to the setting
    if (framerate < LOWEST) framerate = USUAL;
    if (const int rate = framerate; rate > FlxG::get_drawFramerate()) {
        FlxG::set_updateFramerate(rate);
        FlxG::set_drawFramerate(rate);
    } else {
        FlxG::set_drawFramerate(rate);
        FlxG::set_updateFramerate(rate);
    }
}

void ClientPrefs::loadPrefs() {
    const Record data = FlxG::save->data;
    for (const Member* preference : savedPreferences()) {
        if (preference->name == "gameplaySettings" || (preference->name == "checkForUpdates" && !gameRuns))
            continue;
        load(*preference, data[preference->name]);
    }
    loadModifiers(data["gameplaySettings"]);
    Progress::loadAwards(); // before anything can save
    infoDisplayChanged();
    if (gameRuns) {
        applyFramerate();
        FlxG::sound->loadSavedPrefs();
        loadKeyBinds();
    }
    known = present();
}
