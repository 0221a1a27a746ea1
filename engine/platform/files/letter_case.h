#pragma once
#include <string>
#include <string_view>

namespace platform::files {

// The text with all letters small, or all capitals. Bytes that are no UTF-8 stay as they are.
std::string ignoringCase(std::string_view text);
std::string inCapitals(std::string_view text);

} // namespace platform::files
