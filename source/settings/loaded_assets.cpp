#include "settings/Paths.h"

#include "openfl/utils/Assets.h"
#include "platform/files/files.h"

#include <unordered_map>
#include <unordered_set>

using openfl::display::BitmapData;
using openfl::media::Sound;
using openfl::utils::Assets;

Array<String> Paths::dumpExclusions = {"assets/music/freakyMenu.ogg", "assets/shared/music/breakfast.ogg",
                                       "assets/shared/music/tea-time.ogg"};

static bool isThere(const String& path) { return platform::files::exists(path.view()); }

// Gives what is held under the key, loaded when it is asked for the first time, and notes that the screen
// uses it.
template <class T, class F> static Ref<T> track(Map<String, Ref<T>>& held, const String& key, F load) {
    if (!held.exists(key)) held.set(key, load());
    Paths::localTrackedAssets.push(key);
    return held[key];
}

// ---- pictures ----

static Ref<FlxGraphic> persistent(Ref<FlxGraphic> graphic) {
    if (graphic) graphic->persist = true; // the engine leaves it alone; clearUnusedMemory() decides
    return graphic;
}

Ref<FlxGraphic> Paths::image(const String& key, const String& library) { return returnGraphic(key, library); }

Ref<FlxGraphic> Paths::returnGraphic(const String& key, const String& library) {
    String file = "images/" + key + ".png";
    if (String path = modFolders(file); isThere(path)) {
        // A picture that can't be read is held as null, so that nobody tries again and the game's own is
        // shown.
        Ref<FlxGraphic> graphic = track(currentTrackedAssets, path, [&] {
            return persistent(FlxGraphic::fromBitmapData(BitmapData::fromFile(path), false, path));
        });
        if (graphic) return graphic;
    }
    if (String id = getPath(file, "IMAGE", library); Assets::exists(id, "IMAGE"))
        return track(currentTrackedAssets, id, [&] { return persistent(FlxG::bitmap->add(id, false, id)); });
    platform::log("oh no its returning null NOOOO");
    return nullptr;
}

// ---- sheets ----

// Texts of mods that list the frames of a sheet. They live as long as the pictures.
static std::unordered_map<std::string, String> descriptions;

static String describe(const String& modFile, const String& assetId) {
    if (!isThere(modFile)) return assetId;
    String& text = descriptions[modFile.std()];
    if (text.isNull()) text = platform::files::read(modFile.view());
    return text;
}

static Ref<FlxGraphic> sheetImage(const String& key, const String& library) {
    Ref<FlxGraphic> graphic = Paths::returnGraphic(key);
    return graphic || library.isNull() ? graphic : Paths::image(key, library);
}

Ref<FlxAtlasFrames> Paths::getSparrowAtlas(const String& key, const String& library) {
    return FlxAtlasFrames::fromSparrow(
        sheetImage(key, library), describe(modsXml(key), file("images/" + key + ".xml", "TEXT", library)));
}

Ref<FlxAtlasFrames> Paths::getPackerAtlas(const String& key, const String& library) {
    return FlxAtlasFrames::fromSpriteSheetPacker(
        sheetImage(key, library), describe(modsTxt(key), file("images/" + key + ".txt", "TEXT", library)));
}

// ---- sounds ----

Ref<Sound> Paths::returnSound(const String& path, const String& key, const String& library) {
    String file = path + "/" + key + "." + SOUND_EXT;
    String found = modFolders(file);
    if (!isThere(found)) {
        String id = getPath(file, "SOUND", library);
        found = id.substr(id.indexOf(":") + 1);
    }
    return track(currentTrackedSounds, found, [&] { return Sound::fromFile(found); });
}

Ref<Sound> Paths::sound(const String& key, const String& library) {
    return returnSound("sounds", key, library);
}
Ref<Sound> Paths::soundRandom(const String& key, int min, int max, const String& library) {
    return sound(key + FlxG::random->int_(min, max), library);
}
Ref<Sound> Paths::music(const String& key, const String& library) {
    return returnSound("music", key, library);
}
Ref<Sound> Paths::inst(const String& song) { return returnSound("songs", formatToSongPath(song) + "/Inst"); }
Ref<Sound> Paths::voices(const String& song) {
    return returnSound("songs", formatToSongPath(song) + "/Voices");
}

// Mods have it in a folder whose name keeps every sign; it may just as well lie beside the other tracks.
Ref<Sound> Paths::voices2(const String& song) {
    String folder = song.toLowerCase().replace(" ", "-");
    if (!fileExists("songs/" + folder + "/Voices2." + SOUND_EXT, "SOUND")) folder = formatToSongPath(song);
    return returnSound("songs", folder + "/Voices2");
}

// ---- letting go ----

void Paths::excludeAsset(const String& key) {
    if (!dumpExclusions.contains(key)) dumpExclusions.push(key);
}

// What the screen has asked for, and what always stays.
static std::unordered_set<std::string> keysInUse() {
    std::unordered_set<std::string> keys;
    for (const Array<String>& list : {Paths::localTrackedAssets, Paths::dumpExclusions})
        for (const String& key : list) keys.insert(key.std());
    return keys;
}

static void dropGraphic(const String& key, const Ref<FlxGraphic>& graphic) {
    Assets::cache->removeBitmapData(key);
    FlxG::bitmap->_cache.remove(key);
    if (graphic) graphic->destroy();
}

void Paths::clearUnusedMemory() {
    std::unordered_set<std::string> used = keysInUse();
    for (const String& key : currentTrackedAssets.keys()) {
        if (used.contains(key.std())) continue;
        dropGraphic(key, currentTrackedAssets[key]);
        currentTrackedAssets.remove(key);
    }
}

void Paths::clearStoredMemory() {
    for (const String& key : FlxG::bitmap->_cache.keys())
        if (!currentTrackedAssets.exists(key)) dropGraphic(key, FlxG::bitmap->_cache[key]);

    std::unordered_set<std::string> used = keysInUse();
    for (const String& key : currentTrackedSounds.keys()) {
        if (used.contains(key.std())) continue;
        Assets::cache->clear(key);
        currentTrackedSounds.remove(key);
    }
    localTrackedAssets = {};
    descriptions.clear();
    Assets::cache->clear("songs");
}
