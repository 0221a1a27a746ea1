/*
 * Reads and writes the list of mod folders, one "folder|flag" line each, keeping their order. The
 * fuller reading adds folders found on disk that the list lacks, and writing turns entries back
 * into lines, returning null on success or the error's text.
 */
#include "settings/ModList.h"

#include "platform/files/files.h"
#include "runtime/script_rights.h"
#include "settings/Paths.h"
#include "settings/content_files.h"

#include <algorithm>

static const char* const FILE_NAME = "modsList.txt";

std::vector<ModListEntry> readModList() {
    std::vector<ModListEntry> entries;
    if (!platform::files::exists(FILE_NAME)) return entries;
    for (const String& line : readText(FILE_NAME).split("\n")) {
        const Array<String> fields = line.split("|");
        // The untrimmed name is tried first, since a folder's name may really begin or end with a
        // blank.
        const bool isWhole = platform::files::exists(Paths::mods(fields[0]).view()); // with blanks around it
        const String folder = isWhole ? fields[0] : fields[0].trim();
        if (folder.isEmpty() || folder == "__MACOSX") continue; // lists may still name it, see readFolder()
        if (platform::files::isContained(folder.view())) entries.push_back({folder, fields[1].trim()});
        else trace(""_s + FILE_NAME + " names no folder below mods/: " + line);
    }
    return entries;
}

std::vector<ModListEntry> readModListWithNewFolders() {
    std::vector<ModListEntry> entries;
    // The first entry of a folder wins; repeated and ignored ones are dropped.
    auto add = [&](const ModListEntry& entry) {
        auto isSame = [&](const ModListEntry& other) { return other.folder == entry.folder; };
        if (Paths::ignoreModFolders.contains(entry.folder) ||
            std::any_of(entries.begin(), entries.end(), isSame))
            return;
        entries.push_back(entry);
    };
    // The list goes before the folders on disk, so a mod switched off there is not switched on
    // again as new.
    for (const ModListEntry& entry : readModList()) add({entry.folder, entry.isEnabled() ? "1" : "0"});
    for (const String& folder : Paths::getModDirectories()) add({folder, "1"});
    return entries;
}

String writeModList(const std::vector<ModListEntry>& entries) {
    std::string text;
    // The line break goes before each entry but the first: A on and B off give "A|1", a break,
    // then "B|0", with none at the end.
    for (const ModListEntry& entry : entries)
        text += (text.empty() ? "" : "\n") + entry.folder.std() + "|" + (entry.isEnabled() ? "1" : "0");
    // Stands outside the try block so that it lasts through the write.
    const GameRights rights;
    try {
        platform::files::write(FILE_NAME, text);
        return nullptr;
    } catch (const platform::files::Error& error) {
        return error.what();
    }
}
