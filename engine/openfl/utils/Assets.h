#pragma once

#include "flixel/util/FlxSignal.h"
#include "openfl/display/BitmapData.h"
#include "openfl/media/Sound.h"

namespace openfl::utils {

// A value that may come later. Listeners run on the game thread, at once when it is there already.
class Future : public Object {
  public:
    Future* onComplete(Function listener);
    Future* onError(Function listener);
    Value value, error;
    bool isComplete = false, isError = false;

  private:
    friend class Promise;
    Array<Function> completeListeners, errorListeners;
};

class Promise : public Object {
  public:
    Ref<Future> future = make<Future>();
    Promise* complete(Value value);
    Promise* error(Value value);
};

// A folder of files: what is added or deleted there counts at once.
class AssetLibrary : public Object {
  public:
    explicit AssetLibrary(String name = "default") : name(name) {}
    String name;
    bool exists(String id, String type = nullptr) const; // the id without the library's name
    Array<String> list(String type = nullptr) const;
    static Ref<AssetLibrary> fromManifest(Value manifest);
};

class AssetManifest : public Object {
  public:
    String name, rootPath;
    static Ref<Future> loadFromFile(String path, String rootPath = nullptr); // a manifest or null
};

class AssetCache : public Object {
  public:
    bool enabled = true;
    void removeBitmapData(String key);
    void clear(String prefix = nullptr);
    bool hasSound(String key) const;
    HIDDEN Map<String, Ref<media::Sound>> sounds;
    HIDDEN Map<String, Ref<display::BitmapData>> bitmaps;
};

// Files by id: "assets/FILE" of the default library, "LIB:assets/LIB/FILE" of another one. The types are "TEXT",
// "IMAGE", "SOUND" and "MUSIC"; null takes any.
class Assets {
  public:
    static Ref<AssetCache> cache;
    static Map<String, Ref<AssetLibrary>> libraries;
    static Map<String, String> libraryPaths;
    static Ref<flixel::util::FlxSignal> onChange;

    static bool exists(String id, String type = nullptr); // an unknown library is false, never an error
    static Array<String> list(String type = nullptr);
    // These raise an error that names the id when it is absent.
    static String getText(String id);
    static Ref<display::BitmapData> getImage(String id, bool useCache = true);
    static Ref<display::BitmapData> getBitmapData(String id, bool useCache = true) { return getImage(id, useCache); }
    static Ref<media::Sound> getSound(String id, bool useCache = true);
    static String getPath(String id); // the file behind an id

    static bool hasLibrary(String name);
    static Ref<AssetLibrary> getLibrary(String name);
    static Ref<Future> loadLibrary(String name);
    static Ref<Future> loadSound(String id);

    // Opens all libraries of the game; `rootPath` as the start configuration gives it.
    HIDDEN static void registerLibraries(const String& rootPath);
};

} // namespace openfl::utils
