#pragma once
#include <map>
#include <string>

// Files that must not get lost, as what a player has earned. The disk has the new version for certain before
// the old one goes, and that one stays beside it. This takes a while, so a thread of its own does it, in the
// order of the requests.
//
// Several copies of the game may write the same file. Each builds on the text that it has read or written
// last; what has another one on the disk by the time of writing is left alone.
namespace platform::files::lasting {

std::string read(const std::string& path);  // "" without a file
std::string known(const std::string& path); // the text that the next one builds on
bool wasChangedByOthers(const std::string& path);

void write(const std::string& path, std::string contents); // makes the folder too
void finish(); // waits until all is written: before the process ends
bool isBusy();

// The files that were not written, since it was asked last, with the reason; "" where others were quicker, and
// the file has to be read again.
std::map<std::string, std::string> setbacks();

// The version before the present one. Whoever finds the present one damaged calls keepFormer() first, so that
// it isn't replaced by that.
std::string formerVersion(const std::string& path);
void keepFormer(const std::string& path);

// Takes away what processes that ended in the middle of writing have left in a folder.
void cleanUp(const std::string& folder);

} // namespace platform::files::lasting
