/*
 * Carries out the work on files and asks the door before it opens or changes one. existing() finds
 * what must be there, passage() also gives a place for something new; both go through need(),
 * which throws or, for writing, notes the change with beginWriting(). Only then do the system
 * calls follow, on the place that was judged and not on the path as it was given. Failures leave
 * as Error with the caller's path, and room is given back only after a change has succeeded.
 */
#include "platform/files/files.h"
#include "platform/files/added_by_scripts.h"
#include "platform/files/find.h"
#include "platform/files/folder.h"

#include <atomic>
#include <cerrno>
#include <cstdio>
#include <fcntl.h>
#include <filesystem>
#include <sys/stat.h>
#include <system_error>
#include <unistd.h>
#include <utility>

namespace platform::files {

// The default is evaluated at the call, so nothing that may change errno can come between the
// failed call and this one. It is also read before any destructor closes a file.
[[noreturn]] static void fail(std::string_view path, int reason = errno) {
    throw Error(std::string(path) + ": " + std::generic_category().message(reason));
}

[[noreturn]] static void refuse(std::string_view path, Use use) {
    const char* reason = use == Use::Write ? " is not a place where scripts can write"
                                           : " is outside of the game's content, where scripts can't go";
    throw Error(std::string(path) + reason);
}

static void need(std::string_view path, const std::string& place, Use use) {
    if (!isOpen(place, use)) refuse(path, use);
    if (use == Use::Write) beginWriting(place);
}

static std::string existing(std::string_view path, Use use = Use::Read) {
    std::string found = lookUp(path);
    if (found.empty()) fail(path, ENOENT);
    need(path, found, use);
    return found;
}

std::string passage(std::string_view path, Use use) {
    std::string place = placeFor(path);
    need(path, place, use);
    return place;
}

bool exists(std::string_view path) { return !find(path).empty(); }

bool isDirectory(std::string_view path) {
    struct stat status;
    std::string found = find(path);
    return !found.empty() && stat(found.c_str(), &status) == 0 && S_ISDIR(status.st_mode);
}

size_t size(std::string_view file) {
    struct stat status;
    std::string found = find(file);
    return !found.empty() && stat(found.c_str(), &status) == 0 ? size_t(status.st_size) : 0;
}

std::string fullPath(std::string_view path) {
    std::error_code error;
    std::filesystem::path full = std::filesystem::canonical(existing(path), error);
    if (error) fail(path, error.value());
    return full;
}

std::vector<std::string> list(std::string_view folder) {
    std::shared_ptr<const Folder> found = Folder::at(existing(folder));
    if (!found) fail(folder);
    std::vector<std::string> names = found->names();
    std::erase(names, added_by_scripts::LIST); // the door's own
    return names;
}

// An open file that closes itself.
struct OpenFile {
    int number;
    explicit OpenFile(int number) : number(number) {}
    OpenFile(const OpenFile&) = delete;
    ~OpenFile() {
        if (number >= 0) ::close(number);
    }
    // Some disks tell only now that they are full.
    bool close() { return ::close(std::exchange(number, -1)) == 0; }
};

int openToRead(std::string_view path) {
    // O_NONBLOCK lets the open return even for a pipe, which the check for a regular file then
    // turns away.
    OpenFile file(open(existing(path).c_str(), O_RDONLY | O_CLOEXEC | O_NONBLOCK)); // a pipe would wait here
    struct stat status;
    if (file.number < 0 || fstat(file.number, &status) != 0) fail(path);
    if (S_ISDIR(status.st_mode)) fail(path, EISDIR);
    if (!S_ISREG(status.st_mode)) fail(path, EINVAL);
    // The caller owns the number now; on the failures above, the destructor closes it.
    return std::exchange(file.number, -1);
}

std::string read(std::string_view path) {
    OpenFile file(openToRead(path));
    struct stat status;
    if (fstat(file.number, &status) != 0) fail(path);

    // Read and not mapped: a mapped file that somebody shortens meanwhile ends the process.
    std::string contents(status.st_size + 1, '\0');
    size_t size = 0;
    // The spare byte saves growing the buffer: with 10 bytes in the file and room for 11, the
    // second read has one byte left and gets 0, the end.
    while (ssize_t count = ::read(file.number, contents.data() + size, contents.size() - size)) {
        if (count < 0 && errno != EINTR) fail(path);
        if (count > 0) size += count;
        // A full buffer must grow first, because a read of zero bytes also returns 0 and would
        // pass for the end.
        if (size == contents.size()) contents.resize(size * 2);
    }
    contents.resize(size);
    return contents;
}

static bool writeAll(int file, std::string_view contents) {
    // The system may take only a part at a time; the rest is offered again.
    while (!contents.empty()) {
        ssize_t count = ::write(file, contents.data(), contents.size());
        if (count < 0 && errno != EINTR) return false;
        if (count > 0) contents.remove_prefix(count);
    }
    return true;
}

// Writes a new file beside the target and renames it over the target, so readers find the old
// contents or the new ones, not a half. If anything fails before that, the old file is untouched.
void write(std::string_view path, std::string_view contents, Sync sync) {
    static std::atomic<int> counter{0};
    std::string target = passage(path, Use::Write);
    // Counts the whole contents first; the old size comes back after the rename. Replacing 3000
    // bytes by 5000 thus adds 2000.
    needRoomToWrite(contents.size());
    struct stat old;
    bool replaces = stat(target.c_str(), &old) == 0;
    if (replaces) {
        if (!S_ISREG(old.st_mode)) fail(path, S_ISDIR(old.st_mode) ? EISDIR : EINVAL);
        // A rename needs rights to the folder only and would replace a write-protected file.
        if (access(target.c_str(), W_OK) != 0) fail(path);
        target = std::filesystem::canonical(target); // the file behind a link, not the link
    }

    // The process number keeps other copies of the game apart, the counter the threads of this
    // one.
    std::string name = ".new-" + std::to_string(getpid()) + "-" + std::to_string(counter++);
    // In the same folder, as rename() can't move a file to another file system.
    std::string temporary = target.substr(0, target.rfind('/') + 1) + name;
    OpenFile file(open(temporary.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, 0666));
    if (file.number < 0) fail(path);
    bool written = writeAll(file.number, contents);
    // The new file starts with 0666 less the umask, so it takes over the permissions of the old
    // one.
    if (written && replaces) fchmod(file.number, old.st_mode & 07777);
    // Before the rename, or a power cut could leave the name on contents that never reached the
    // disk.
    if (written && sync == Sync::Yes) written = fsync(file.number) == 0;
    if (written && file.close() && ::rename(temporary.c_str(), target.c_str()) == 0)
        return replaces ? giveRoom(old.st_size) : void();
    // unlink() may overwrite errno.
    int reason = errno;
    unlink(temporary.c_str());
    fail(path, reason);
}

void remove(std::string_view file) {
    const std::string place = existing(file, Use::Write);
    // The size has to be asked while the file is still there.
    const std::size_t bytes = size(place);
    if (unlink(place.c_str()) != 0) fail(file);
    // Besides its bytes, a new file was charged LEAST_OF_FILE in beginWriting().
    giveRoom(bytes + LEAST_OF_FILE);
}

void rename(std::string_view from, std::string_view to) {
    const std::string source = existing(from, Use::Write);
    // Both ends count as written: the source vanishes and the target appears or is replaced.
    std::string target = passage(to, Use::Write);
    // What lies in a folder may be anybody's.
    if (isDirectory(source) && !(isAtHome(source) && isAtHome(target))) refuse(from, Use::Write);
    // "icon.png" to "Icon.png": the second try finds the file itself.
    const bool isItself = source == target;
    // Only the last piece is taken as the caller spelled it; the folder stays as it was found.
    if (isItself)
        target = target.substr(0, target.rfind('/') + 1) + std::string(to.substr(to.find_last_of("/\\") + 1));
    // Asked before the rename, after which the target has the size of the source. A file that only
    // changes its own name replaces nothing.
    const std::size_t replaced = isItself ? 0 : size(target);
    if (::rename(source.c_str(), target.c_str()) != 0) fail(from);
    giveRoom(replaced);
}

void createFolder(std::string_view path) {
    if (isDirectory(path)) return;
    const std::string place = placeFor(path);
    // Not through need(): its beginWriting() would note the folder as a file added by scripts.
    if (!isOpen(place, Use::Write)) refuse(path, Use::Write);
    needRoomToWrite(LEAST_OF_FILE);
    std::error_code error;
    std::filesystem::create_directories(place, error);
    if (error) fail(path, error.value());
}

void removeFolder(std::string_view path) {
    // rmdir() fails on a folder that isn't empty, which isOpenToWrite() counts on when it lets
    // folders pass.
    if (rmdir(existing(path, Use::Write).c_str()) != 0) fail(path);
    giveRoom(LEAST_OF_FILE);
}

// The link leads to the running program, whatever the current folder is.
std::string programFolder() { return std::filesystem::canonical("/proc/self/exe").parent_path(); }

} // namespace platform::files
