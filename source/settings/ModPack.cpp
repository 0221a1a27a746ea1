#include "settings/ModPack.h"

#include "platform/files/files.h"
#include "settings/content_files.h"

#include <algorithm>

ModPack::ModPack(const String& folder) : folder(folder), name(folder) {
    const String path = "mods/" + folder + "/pack.json";
    if (!platform::files::exists(path.view())) return;
    const Record pack = readRecord(path);
    if (pack.isNull()) return;

    // "Name" and "Description" are what a template leaves for the author to fill in.
    if (const String given = pack.get("name", ""); !given.isEmpty() && given != "Name") name = given;
    if (const String given = pack.get("description", ""); !given.isEmpty() && given != "Description")
        description = given;
    Array<int> channels = pack.get("color").to<Array<int>>();
    if (!channels.isNull() && channels.length >= 3) {
        auto channel = [&](int index) { return std::clamp(channels[index], 0, 255); };
        color = FlxColor::fromRGB(channel(0), channel(1), channel(2));
    }
    restart = pack.get("restart", false);
    runsGlobally = pack.get("runsGlobally", false);
}
