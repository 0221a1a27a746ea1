#pragma once

#include "runtime/value.h"

// The slots of the player's save folder. Saving is asked for very often: it marks a slot, and what has
// changed is written once, at the end of the frame, before a crash report and at exit.
//
// Whoever opens a slot that is open gets the same record, so nobody writes over what another one has put
// there. If another copy of the game has written the file meanwhile, both are merged down to single entries;
// of two numbers in a map the higher one stays, as maps hold scores.
namespace saves {

// The file of a slot. `path` may have several levels; whatever a file name can't hold is taken out of the
// pieces, so a slot never leaves the save folder. Those that scripts ask for lie in one folder of the game,
// except the ones that the game has opened itself.
std::string fileOf(const String& name, const String& path);
String validName(const String& text);
inline std::string folderOfScripts = "scripts"; // within the save folder

// Empty when there is no file. Of a damaged one what can be read is kept, the rest comes from the version
// before; the player is told.
Record open(const std::string& file);
// The record of the slot is what counts: another one that stands for it gives its fields to it.
Record join(const std::string& file, const Record& data);

// False when the last writing of the file failed.
bool mark(const std::string& file);
bool erase(const std::string& file); // false for scripts when the slot is the game's
void writeMarked();
void finish();   // writes, and waits until the disk has it
void closeAll(); // the same, and forgets the records

// Fields of a slot that nobody takes away by leaving them out. `rises`: nor its entries, nor lowers them,
// unless letFall() has allowed it for one.
void keep(const std::string& file, Name field, bool rises);
void letFall(const std::string& file, Name field, const String& entry);

// The format: JSON that keeps Int and Float apart, and records and maps. Each entry has a line.
std::string encode(const Record& data);
Record decode(const String& text);
// What can be read of a damaged text. Gives the names of the other entries, as far as they can be told.
Record salvage(const String& text, Array<String>& lost);

void merge(const Record& mine, const Record& before, const Record& others);

} // namespace saves
