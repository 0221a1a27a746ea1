#pragma once
#include "platform/files/door.h"

#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

// The only code that touches the disk by path. Relative paths count from the working directory.
//
// Mods come from machines that don't tell "Icon.png" from "icon.png". So every function here looks for the
// exact path first and then, folder by folder, for any letter case, with "\" taken as "/". Of several names
// that match, the first in sorted order counts. Nothing changes the path text that the caller holds.
//
// Whether a running script may go there is asked here too, see door.h. What is out of its reach isn't there
// for it, or throws.
//
// All functions may be called from any thread.
namespace platform::files {

// What the system says about an operation that failed, with the path: "mods/a.json: Permission denied".
struct Error : std::runtime_error {
    using std::runtime_error::runtime_error;
};

bool exists(std::string_view path); // a file or a folder
bool isDirectory(std::string_view path);

// The path under which the disk has this file or folder; "" when there is none. `fullPath` gives the same
// from the root on, and throws when there is none.
std::string find(std::string_view path);
std::string fullPath(std::string_view path);
// For libraries that open files themselves, now or on a thread of their own: the same path, or the one under
// which a new file would come to lie. Throws where it can't be used so.
std::string passage(std::string_view path, Use use = Use::Read);
// An open file for them, which they close. Never a pipe or a device: those would hold the game for ever.
int openToRead(std::string_view path);

// Names only, sorted ignoring case. Throws when the path is no folder.
std::vector<std::string> list(std::string_view folder);

size_t size(std::string_view file); // 0 when there is none

// The whole file, bytes unchanged.
std::string read(std::string_view path);

// Creates or replaces the file in one step: whoever reads meanwhile, and a machine that stops, sees the old
// file or the new one. Makes no folders.
// Without Sync a power cut soon afterwards may leave an empty file; with it this takes long, see lasting.h.
enum class Sync { No, Yes };
void write(std::string_view path, std::string_view contents, Sync sync = Sync::No);

void remove(std::string_view file);
void rename(std::string_view from, std::string_view to); // replaces a file that stands there
void createFolder(std::string_view path);                // with its parents; one that exists is left as it is
void removeFolder(std::string_view path);                // an empty one

// False for names from charts and mods that would leave the folder they are joined to: absolute paths, drive
// letters, ".." segments. Looks at the text alone.
bool isContained(std::string_view name);

// The folder that holds the running program.
std::string programFolder();

} // namespace platform::files
