/*
 * Finds out whether a mod's script replaces a screen and, if so, makes the screen that runs it.
 * Null means that the given screen stays, be it for a denied class, a lack of script files or a
 * script that failed to load.
 */
#include "screens/screen_override.h"

#include "screens/MusicBeatState.h"
#include "settings/Paths.h"

static constexpr char FOLDER[] = "states/override";

// Names without a class are left out, so the list holds no null. These screens can't be replaced,
// whatever files a mod brings.
Array<const Class*> StaticThingVSCWarningGetterArounder::deniedStates = [] {
    Array<const Class*> denied;
    for (const char* name :
         {"kavo.ModdedState", "kavo.ScriptableState", "PlayState", "options.OptionsState", "ModsMenuState",
          "editors.CharacterEditorState", "editors.ChartingState", "editors.DialogueEditorState",
          "editors.DialogueCharacterEditorState", "editors.MasterEditorMenu", "editors.WeekEditorState",
          "editors.WeekEditorFreeplayState", "editors.EditorPlayState", "TitleState"})
        if (const Class* screen = Class::resolve(name)) denied.push(screen);
    return denied;
}();

static bool hasScript(const String& screen) {
    bool found = false;
    // The file bears the class name: a script for class X is looked for as states/override/X with
    // each script type as its ending.
    for (const String& type : scriptFileTypes)
        found |=
            MusicBeatState::__exists(Paths::modFolders(""_s + FOLDER + "/" + screen + "." + type)).toBool();
    return found;
}

Ref<FlxState> overrideOf(const FlxState& screen) {
    const Class* type = classOf(&screen);
    // The list is asked first, which spares denied screens the search for files.
    if (StaticThingVSCWarningGetterArounder::deniedStates.contains(type) || !hasScript(type->name))
        return nullptr;
    const Class* scripted = Class::resolve("kavo.ScriptableState");
    if (!scripted || !scripted->create) {
        trace("There is a script for "_s + type->name + ", but no screen that runs it");
        return nullptr;
    }
    const Value arguments[] = {type->name, FOLDER, nullptr};
    const Value made = createInstance(scripted, arguments, 3);
    // With a script that can't be used it would stay empty, and be no way to the mods menu.
    const Value script = getProperty(made, "script");
    // The null check has to come first, as "loaded" is read from the script itself.
    const bool isUsable = !script.isNull() && getProperty(script, "loaded").toBool();
    return isUsable ? made.to<Ref<FlxState>>() : nullptr;
}
