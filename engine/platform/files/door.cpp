#include "platform/files/door.h"
#include "platform/files/files.h"
#include "platform/files/find.h"

#include <algorithm>
#include <climits>
#include <cstdlib>
#include <filesystem>
#include <optional>
#include <sys/stat.h>
#include <sys/statvfs.h>

namespace fs = std::filesystem;

namespace platform::files {

static constexpr struct {
    const char* path;
    int depthToWrite; // below it
} content[] = {{"mods", 1}, {"assets", 2}};

// "mods/../../x", by the text alone.
static bool leadsAbove(std::string_view path) {
    int depth = 0;
    for (size_t start = 0; start < path.size();) {
        size_t end = std::min(path.find('/', start), path.size());
        std::string_view piece = path.substr(start, end - start);
        if (piece == "..") --depth;
        else if (!piece.empty() && piece != ".") ++depth;
        if (depth < 0) return true;
        start = end + 1;
    }
    return false;
}

// As fs::canonical(), in a third of the time: scripts ask for files in every frame.
static std::optional<fs::path> followed(const fs::path& place) {
    char real[PATH_MAX];
    return realpath(place.c_str(), real) ? std::optional<fs::path>(real) : std::nullopt;
}

// The place with all links followed; its end need not exist. Nothing where that can't be told.
static std::optional<fs::path> withoutLinks(fs::path place) {
    if (place.is_relative()) place = "." / place;
    std::optional<fs::path> real;
    fs::path missing;
    while (!(real = followed(place))) {
        // A link to nothing may lead anywhere once something is written through it, and so may "..".
        std::error_code error;
        if (fs::is_symlink(fs::symlink_status(place, error)) || place.filename() == ".." ||
            !place.has_parent_path())
            return {};
        missing = place.filename() / missing;
        place = place.parent_path();
    }
    return missing.empty() ? *real : *real / missing;
}

// How many levels a place lies below a folder; -1 when it lies elsewhere.
static int depthBelow(const fs::path& place, const char* folder) {
    const std::optional<fs::path> root = followed(lookUp(folder));
    if (!root) return -1;
    auto [rootEnd, rest] = std::mismatch(root->begin(), root->end(), place.begin(), place.end());
    if (rootEnd != root->end()) return -1;
    return int(std::count_if(rest, place.end(), [](const fs::path& piece) { return !piece.empty(); }));
}

static bool isFileOrFolder(const std::string& place) {
    struct stat status;
    return stat(place.c_str(), &status) != 0 || S_ISREG(status.st_mode) || S_ISDIR(status.st_mode);
}

bool isOpen(std::string_view place, Use use) {
    if (place.find('\0') != place.npos) return false;
    if (!place.starts_with('/') && leadsAbove(place)) return false;
    if (!forScript) return true;

    const std::optional<fs::path> real = withoutLinks(place);
    if (!real || !isFileOrFolder(*real)) return false;
    for (auto [folder, depthToWrite] : content)
        if (depthBelow(*real, folder) >= (use == Use::Write ? depthToWrite : 0)) return true;
    return use == Use::Read && depthBelow(*real, "modsList.txt") == 0;
}

void needRoomToWrite(size_t bytes) {
    constexpr size_t MOST = 4ull << 30, LEAST_FREE = 200 << 20;
    static size_t written = 0;
    if (!forScript) return;
    struct statvfs disk;
    bool isFull = statvfs(".", &disk) == 0 && disk.f_bavail * disk.f_frsize < bytes + LEAST_FREE;
    if (isFull || written + bytes > MOST)
        throw Error("Scripts can't write any more: the disk would run full");
    written += bytes;
}

} // namespace platform::files
