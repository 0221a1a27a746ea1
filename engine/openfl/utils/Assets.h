#pragma once

#include "lime/utils/AssetLibrary.h"
#include "openfl/display/BitmapData.h"
#include "openfl/media/Sound.h"

namespace openfl::utils {

// What was loaded and may be asked for again.
class AssetCache : public Object {
  public:
    bool enabled = true;
    bool hasBitmapData(String id) const { return bitmapData.exists(id); }
    Ref<display::BitmapData> getBitmapData(String id) const { return bitmapData.get(id); }
    void setBitmapData(String id, Ref<display::BitmapData> bitmap) { bitmapData.set(id, bitmap); }
    bool removeBitmapData(String id) { return bitmapData.remove(id); }
    bool hasSound(String id) const { return sound.exists(id); }
    Ref<media::Sound> getSound(String id) const { return sound.get(id); }
    void setSound(String id, Ref<media::Sound> track) { sound.set(id, track); }
    bool removeSound(String id) { return sound.remove(id); }
    void clear(String prefix = nullptr); // null: everything

  private:
    Map<String, Ref<display::BitmapData>> bitmapData;
    Map<String, Ref<media::Sound>> sound;
};

// Files by id: "assets/images/x.png", or "songs:assets/songs/x.ogg" in the library "songs".
// Types are "TEXT", "IMAGE", "SOUND", "MUSIC", "FONT"; null accepts any file.
class ALSO_NAMED("lime.utils.Assets") Assets {
  public:
    static Ref<AssetCache> cache;
    static Map<String, Ref<lime::utils::AssetLibrary>> libraries;
    static Map<String, String> libraryPaths; // name to the path of its manifest
    static Ref<lime::utils::Signal> onChange;

    static bool exists(String id, String type = nullptr);
    static Array<String> list(String type = nullptr);
    // These raise an error that names the id when there is no such asset.
    static String getText(String id);
    static Ref<display::BitmapData> getImage(String id, bool useCache = true);
    static Ref<display::BitmapData> getBitmapData(String id, bool useCache = true) {
        return getImage(id, useCache);
    }
    static Ref<media::Sound> getSound(String id, bool useCache = true);
    static Ref<media::Sound> getMusic(String id, bool useCache = true) { return getSound(id, useCache); }
    static String getPath(String id); // of the file; null when there is none

    static bool hasLibrary(String name);
    static Ref<lime::utils::AssetLibrary> getLibrary(String name); // null when it is not loaded
    static void registerLibrary(String name, Ref<lime::utils::AssetLibrary> library);
    static Ref<lime::app::Future> loadLibrary(String name);
    static Ref<lime::app::Future> loadSound(String id); // complete when it is ready to play
    static String __cacheBreak(String path) { return path; }

    // The game's own libraries, in their order. `rootPath` is put before the manifests' paths.
    HIDDEN static void registerLibraries(String rootPath = "./");
    HIDDEN static void deliverLoaded(); // between frames: completes the futures of what threads have finished
};

} // namespace openfl::utils
