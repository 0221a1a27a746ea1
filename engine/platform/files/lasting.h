#pragma once
#include <string>

// Files that must not get lost, as what a player has earned. The disk has the new version for certain before
// the old one goes, and that one stays beside it. This takes a while, so a thread of its own does it, in the
// order of the requests.
namespace platform::files::lasting {

void write(const std::string& path, std::string contents); // makes the folder too
void finish();                           // waits until all is written: before the process ends
bool hasFailed(const std::string& path); // since it was asked last

// The version before the present one. Whoever finds the present one damaged calls keepFormer() first, so that
// it isn't replaced by that.
std::string formerVersion(const std::string& path);
void keepFormer(const std::string& path);

// Whether another process has changed the file since it was written here, or since watch().
void watch(const std::string& path);
bool wasChangedByOthers(const std::string& path);

// Takes away what processes that ended in the middle of writing have left in a folder.
void cleanUp(const std::string& folder);

} // namespace platform::files::lasting
