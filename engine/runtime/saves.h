#pragma once

#include "runtime/value.h"

// The slots of the player's save folder. Saving is asked for very often: it marks a slot, and all marked ones
// are written once, at the end of the frame, before a crash report and at exit.
namespace saves {

// The file of a slot. `path` may have several levels; whatever a file name can't hold is taken out of the
// pieces, so a slot never leaves the save folder.
std::string fileOf(const String& name, const String& path);
String validName(const String& text);

// A fresh record of what was marked or written last; empty when there is no file. A file that can't be read
// is put aside.
Record load(const std::string& file);

// False when the last writing of the file failed.
bool mark(const std::string& file, const Record& data);
void forget(const std::string& file); // deletes it
void writeMarked();

// The format: JSON that keeps Int and Float apart, and records and maps.
std::string encode(const Record& data);
Record decode(const String& text);

} // namespace saves
