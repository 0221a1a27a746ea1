#pragma once
#include <string>
#include <string_view>

namespace platform::files {

std::string join(const std::string& folder, std::string_view name);

// As find(), whoever asks.
std::string lookUp(std::string_view path);

// Where something that is written under this path goes: what is found there, in any letter case, else the
// name as given inside the folder that is found.
std::string placeFor(std::string_view path);

} // namespace platform::files
