#include "settings/ModList.h"

#include "platform/files/files.h"
#include "runtime/script_rights.h"
#include "settings/CoolUtil.h"
#include "settings/Paths.h"

#include <algorithm>

static const char* const FILE_NAME = "modsList.txt";

std::vector<ModListEntry> readModList() {
    std::vector<ModListEntry> entries;
    for (const String& line : CoolUtil::coolTextFile(FILE_NAME)) {
        const Array<String> fields = line.split("|");
        if (fields[0].isEmpty()) continue;
        if (platform::files::isContained(fields[0].view())) entries.push_back({fields[0], fields[1]});
        else trace(""_s + FILE_NAME + " names no folder below mods/: " + line);
    }
    return entries;
}

std::vector<ModListEntry> readModListWithNewFolders() {
    std::vector<ModListEntry> entries;
    auto add = [&](const ModListEntry& entry) {
        auto isSame = [&](const ModListEntry& other) { return other.folder == entry.folder; };
        if (Paths::ignoreModFolders.contains(entry.folder) ||
            std::any_of(entries.begin(), entries.end(), isSame))
            return;
        entries.push_back(entry);
    };
    for (const ModListEntry& entry : readModList()) add({entry.folder, entry.isEnabled() ? "1" : "0"});
    for (const String& folder : Paths::getModDirectories()) add({folder, "1"});
    return entries;
}

String writeModList(const std::vector<ModListEntry>& entries) {
    std::string text;
    for (const ModListEntry& entry : entries)
        text += (text.empty() ? "" : "\n") + entry.folder.std() + "|" + (entry.isEnabled() ? "1" : "0");
    const GameRights rights;
    try {
        platform::files::write(FILE_NAME, text);
        return nullptr;
    } catch (const platform::files::Error& error) {
        return error.what();
    }
}
