/*
 * Tells by the text alone whether a name stays below the folder it is joined to; a piece ".." is
 * refused anywhere, so even "a/../b" fails.
 */
#include "platform/files/files.h"

#include <algorithm>
#include <cctype>

namespace platform::files {

bool isContained(std::string_view name) {
    bool drive = name.size() > 1 && name[1] == ':' && std::isalpha((unsigned char)name[0]);
    if (drive || name.starts_with('/') || name.starts_with('\\')) return false;
    for (size_t start = 0; start <= name.size();) {
        size_t end = std::min(name.find_first_of("/\\", start), name.size());
        if (name.substr(start, end - start) == "..") return false;
        start = end + 1;
    }
    return true;
}

} // namespace platform::files
