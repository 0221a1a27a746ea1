#pragma once
#include <optional>
#include <string>
#include <string_view>

// Where a place on the disk lies in the game's content. All paths are absolute and without links.
namespace platform::files {

// The place with all links followed; its end need not exist. Nothing where that can't be told.
std::optional<std::string> withoutLinks(std::string_view place);

// What is left of the path below a folder; "" for the folder itself.
std::optional<std::string> below(const std::string& folder, const std::string& place);

std::optional<std::string> belowAssets(const std::string& place);
std::optional<std::string> belowMods(const std::string& place); // also in a mod that stands there as a link

} // namespace platform::files
