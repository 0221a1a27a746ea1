#include "platform/files/find.h"
#include "platform/files/door.h"
#include "platform/files/files.h"
#include "platform/files/folder.h"

#include <algorithm>
#include <sys/stat.h>

namespace platform::files {

static bool isOnDisk(const std::string& path) {
    struct stat status;
    return stat(path.c_str(), &status) == 0;
}

static std::string withSlashes(std::string_view path) {
    std::string text(path);
    std::replace(text.begin(), text.end(), '\\', '/');
    return text;
}

std::string join(const std::string& folder, std::string_view name) {
    std::string path = folder;
    if (!path.empty() && path.back() != '/') path += '/';
    return path += name;
}

// Finds `rest` below the folder, in any letter case. A name that leads nowhere is given up for the next one
// that matches, so that "Images/" and "images/" beside each other serve as one folder.
static std::string search(const std::string& folder, std::string_view rest) {
    while (!rest.empty() && rest.front() == '/') rest.remove_prefix(1);
    if (rest.empty()) return isOnDisk(folder) ? folder : "";
    std::string_view name = rest.substr(0, rest.find('/'));
    rest.remove_prefix(name.size());

    if (name == "." || name == "..") return search(join(folder, name), rest);
    std::shared_ptr<const Folder> listing = Folder::at(folder.empty() ? "." : folder);
    // A folder that may be entered but not listed.
    if (!listing) return search(join(folder, name), rest);
    for (std::string_view match : listing->matching(name))
        if (std::string found = search(join(folder, match), rest); !found.empty()) return found;
    return "";
}

std::string find(std::string_view path) {
    std::string found = lookUp(path);
    return found.empty() || isOpen(found, Use::Read) ? found : "";
}

std::string lookUp(std::string_view path) {
    std::string exact(path);
    if (isOnDisk(exact)) return exact;
    std::string text = withSlashes(path);
    if (text.empty()) return "";
    return text.front() == '/' ? search("/", text) : search("", text);
}

std::string placeFor(std::string_view path) {
    if (std::string found = lookUp(path); !found.empty()) return found;
    std::string text = withSlashes(path);
    while (text.size() > 1 && text.back() == '/') text.pop_back();
    size_t slash = text.rfind('/');
    if (slash == std::string::npos) return text;
    std::string folder = slash == 0 ? "/" : placeFor(text.substr(0, slash));
    return join(folder, text.substr(slash + 1));
}

} // namespace platform::files
