#pragma once

#include "prelude.h"

#include <vector>

// "modsList.txt": the mods in the order in which they are loaded, one "folder|1" or "folder|0" a line.
struct ModListEntry {
    String folder;
    String flag; // null on a line without one
    bool isEnabled() const { return flag == "1"; }
    bool isDisabled() const { return flag == "0"; }
};

std::vector<ModListEntry> readModList(); // every line; empty without the file
// What the mods menu and the credits show: each mod once, and behind them the folders that are new, enabled.
std::vector<ModListEntry> readModListWithNewFolders();
String writeModList(const std::vector<ModListEntry>& entries); // null, or why it isn't saved
