#pragma once
#include <string>

// The files in `mods` that scripts have added outside of their own mod, by their paths in there. A list beside them
// keeps this over all starts, wherever the game is moved to.
namespace platform::files::added_by_scripts {

inline constexpr char LIST[] = ".added-by-scripts"; // in `mods`

bool contains(const std::string& file);
void add(const std::string& file);
void remove(const std::string& file); // it is the player's now

} // namespace platform::files::added_by_scripts
