/*
 * Turns a place on the disk into its path within `assets` or `mods`. Callers first get the real
 * place from withoutLinks(); belowAssets() and belowMods() then compare it as text with the real
 * path of each folder, which works only if both sides are free of links. Mods that are links lie
 * elsewhere on the disk, so belowMods() tries their targets after the folder itself.
 */
#include "platform/files/content.h"
#include "platform/files/find.h"
#include "platform/files/folder.h"

#include <climits>
#include <cstdlib>
#include <filesystem>
#include <mutex>
#include <sys/stat.h>
#include <vector>

namespace fs = std::filesystem;

namespace platform::files {

// As fs::canonical(), in a third of the time: scripts ask for files in every frame.
static std::optional<std::string> followed(const std::string& place) {
    char real[PATH_MAX];
    return realpath(place.c_str(), real) ? std::optional<std::string>(real) : std::nullopt;
}

std::optional<std::string> withoutLinks(std::string_view path) {
    if (path.empty()) return {};
    if (std::optional<std::string> real = followed(std::string(path))) return real;
    fs::path place = path, missing;
    // With "./" in front, climbing up from a relative path ends at ".", which can be resolved.
    if (place.is_relative()) place = "." / place;
    std::optional<std::string> real;
    // Climbs until something exists. For "a/b/c.txt" where only "a" is there, missing grows to
    // "c.txt" and then "b/c.txt", and "./a" is resolved.
    while (!(real = followed(place))) {
        // A link to nothing may lead anywhere once something is written through it, and so may "..".
        std::error_code error;
        if (fs::is_symlink(fs::symlink_status(place, error)) || place.filename() == ".." ||
            !place.has_parent_path())
            return {};
        missing = place.filename() / missing;
        place = place.parent_path();
    }
    // The first join with an empty path has left a slash at the end ("c.txt" / "" is "c.txt/"),
    // which has to go again.
    std::string whole = (fs::path(*real) / missing).lexically_normal();
    while (whole.size() > 1 && whole.back() == '/') whole.pop_back();
    return whole;
}

std::optional<std::string> below(const std::string& folder, const std::string& place) {
    if (!place.starts_with(folder)) return {};
    if (place.size() == folder.size()) return "";
    // "/game/mods2" starts with "/game/mods" but doesn't lie in it.
    if (place[folder.size()] != '/') return {};
    return place.substr(folder.size() + 1);
}

// ---- mods that stand there as links ----

struct LinkedMod {
    std::string name, folder;
};

static std::vector<LinkedMod> linkedMods(const std::string& mods) {
    static std::mutex mutex;
    static std::shared_ptr<const Folder> known;
    static std::vector<LinkedMod> links;

    const std::lock_guard lock(mutex);
    const std::shared_ptr<const Folder> folder = Folder::at(mods);
    // The links are read again only when Folder::at() gives another object. known holds on to the
    // last one, so its address can't be reused for a new one meanwhile.
    if (!folder || folder == known) return folder ? links : std::vector<LinkedMod>();
    known = folder;
    links.clear();
    for (const std::string& name : folder->names()) {
        std::error_code error;
        const std::string link = mods + "/" + name;
        if (!fs::is_symlink(fs::symlink_status(link, error))) continue;
        if (const std::optional<std::string> real = followed(link)) links.push_back({name, *real});
    }
    return links;
}

// A folder of its own, and nothing that the game lies in.
static bool isMod(const std::string& folder) {
    const std::optional<std::string> game = followed(".");
    // below() gives "" for the same folder, which counts here too: a link to the game's own folder
    // is no mod.
    return game && !below(folder, *game) && !lookUp(folder + "/pack.json").empty();
}

// ---- the two folders ----

std::optional<std::string> belowAssets(const std::string& place) {
    const std::optional<std::string> assets = followed(lookUp("assets"));
    return assets ? below(*assets, place) : std::nullopt;
}

std::optional<std::string> belowMods(const std::string& place) {
    const std::optional<std::string> mods = followed(lookUp("mods"));
    if (!mods) return {};
    if (std::optional<std::string> path = below(*mods, place)) return path;
    // If "cool" in `mods` links to "/disk/x", then "/disk/x/a.lua" becomes "cool/a.lua".
    for (const LinkedMod& mod : linkedMods(*mods))
        if (const std::optional<std::string> path = below(mod.folder, place); path && isMod(mod.folder))
            return path->empty() ? mod.name : mod.name + "/" + *path;
    return {};
}

} // namespace platform::files
