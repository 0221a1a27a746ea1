#pragma once
#include <string>
#include <string_view>

namespace platform::files {

// The text with all letters small, or all capitals: Latin with accents, Greek and Cyrillic, which is what names
// of files hold. Everything else stays as it is, bytes that are no UTF-8 too.
std::string ignoringCase(std::string_view text);
std::string inCapitals(std::string_view text);

} // namespace platform::files
