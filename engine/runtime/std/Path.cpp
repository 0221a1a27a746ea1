/*
 * Cuts and joins paths as plain text. nameStart() and extensionPoint() find the two places where a
 * path can be cut, and the methods for folders, names and extensions slice there. join() puts the
 * pieces into one text and leaves the tidying to normalize(), which also turns "\" into "/".
 */
#include "runtime/std/Path.h"

#include "platform/files/files.h"

#include <vector>

namespace haxe::io {

static constexpr const char* SEPARATORS = "/\\";

// Where the file name begins.
static size_t nameStart(std::string_view path) {
    size_t slash = path.find_last_of(SEPARATORS);
    return slash == path.npos ? 0 : slash + 1;
}

static size_t extensionPoint(std::string_view path) {
    // A point before the file name belongs to a folder, so "a.b/c" has no extension. In ".cfg" the
    // point at 0 counts, and the whole name is the extension.
    size_t point = path.rfind('.');
    return point == path.npos || point < nameStart(path) ? path.npos : point;
}

String Path::join(const Array<String>& pieces) {
    std::string path;
    for (const String& piece : pieces) {
        if (piece.isEmpty()) continue;
        if (!path.empty() && path.back() != '/') path += '/';
        path += piece.view();
    }
    return normalize(path);
}

String Path::normalize(const String& path) {
    std::string slashes = path.replace("\\", "/").std();
    bool isFromRoot = slashes.starts_with('/');
    std::vector<std::string_view> kept;
    for (std::string_view rest = slashes; !rest.empty();) {
        std::string_view segment = rest.substr(0, rest.find('/'));
        // The last segment has no slash after it; min() keeps the cut inside the text.
        rest.remove_prefix(std::min(segment.size() + 1, rest.size()));
        if (segment.empty() || segment == ".") continue;
        // A ".." takes back the segment before it, unless that is a ".." as well. With nothing to
        // take back it is kept, or dropped at the root: "a/b/../c" gives "a/c", "../a" stays and
        // "/../a" gives "/a".
        if (segment == ".." && !kept.empty() && kept.back() != "..") kept.pop_back();
        else if (segment != ".." || !isFromRoot) kept.push_back(segment);
    }
    std::string result = isFromRoot ? "/" : "";
    for (size_t i = 0; i < kept.size(); ++i) {
        if (i) result += '/';
        result += kept[i];
    }
    return result;
}

String Path::directory(const String& path) {
    size_t start = nameStart(path.view());
    // In "a/b/c.txt" the name starts at 4, so the first 3 characters are the folder, "a/b".
    return start == 0 ? "" : start == 1 ? "/" : path.view().substr(0, start - 1);
}

String Path::withoutDirectory(const String& path) { return path.view().substr(nameStart(path.view())); }

String Path::extension(const String& path) {
    size_t point = extensionPoint(path.view());
    return point == std::string_view::npos ? "" : path.view().substr(point + 1);
}

String Path::withoutExtension(const String& path) {
    return path.view().substr(0, extensionPoint(path.view()));
}

String Path::addTrailingSlash(const String& path) {
    std::string_view text = path.view();
    return text.ends_with('/') || text.ends_with('\\') ? path : String(path.std() + "/");
}

String Path::removeTrailingSlashes(const String& path) {
    // For slashes alone the search gives npos, and npos + 1 is 0, so "/" becomes empty.
    size_t last = path.view().find_last_not_of(SEPARATORS);
    return path.view().substr(0, last + 1);
}

bool Path::isAbsolute(const String& path) {
    std::string_view text = path.view();
    return text.starts_with('/') || text.starts_with("\\\\") || (text.size() > 1 && text[1] == ':');
}

bool Path::isContained(const String& name) { return platform::files::isContained(name.view()); }

} // namespace haxe::io
