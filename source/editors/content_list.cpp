/*
 * Searches an ordered row of folders for files with one ending and maps their bare names to their
 * paths. The order in which `places` is filled decides which file a name stands for.
 */
#include "editors/content_list.h"

#include "platform/files/files.h"
#include "settings/Paths.h"
#include "settings/content_files.h"

namespace files = platform::files;

namespace editors {

Map<String, String> listContent(const String& folder, std::string_view ending, bool ofGameToo) {
    Array<String> places = {Paths::mods(folder)};
    if (!Paths::currentModDirectory.isEmpty())
        places.push(Paths::mods(Paths::currentModDirectory + "/" + folder));
    if (ofGameToo) places.push(Paths::getPreloadPath(folder));
    for (const String& mod : Paths::getGlobalMods()) places.push(Paths::mods(mod + "/" + folder));

    Map<String, String> found;
    for (const String& place : places) {
        // A mod needn't have a folder of each kind.
        if (!files::isDirectory(place.view())) continue;
        for (const std::string& file : readFolder(place)) {
            const String path = place + "/" + file.c_str();
            if (!file.ends_with(ending) || files::isDirectory(path.view())) continue;
            // The ending was checked above, so the subtraction can't go below zero: "bf.json" has
            // 7 letters, less 5 leaves "bf".
            const String name = file.substr(0, file.size() - ending.size());
            if (!found.exists(name)) found.set(name, path);
        }
    }
    return found;
}

} // namespace editors
