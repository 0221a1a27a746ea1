#pragma once
#include <string_view>

namespace platform {

// Font files that are part of the program, so that a text always shows.
std::string_view smallFont(); // drawn for size 8
std::string_view plainFont(); // Latin, Greek, Cyrillic

} // namespace platform
