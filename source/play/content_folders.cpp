/*
 * Builds candidate paths from strongest to weakest, then keeps those that are directories, each
 * once at its first place.
 */
#include "play/content_folders.h"

#include "platform/files/files.h"
#include "settings/Paths.h"

Array<String> foldersNamed(const String& folder, bool onlyMods) {
    Array<String> candidates = Paths::getGlobalMods().copy();
    candidates.reverse();
    if (!Paths::currentModDirectory.isEmpty()) candidates.push(Paths::currentModDirectory);
    candidates = candidates.map([&](const String& mod) { return Paths::mods(mod + "/" + folder); });
    candidates.push(Paths::mods(folder));
    // Empties the list of mod paths gathered above, which leaves at most the game's own folder.
    if (Paths::areModsOut) candidates = {};
    if (!onlyMods) candidates.push(Paths::getPreloadPath(folder));

    Array<String> found;
    for (const String& path : candidates)
        if (platform::files::isDirectory(path.view()) && !found.contains(path)) found.push(path);
    return found;
}
