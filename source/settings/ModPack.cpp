/*
 * Builds what the menus show of one folder under mods/. The constructor starts with values that
 * need no file, the folder's name as title and perhaps a hint about a misplaced mod, then lets the
 * fields of a readable pack.json replace them.
 */
#include "settings/ModPack.h"

#include "platform/files/files.h"
#include "settings/Paths.h"
#include "settings/content_files.h"

#include <algorithm>

namespace files = platform::files;

// Archives are often unpacked into one folder more than needed, where the game finds nothing.
static String folderTooDeep(const String& mod) {
    // A place counts as a mod when it has one of the known content folders or a pack.json.
    const auto isMod = [](const String& place) {
        for (const String& content : Paths::ignoreModFolders)
            if (files::isDirectory((place + "/" + content).view())) return true;
        return files::exists((place + "/pack.json").view());
    };
    const String place = "mods/" + mod;
    if (isMod(place) || !files::isDirectory(place.view())) return nullptr;
    for (const String name : readFolder(place))
        if (isMod(place + "/" + name)) return name;
    return nullptr;
}

ModPack::ModPack(const String& folder) : folder(folder), name(folder) {
    // The hint survives: it is given when this folder has no pack.json, so the constructor returns
    // just below.
    if (const String inner = folderTooDeep(folder); !inner.isNull())
        description = "The mod lies one folder too deep: move \"" + inner +
                      "\" up into \"mods\", in place of this one.";
    const String path = "mods/" + folder + "/pack.json";
    if (!files::exists(path.view())) return;
    const Record pack = readRecord(path);
    if (pack.isNull()) return;

    // "Name" and "Description" are what a template leaves for the author to fill in.
    if (const String given = pack.get("name", ""); !given.isEmpty() && given != "Name") name = given;
    if (const String given = pack.get("description", ""); !given.isEmpty() && given != "Description")
        description = given;
    // Fewer than three numbers leave the default colour. Each channel is clamped, so [300, -5,
    // 128] becomes 255, 0, 128.
    Array<int> channels = pack.get("color").to<Array<int>>();
    if (!channels.isNull() && channels.length >= 3) {
        auto channel = [&](int index) { return std::clamp(channels[index], 0, 255); };
        color = FlxColor::fromRGB(channel(0), channel(1), channel(2));
    }
    restart = pack.get("restart", false);
    runsGlobally = pack.get("runsGlobally", false);
}
