#pragma once

#include "openfl/media/Sound.h"
#include "prelude.h"

// Every file of the game is asked for by a short key. Paths knows where it lies, which copy wins when mods
// bring their own, and keeps pictures and sounds that are loaded.
//
// Order: the current mod, the global mods, mods/ itself; then the asset library of the current level,
// "shared", and assets/.
class Paths {
  public:
    static constexpr char SOUND_EXT[] = "ogg", VIDEO_EXT[] = "mp4";

    inline static String currentLevel; // the library searched first; null: only assets/

    // Ids of the asset libraries. Nothing tells whether the file exists.
    static String getPath(const String& file, const String& type, const String& library = nullptr);
    static String getLibraryPath(const String& file, const String& library = "preload");
    static String getLibraryPathForce(const String& file, const String& library);
    static String getPreloadPath(const String& file = "");
    static String file(const String& file, const String& type = "TEXT", const String& library = nullptr);
    static String txt(const String& key, const String& library = nullptr);
    static String xml(const String& key, const String& library = nullptr);
    static String json(const String& key, const String& library = nullptr);
    static String lua(const String& key, const String& library = nullptr);
    static String shaderFragment(const String& key, const String& library = nullptr);
    static String shaderVertex(const String& key, const String& library = nullptr);
    static String localeFile(const String& key, const String& library = nullptr);
    static void setCurrentLevel(const String& name);

    // Paths on the disk, the copy of a mod first.
    static String video(const String& key);
    static String font(const String& key);
    // `ignoreMods` leaves out the global ones alone.
    static bool fileExists(const String& key, const String& type = nullptr, bool ignoreMods = false,
                           const String& library = nullptr);
    // Raises an error when there is no such file.
    static String getTextFromFile(const String& key, bool ignoreMods = false);

    // The name of a song's folder, and its key in the saved scores.
    static String formatToSongPath(const String& name);

    // Mods
    inline static String currentModDirectory = ""; // a folder under mods/
    inline static Array<String> globalMods;        // their files count whatever the current mod is
    static Array<String> ignoreModFolders;         // what lies in mods/ itself belongs to no mod
    static String mods(const String& key = "");
    static String modFolders(const String& key); // the copy that wins; "mods/" + key when there is none
    static String modsFont(const String& key);
    static String modsJson(const String& key);
    static String modsVideo(const String& key);
    static String modsSounds(const String& path, const String& key);
    static String modsImages(const String& key);
    static String modsXml(const String& key);
    static String modsTxt(const String& key);
    static String modsLocaleFile(const String& key);
    static Array<String> getModDirectories();
    static Array<String> getGlobalMods() { return globalMods; }
    static Array<String> pushGlobalMods();        // reads them anew
    HIDDEN inline static bool areModsOut = false; // after they broke something

    // Loaded pictures and sounds, under the paths where they were found
    inline static Map<String, Ref<FlxGraphic>> currentTrackedAssets;
    inline static Map<String, Ref<openfl::media::Sound>> currentTrackedSounds;
    inline static Array<String> localTrackedAssets;                   // handed out since the screen began
    static Array<String> dumpExclusions;                              // never released
    HIDDEN static bool finds(const String& file, const String& type); // whether they would find it
    static Ref<FlxGraphic> image(const String& key, const String& library = nullptr); // null when missing
    static Ref<FlxGraphic> returnGraphic(const String& key, const String& library = nullptr);
    static Ref<openfl::media::Sound> sound(const String& key, const String& library = nullptr);
    static Ref<openfl::media::Sound> soundRandom(const String& key, int min, int max,
                                                 const String& library = nullptr);
    static Ref<openfl::media::Sound> music(const String& key, const String& library = nullptr);
    static Ref<openfl::media::Sound> inst(const String& song);
    static Ref<openfl::media::Sound> voices(const String& song);
    static Ref<openfl::media::Sound> voices2(const String& song);
    static Ref<openfl::media::Sound> returnSound(const String& path, const String& key,
                                                 const String& library = nullptr);
    static Ref<FlxAtlasFrames> getSparrowAtlas(const String& key, const String& library = nullptr);
    static Ref<FlxAtlasFrames> getPackerAtlas(const String& key, const String& library = nullptr);
    // Frames that take long to make out of the given file, in one of its variants. They outlive the clearing
    // of memory when they were asked for since the last, so that a song that starts again finds them.
    HIDDEN static Ref<FlxFramesCollection> keepFrames(const String& file, const String& variant,
                                                      const std::function<Ref<FlxFramesCollection>()>& make);
    static void excludeAsset(const String& key);
    HIDDEN static void forgetImage(const String& key); // the next one to ask gets it anew from the disk
    static void clearUnusedMemory();
    static void clearStoredMemory();
    HIDDEN static void freeOldAssets(); // both, as a screen opens, unless the player wants all to stay
};
