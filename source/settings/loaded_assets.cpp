#include "settings/Paths.h"

#include "openfl/utils/Assets.h"
#include "platform/files/files.h"
#include "settings/ClientPrefs.h"
#include "settings/content_files.h"

#include <unordered_map>
#include <unordered_set>

using openfl::display::BitmapData;
using openfl::media::Sound;
using openfl::utils::Assets;

Array<String> Paths::dumpExclusions = {"assets/music/freakyMenu.ogg", "assets/shared/music/breakfast.ogg",
                                       "assets/shared/music/tea-time.ogg"};

// ---- places ----

static String lookUp(const String& file, const String& type, const String& library) {
    if (String path = Paths::modFolders(file); platform::files::exists(path.view())) return path;
    const String id = Paths::getPath(file, type, library);
    return Assets::exists(id, type) ? id : String();
}

// Where a file lies: its path in the mods, or its asset id; null when there is none. The notes of a song ask
// for the same sheet thousands of times, so the answers are kept until the frame ends.
static String placeOf(const String& file, const String& type, const String& library) {
    static std::unordered_map<std::string, String> places;
    static int frame = -1;
    if (frame != FlxGame::frameNumber) places.clear();
    frame = FlxGame::frameNumber;

    std::string question = file.std();
    for (const String& part :
         {library, Paths::currentLevel, Paths::currentModDirectory, Paths::globalMods.join("|")})
        question.append("|").append(part.view());
    auto [place, isNew] = places.try_emplace(std::move(question));
    if (isNew) place->second = lookUp(file, type, library);
    return place->second;
}

bool Paths::finds(const String& file, const String& type) { return !placeOf(file, type, nullptr).isNull(); }

static bool isOfMod(const String& place) { return place.startsWith("mods/"); }

// Gives what is held under the key, loaded when it is asked for
// the first time, and notes that the screen uses it.
template <class T, class F> static Ref<T> track(Map<String, Ref<T>>& held, const String& key, F load) {
    if (!held.exists(key)) held.set(key, load());
    Paths::localTrackedAssets.push(key);
    return held[key];
}

// ---- pictures ----

static Ref<FlxGraphic> load(const String& place) {
    Ref<FlxGraphic> graphic = isOfMod(place)
                                  ? FlxGraphic::fromBitmapData(BitmapData::fromFile(place), false, place)
                                  : FlxG::bitmap->add(place, false, place);
    if (graphic) graphic->persist = true; // the engine leaves it alone; clearUnusedMemory() decides
    return graphic;
}

Ref<FlxGraphic> Paths::image(const String& key, const String& library) { return returnGraphic(key, library); }

Ref<FlxGraphic> Paths::returnGraphic(const String& key, const String& library) {
    String place = placeOf("images/" + key + ".png", "IMAGE", library);
    Ref<FlxGraphic> graphic;
    // One that can't be read is held as null, so that nobody tries again.
    if (!place.isNull()) graphic = track(currentTrackedAssets, place, [&] { return load(place); });
    if (!graphic) {
        trace("There is no picture images/" + key + ".png");
        trace("oh no its returning null NOOOO"); // known to modders, who look for it
    }
    return graphic;
}

// ---- sheets ----

// Texts of mods that list the frames of a sheet. They live as long as the pictures.
static std::unordered_map<std::string, String> descriptions;

static String descriptionOf(const String& file, const String& library) {
    String place = placeOf(file, "TEXT", library);
    if (place.isNull()) return Paths::file(file, "TEXT", library);
    if (!isOfMod(place)) return place;
    auto [text, isNew] = descriptions.try_emplace(place.std());
    if (isNew) text->second = readText(place);
    return text->second;
}

static Ref<FlxGraphic> sheetImage(const String& key, const String& library) {
    Ref<FlxGraphic> graphic = Paths::returnGraphic(key);
    return graphic || library.isNull() ? graphic : Paths::image(key, library);
}

Ref<FlxAtlasFrames> Paths::getSparrowAtlas(const String& key, const String& library) {
    return FlxAtlasFrames::fromSparrow(sheetImage(key, library),
                                       descriptionOf("images/" + key + ".xml", library));
}

Ref<FlxAtlasFrames> Paths::getPackerAtlas(const String& key, const String& library) {
    return FlxAtlasFrames::fromSpriteSheetPacker(sheetImage(key, library),
                                                 descriptionOf("images/" + key + ".txt", library));
}

struct KeptFrames {
    Ref<FlxFramesCollection> frames;
    bool isUsed; // since memory was cleared
};
static std::unordered_map<std::string, KeptFrames> keptFrames;

Ref<FlxFramesCollection> Paths::keepFrames(const String& file, const String& variant,
                                           const std::function<Ref<FlxFramesCollection>()>& make) {
    const std::string key = (placeOf(file, "TEXT", nullptr) + " " + variant).std();
    if (auto kept = keptFrames.find(key); kept != keptFrames.end()) {
        kept->second.isUsed = true;
        return kept->second.frames;
    }
    Ref<FlxFramesCollection> frames = make();
    if (frames) keptFrames[key] = {frames, true};
    return frames;
}

static void dropUnusedFrames() {
    std::erase_if(keptFrames, [](const auto& kept) { return !kept.second.isUsed; });
    for (auto& [key, kept] : keptFrames) kept.isUsed = false;
}

// ---- sounds ----

Ref<Sound> Paths::returnSound(const String& path, const String& key, const String& library) {
    const String file = path + "/" + key + "." + SOUND_EXT;
    String place = placeOf(file, "SOUND", library);
    if (place.isNull()) place = getPath(file, "SOUND", library);
    // Sounds are read from the disk, not through a library.
    if (!isOfMod(place)) place = place.substr(place.indexOf(":") + 1);
    return track(currentTrackedSounds, place, [&] { return Sound::fromFile(place); });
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

// Who shows the old picture keeps it.
void Paths::forgetImage(const String& key) {
    const String place = placeOf("images/" + key + ".png", "IMAGE", nullptr);
    if (place.isNull()) return;
    currentTrackedAssets.remove(place);
    FlxG::bitmap->removeByKey(place);
    Assets::cache->removeBitmapData(place);
    descriptions.clear();
    keptFrames.clear();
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
    dropUnusedFrames();
    Assets::cache->clear("songs");
}

void Paths::freeOldAssets() {
    if (ClientPrefs::persistentCaching) return;
    clearStoredMemory();
    clearUnusedMemory();
}
