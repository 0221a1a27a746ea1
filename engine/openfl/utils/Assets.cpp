/*
 * Finds assets by id and loads them, with a cache for bitmaps and sounds. An id is split into
 * library and file, the library confirms that the file exists, and the path then goes to the
 * loader. `loadSound` queues a promise, which completes only when `deliverLoaded` is called after
 * decoding has ended. The queue has no lock, so both belong on the same thread.
 */
#include "openfl/utils/Assets.h"

#include "platform/files/files.h"

#include <algorithm>
#include <chrono>

namespace openfl::utils {

using lime::app::Future;
using lime::app::Promise;
using lime::utils::AssetLibrary;

Ref<AssetCache> Assets::cache = make<AssetCache>();
Map<String, Ref<AssetLibrary>> Assets::libraries;
Map<String, String> Assets::libraryPaths;
Ref<lime::utils::Signal> Assets::onChange = make<lime::utils::Signal>();

template <class T> static void removeBelow(Map<String, T>& entries, const String& prefix) {
    for (const String& key : entries.keys())
        if (key.startsWith(prefix.view())) entries.remove(key);
}

void AssetCache::clear(String prefix) {
    removeBelow(bitmapData, prefix);
    removeBelow(sound, prefix);
}

void Assets::registerLibraries(String rootPath) {
    for (const char* name :
         {"videos", "songs", "shared", "week2", "week3", "week4", "week5", "week6", "week7", "default"}) {
        // The path is renewed with each call, but a library already registered stays as it is.
        libraryPaths.set(name, rootPath + "manifest/" + name + ".json");
        if (!hasLibrary(name)) registerLibrary(name, make<AssetLibrary>(name));
    }
}

// "songs:assets/songs/x.ogg" gives "songs" and "assets/songs/x.ogg". Without a colon the index is
// -1, so the file starts at 0 and the library is "default".
struct Id {
    String library, file;
    explicit Id(const String& id) {
        int colon = id.indexOf(":");
        library = colon < 0 ? String("default") : id.substr(0, colon);
        file = id.substr(colon + 1);
    }
};

static String libraryName(const String& name) { return name.isEmpty() ? String("default") : name; }

bool Assets::hasLibrary(String name) { return libraries.exists(libraryName(name)); }
Ref<AssetLibrary> Assets::getLibrary(String name) { return libraries.get(libraryName(name)); }

void Assets::registerLibrary(String name, Ref<AssetLibrary> library) {
    // Stored before the signal, so listeners already find the new library.
    libraries.set(libraryName(name), library);
    onChange->dispatch();
}

Ref<Future> Assets::loadLibrary(String name) {
    // A library not yet registered is made here if its manifest path is known; an unknown name
    // fails the future instead of raising.
    if (!hasLibrary(name)) {
        if (!libraryPaths.exists(libraryName(name)))
            return make<Promise>()
                ->error("There is no asset library with an ID of \""_s + name + "\"")
                ->future;
        registerLibrary(name, make<AssetLibrary>(libraryName(name)));
    }
    return Future::withValue(getLibrary(name));
}

bool Assets::exists(String id, String type) {
    if (id.isNull()) return false;
    Id parts(id);
    Ref<AssetLibrary> library = getLibrary(parts.library);
    return library && library->exists(parts.file, type);
}

Array<String> Assets::list(String type) {
    Ref<AssetLibrary> all = getLibrary("default");
    return all ? all->list(type) : Array<String>();
}

String Assets::getPath(String id) { return exists(id) ? Id(id).file : String(); }

static std::string pathOf(const String& id, const char* kind) {
    String path = Assets::getPath(id);
    if (path.isNull()) raise("There is no "_s + kind + " asset with an ID of \"" + id + "\"");
    return path.std();
}

String Assets::getText(String id) { return platform::files::read(pathOf(id, "TEXT")); }

Ref<display::BitmapData> Assets::getImage(String id, bool useCache) {
    // The key is the id as written, so "x.png" and "default:x.png" are kept apart.
    if (useCache && cache->enabled && cache->hasBitmapData(id)) return cache->getBitmapData(id);
    Ref<display::BitmapData> bitmap = display::BitmapData::fromFile(pathOf(id, "IMAGE"));
    // A null bitmap isn't kept, so the next request tries the file again.
    if (bitmap && useCache && cache->enabled) cache->setBitmapData(id, bitmap);
    return bitmap;
}

Ref<media::Sound> Assets::getSound(String id, bool useCache) {
    if (useCache && cache->enabled && cache->hasSound(id)) return cache->getSound(id);
    Ref<media::Sound> sound = media::Sound::fromFile(pathOf(id, "SOUND"));
    // Kept while decoding may still run, so a second request shares the same work.
    if (useCache && cache->enabled) cache->setSound(id, sound);
    return sound;
}

// ---- loading on threads ----

struct Loading {
    platform::PendingSound decoding;
    Ref<media::Sound> sound;
    Ref<Promise> promise;
};
static std::vector<Loading> loading;

Ref<Future> Assets::loadSound(String id) {
    Ref<Promise> promise = make<Promise>();
    // Checked first because `getSound` would raise, while here a missing id shall fail the future.
    if (!exists(id)) return promise->error("There is no SOUND asset with an ID of \""_s + id + "\"")->future;
    Ref<media::Sound> sound = getSound(id);
    loading.push_back({sound->decoding(), sound, promise});
    return promise->future;
}

void Assets::deliverLoaded() {
    if (loading.empty()) return;
    // A wait of zero only asks for the state and doesn't hold up the frame.
    auto waits = [](const Loading& entry) {
        return entry.decoding.wait_for(std::chrono::seconds(0)) != std::future_status::ready;
    };
    // Waiting entries move to the front and both groups keep their order: finished A, waiting B,
    // finished C becomes B, A, C, with `done` at A.
    auto done = std::stable_partition(loading.begin(), loading.end(), waits);
    // Taken out of the queue before completing, since a listener may call `loadSound` and add to
    // it.
    std::vector<Loading> finished(std::make_move_iterator(done), std::make_move_iterator(loading.end()));
    loading.erase(done, loading.end());
    for (const Loading& entry : finished) entry.promise->complete(entry.sound);
}

} // namespace openfl::utils
