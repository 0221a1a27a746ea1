#include "platform/files/folder.h"
#include "platform/files/letter_case.h"

#include <algorithm>
#include <cerrno>
#include <ctime>
#include <dirent.h>
#include <mutex>
#include <sys/stat.h>
#include <unordered_map>
#include <utf8proc.h>

namespace platform::files {

struct Folder::Stamp {
    dev_t device;
    ino_t number;
    // Unlike the time of modification nobody can set this one back, as unpackers do.
    timespec changed;

    explicit Stamp(const struct stat& status)
        : device(status.st_dev), number(status.st_ino), changed(status.st_ctim) {}
    bool operator==(const Stamp& other) const {
        return device == other.device && number == other.number && changed.tv_sec == other.changed.tv_sec &&
               changed.tv_nsec == other.changed.tv_nsec;
    }

    // Whether the next change is sure to give another stamp. Times on disk advance in steps: of some
    // milliseconds, or of two seconds on memory sticks, whose times are whole seconds.
    bool isSettled() const {
        timespec now;
        clock_gettime(CLOCK_REALTIME, &now);
        double age = double(now.tv_sec - changed.tv_sec) + (now.tv_nsec - changed.tv_nsec) * 1e-9;
        return age > (changed.tv_nsec ? 0.05 : 2.5);
    }
};

// Macs store an accent as a mark of its own behind the letter. It joins the small one: a capital I with a dot would
// become a plain i.
static std::string keyOf(std::string_view name) {
    const std::string small = ignoringCase(name);
    utf8proc_uint8_t* composed = nullptr;
    const auto length = utf8proc_map((const utf8proc_uint8_t*)small.data(), utf8proc_ssize_t(small.size()),
                                     &composed, utf8proc_option_t(UTF8PROC_STABLE | UTF8PROC_COMPOSE));
    const std::string key = length < 0 ? small : std::string((const char*)composed, length);
    std::free(composed);
    return key;
}

std::shared_ptr<const Folder> Folder::readNow(const std::string& path) {
    DIR* directory = opendir(path.c_str());
    if (!directory) return nullptr;
    std::vector<std::pair<std::string, std::string>> entries;
    while (dirent* entry = readdir(directory)) {
        std::string name = entry->d_name;
        if (name != "." && name != "..") entries.emplace_back(keyOf(name), name);
    }
    closedir(directory);
    std::sort(entries.begin(), entries.end());
    auto folder = std::make_shared<Folder>();
    for (auto& [key, name] : entries) {
        folder->sortedKeys.push_back(std::move(key));
        folder->sortedNames.push_back(std::move(name));
    }
    return folder;
}

std::shared_ptr<const Folder> Folder::at(const std::string& path) {
    struct Known {
        Stamp stamp;
        std::shared_ptr<const Folder> folder;
    };
    static std::mutex mutex;
    static std::unordered_map<std::string, Known> known;

    struct stat status;
    if (stat(path.c_str(), &status) != 0) return nullptr;
    if (!S_ISDIR(status.st_mode)) return errno = ENOTDIR, nullptr;
    Stamp stamp(status);
    {
        std::lock_guard lock(mutex);
        auto found = known.find(path);
        if (found != known.end() && found->second.stamp == stamp) return found->second.folder;
    }
    bool settled = stamp.isSettled();
    std::shared_ptr<const Folder> folder = readNow(path);
    if (folder && settled) {
        std::lock_guard lock(mutex);
        known.insert_or_assign(path, Known{stamp, folder});
    }
    return folder;
}

std::vector<std::string_view> Folder::matching(std::string_view name) const {
    auto [first, last] = std::equal_range(sortedKeys.begin(), sortedKeys.end(), keyOf(name));
    std::vector<std::string_view> matches;
    for (auto key = first; key != last; ++key) matches.push_back(sortedNames[key - sortedKeys.begin()]);
    auto exact = std::find(matches.begin(), matches.end(), name);
    if (exact != matches.end()) std::rotate(matches.begin(), exact, exact + 1);
    return matches;
}

} // namespace platform::files
