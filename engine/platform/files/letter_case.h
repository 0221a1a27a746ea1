#pragma once
#include <string>
#include <string_view>

namespace platform::files {

// The text with all letters small: Latin with accents, Greek and Cyrillic, which is what names of files hold.
// Bytes that are no UTF-8 stay as they are.
std::string ignoringCase(std::string_view name);

} // namespace platform::files
