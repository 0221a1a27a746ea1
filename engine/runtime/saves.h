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

// False when the last writing of the file failed. It is tried again with the next one, and at the end.
bool mark(const std::string& file);
bool erase(const std::string& file); // false for scripts when the slot is the game's
void writeMarked();
std::string takeNews(); // for the player: why nothing can be saved. Once.
void finish();          // writes, and waits until the disk has it
void closeAll();        // the same, and forgets the records

// A field of a slot that nobody takes away by leaving it out, or by putting there what is of another kind than
// `usual`. `rises`: its entries are numbers that nobody takes away or lowers.
void keep(const std::string& file, Name field, const Value& usual, bool rises);
void hide(const std::string& file); // from scripts: they get another slot of that name

// The format: JSON that keeps Int and Float apart, and records and maps. Each entry has a line. What would make
// the text too long is left out, or sets `isTooLong`.
std::string encode(const Record& data, size_t longest = 32 << 20, bool* isTooLong = nullptr);
Record decode(const String& text);
// What can be read of a damaged text. Gives the names of the other entries, as far as they can be told.
Record salvage(const String& text, Array<String>& lost);

void merge(const Record& mine, const Record& before, const Record& others);

} // namespace saves
