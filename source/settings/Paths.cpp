/*
 * Turns short keys into asset ids or disk paths. The helpers for each kind of file add folder and
 * ending, then pass through getPath, which depends on the level set by setCurrentLevel. The
 * functions for files on the disk ask modFolders first and fall back to the game's own assets.
 * formatToSongPath stands apart and makes folder names out of song titles.
 */
#include "settings/Paths.h"

#include "openfl/utils/Assets.h"
#include "platform/files/files.h"
#include "runtime/std/File.h"

using openfl::utils::Assets;

// ---- ids of the asset libraries ----

String Paths::getPreloadPath(const String& file) { return "assets/" + (file.isNull() ? String("") : file); }

// "images/a.png" in "shared" becomes "shared:assets/shared/images/a.png".
String Paths::getLibraryPathForce(const String& file, const String& library) {
    return library + ":assets/" + library + "/" + file;
}

String Paths::getLibraryPath(const String& file, const String& library) {
    const bool isDefault = library.isNull() || library == "preload" || library == "default";
    return isDefault ? getPreloadPath(file) : getLibraryPathForce(file, library);
}

// A library that is named settles the id at once, without a look whether the asset exists.
// Otherwise the level's library and then "shared" must really have the file, and the path in
// assets/ is the unchecked last resort. Without a current level, "shared" isn't tried either.
String Paths::getPath(const String& file, const String& type, const String& library) {
    if (!library.isNull()) return getLibraryPath(file, library);
    if (!currentLevel.isNull()) {
        // For the level "shared" this lookup would be the same as the next one.
        if (currentLevel != "shared")
            if (String id = getLibraryPathForce(file, currentLevel); Assets::exists(id, type)) return id;
        if (String id = getLibraryPathForce(file, "shared"); Assets::exists(id, type)) return id;
    }
    return getPreloadPath(file);
}

String Paths::file(const String& file, const String& type, const String& library) {
    return getPath(file, type, library);
}
String Paths::txt(const String& key, const String& library) {
    return getPath("data/" + key + ".txt", "TEXT", library);
}
String Paths::xml(const String& key, const String& library) {
    return getPath("data/" + key + ".xml", "TEXT", library);
}
String Paths::json(const String& key, const String& library) {
    return getPath("data/" + key + ".json", "TEXT", library);
}
String Paths::lua(const String& key, const String& library) { return getPath(key + ".lua", "TEXT", library); }
String Paths::shaderFragment(const String& key, const String& library) {
    return getPath("shaders/" + key + ".frag", "TEXT", library);
}
String Paths::shaderVertex(const String& key, const String& library) {
    return getPath("shaders/" + key + ".vert", "TEXT", library);
}
String Paths::localeFile(const String& key, const String& library) {
    return getPath("locale/" + key + "/lang.json", "TEXT", library);
}

void Paths::setCurrentLevel(const String& name) { currentLevel = name.toLowerCase(); }

// ---- files, those of mods first ----

static bool isThere(const String& path) { return platform::files::exists(path.view()); }

// modFolders also returns a path when no mod has the file, so the result must be checked before it
// is used. The path in assets/ is returned unchecked.
static String modOrAsset(const String& file) {
    const String found = Paths::modFolders(file);
    return isThere(found) ? found : "assets/" + file;
}

String Paths::video(const String& key) { return modOrAsset("videos/" + key + "." + VIDEO_EXT); }
String Paths::font(const String& key) { return modOrAsset("fonts/" + key); }

// With ignoreMods the current mod and mods/ itself are asked directly, because modFolders would
// search the global mods too.
bool Paths::fileExists(const String& key, const String& type, bool ignoreMods, const String& library) {
    const bool isInMods = ignoreMods ? isThere(mods(currentModDirectory + "/" + key)) || isThere(mods(key))
                                     : isThere(modFolders(key));
    if (isInMods) return true;
    return Assets::exists(getPath(key, type, library));
}

// Unlike in fileExists, ignoreMods skips the current mod and mods/ as well. After the mods comes
// the plain file in assets/, and last the asset libraries through getPath.
String Paths::getTextFromFile(const String& key, bool ignoreMods) {
    String path = ignoreMods ? String() : modFolders(key);
    if (path.isNull() || !isThere(path)) path = getPreloadPath(key);
    return isThere(path) ? sys::io::File::getContent(path) : Assets::getText(getPath(key, "TEXT"));
}

// ---- songs ----

// Folders of mods and saved scores depend on this: of each set only the first character counts.
String Paths::formatToSongPath(const String& name) {
    // "Why? Who?" becomes "why-who?": the space turns into a dash, the first question mark goes
    // and the second stays. Replacing more signs would change the names of existing folders and
    // score keys.
    std::string path = name.replace(" ", "-").std();
    if (size_t at = path.find_first_of("~&\\;:<>#"); at != path.npos) path[at] = '-';
    if (size_t at = path.find_first_of(".,'\"%?!"); at != path.npos) path.erase(at, 1);
    return String(path).toLowerCase();
}
