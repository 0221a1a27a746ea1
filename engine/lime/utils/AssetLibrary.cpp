/*
 * Finds the files of a library in its folder on the disk. A manifest takes its name from a path,
 * the library takes that name over, and folder() turns it into the place to look. exists() and
 * list() share accepts(), which judges a file by its ending alone.
 */
#include "lime/utils/AssetLibrary.h"

#include "platform/files/files.h"

#include <algorithm>

namespace lime::utils {

namespace files = platform::files;

Ref<app::Future> AssetManifest::loadFromFile(String path, String rootPath) {
    Ref<AssetManifest> manifest = make<AssetManifest>();
    int start = path.lastIndexOf("/") + 1;
    // "a/songs.json" gives start 2 and end 12 - 5 = 7, so the name is "songs"; the file itself
    // isn't opened.
    manifest->name = path.substring(start, path.endsWith(".json") ? path.length - 5 : int(path.length));
    manifest->rootPath = rootPath;
    return app::Future::withValue(manifest);
}

Ref<AssetLibrary> AssetLibrary::fromManifest(Ref<AssetManifest> manifest) {
    return manifest ? make<AssetLibrary>(manifest->name) : nullptr;
}

std::string AssetLibrary::folder() const { return name == "default" ? "assets" : "assets/" + name.std(); }

// Which endings a type accepts. Texts are all that nothing else claims.
static bool accepts(const String& type, std::string_view path) {
    if (type.isNull()) return true;
    struct Endings {
        std::string_view type, endings;
    };
    // Each ending is followed by a dot, so the search for ".pn." finds nothing while ".png." fits.
    static constexpr Endings table[] = {
        {"IMAGE", ".png.jpg."}, {"SOUND", ".ogg."}, {"MUSIC", ".ogg."}, {"FONT", ".ttf.otf."}};
    // A dot counts only after the last slash: "a.b/readme" has no ending.
    size_t dot = path.find_last_of("./");
    std::string ending(dot == path.npos || path[dot] == '/' ? "" : path.substr(dot));
    std::transform(ending.begin(), ending.end(), ending.begin(),
                   [](char c) { return c >= 'A' && c <= 'Z' ? char(c + 32) : c; });
    bool claimed = false;
    for (const Endings& row : table) {
        bool fits = !ending.empty() && row.endings.find(ending + ".") != row.endings.npos;
        if (type == row.type.data()) return fits;
        claimed |= fits;
    }
    // BINARY accepts any file, and a type that is unknown here accepts none.
    return type == "TEXT" ? !claimed : type == "BINARY";
}

bool AssetLibrary::exists(String id, String type) const {
    // The slash at the end keeps "assets/songs2/x.ogg" out of the library "songs".
    std::string inside = folder() + "/";
    return id.startsWith(inside) && accepts(type, id.view()) && files::exists(id.view()) &&
           !files::isDirectory(id.view());
}

static void collect(const std::string& folder, const String& type, const Array<String>& found) {
    for (const std::string& name : files::list(folder)) {
        std::string path = folder + "/" + name;
        if (files::isDirectory(path)) collect(path, type, found);
        else if (accepts(type, path)) Array<String>(found).push(path);
    }
}

Array<String> AssetLibrary::list(String type) const {
    Array<String> found;
    if (files::isDirectory(folder())) collect(folder(), type, found);
    return found;
}

} // namespace lime::utils
