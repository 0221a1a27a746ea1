/*
 * Decides which mod's copy of a file wins and which mods take part. pushGlobalMods fills
 * globalMods from the mod list and each mod's pack.json; modFolders then searches that list after
 * the current mod. The helpers for single kinds of files just build the key and hand it to
 * modFolders.
 */
#include "settings/Paths.h"

#include "platform/files/files.h"
#include "settings/ModList.h"
#include "settings/ModPack.h"
#include "settings/content_files.h"

namespace files = platform::files;

// Used in two ways: getModDirectories leaves these names out of the mods, and ModPack recognises a
// mod by them. A mod whose own folder is called "data" is therefore not listed.
Array<String> Paths::ignoreModFolders = {
    "characters", "custom_events", "custom_notetypes", "data",       "songs",  "music",  "sounds", "shaders",
    "locale",     "states",        "substates",        "extendable", "videos", "images", "stages", "weeks",
    "fonts",      "scripts",       "achievements",
};

String Paths::mods(const String& key) { return "mods/" + (key.isNull() ? String("") : key); }

static String inMod(const String& folder, const String& key) { return "mods/" + folder + "/" + key; }

// The first hit wins. If the global mods "a" and "b" both have images/x.png and the current mod
// doesn't, the result is mods/a/images/x.png. The last path is returned without a check.
String Paths::modFolders(const String& key) {
    if (areModsOut) return "";
    if (!currentModDirectory.isEmpty())
        if (String path = inMod(currentModDirectory, key); files::exists(path.view())) return path;
    for (const String& folder : globalMods)
        if (String path = inMod(folder, key); files::exists(path.view())) return path;
    return mods(key);
}

String Paths::modsFont(const String& key) { return modFolders("fonts/" + key); }
String Paths::modsJson(const String& key) { return modFolders("data/" + key + ".json"); }
String Paths::modsVideo(const String& key) { return modFolders("videos/" + key + "." + VIDEO_EXT); }
String Paths::modsSounds(const String& path, const String& key) {
    return modFolders(path + "/" + key + "." + SOUND_EXT);
}
String Paths::modsImages(const String& key) { return modFolders("images/" + key + ".png"); }
String Paths::modsXml(const String& key) { return modFolders("images/" + key + ".xml"); }
String Paths::modsTxt(const String& key) { return modFolders("images/" + key + ".txt"); }
String Paths::modsLocaleFile(const String& key) { return modFolders("locale/" + key + "/lang.json"); }

Array<String> Paths::getModDirectories() {
    Array<String> folders;
    // Tested first so that a missing mods folder gives an empty list without readFolder's log
    // line.
    if (!files::isDirectory("mods")) return folders;
    for (const std::string& name : readFolder("mods"))
        if (!ignoreModFolders.contains(name) && files::isDirectory("mods/" + name)) folders.push(name);
    return folders;
}

Array<String> Paths::pushGlobalMods() {
    globalMods = {};
    // Keeps the order of the list, which decides between global mods in modFolders. Disabled
    // entries are skipped before their pack.json is read.
    for (const ModListEntry& entry : readModList())
        if (entry.isEnabled() && ModPack(entry.folder).runsGlobally) globalMods.push(entry.folder);
    return globalMods;
}
