#include "platform/files/files.h"
#include "platform/files/find.h"

#include <cctype>
#include <filesystem>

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

bool isInside(std::string_view path, std::string_view folder) {
    namespace fs = std::filesystem;
    std::error_code error;
    fs::path root = fs::canonical(find(folder), error);
    if (error) return false;

    // The deepest part that exists tells where the rest would be made.
    fs::path place = placeFor(path);
    if (place.is_relative()) place = "." / place;
    fs::path real = fs::canonical(place, error);
    while (error) {
        // A link to nothing may lead anywhere once something is written through it, and so may "..".
        if (fs::is_symlink(fs::symlink_status(place, error)) || place.filename() == "..") return false;
        place = place.parent_path();
        real = fs::canonical(place, error);
    }
    auto [rootEnd, realEnd] = std::mismatch(root.begin(), root.end(), real.begin(), real.end());
    return rootEnd == root.end();
}

} // namespace platform::files
