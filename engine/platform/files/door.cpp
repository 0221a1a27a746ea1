/*
 * Decides what the script that a thread works for may read or change, and keeps account of what
 * scripts add and how much they write. Null in scriptHome lets the game pass after two checks of
 * the text; otherwise isOpen() follows all links and judges the real place, handing writes to
 * isOpenToWrite(). A writer asks isOpen() first and then calls beginWriting() while a new file
 * doesn't exist yet, because its absence is what marks it as added. needRoomToWrite() comes before
 * the bytes, giveRoom() after something was replaced or deleted.
 */
#include "platform/files/door.h"
#include "platform/files/added_by_scripts.h"
#include "platform/files/content.h"
#include "platform/files/files.h"
#include "platform/files/find.h"
#include "platform/files/folder.h"
#include "platform/files/letter_case.h"

#include <algorithm>
#include <fnmatch.h>
#include <mutex>
#include <set>
#include <sys/stat.h>
#include <sys/statvfs.h>

namespace platform::files {

// "mods/../../x", by the text alone.
static bool leadsAbove(std::string_view path) {
    int depth = 0;
    for (size_t start = 0; start < path.size();) {
        const size_t end = std::min(path.find('/', start), path.size());
        const std::string_view piece = path.substr(start, end - start);
        if (piece == "..") --depth;
        else if (!piece.empty() && piece != ".") ++depth;
        // Checked after each piece: "a/../../b" goes 1, 0, -1 and fails, though the last piece
        // would bring it back to 0.
        if (depth < 0) return true;
        start = end + 1;
    }
    return false;
}

// ---- what belongs to a script ----

static bool isShared(const std::string& folder) {
    return std::ranges::find(contentNames.sharedFolders, folder) != contentNames.sharedFolders.end();
}

const std::string* homeOf(std::string_view script) {
    static std::mutex mutex;
    static std::set<std::string> homes;
    std::string home;
    const std::optional<std::string> place = withoutLinks(lookUp(script));
    const std::optional<std::string> path = place ? belowMods(*place) : std::nullopt;
    if (path && !added_by_scripts::contains(*path)) {
        size_t end = path->find('/');
        // In a shared folder only "data" has homes, one level deeper: for "data/song/script.lua"
        // end moves from 4 to 9. With npos, as for a file directly in `mods`, there is no home.
        if (const std::string folder = path->substr(0, end); isShared(folder))
            end = folder == "data" && end != path->npos ? path->find('/', end + 1) : path->npos;
        // Cuts the same tail off the real place, here the 11 characters of "/script.lua". This
        // also works for a linked mod, whose real folder may have another name.
        if (end != path->npos) home = place->substr(0, place->size() - (path->size() - end));
    }
    const std::lock_guard lock(mutex);
    // Elements of a std::set don't move and none is erased here, so the pointer stays valid, and
    // equal homes share one.
    return &*homes.insert(home).first;
}

static bool isBelowHome(const std::string& place) {
    // The test for "" is needed: below("", "/x") gives "x", which would make the whole disk a
    // home. The home folder itself gives "" and doesn't count as below.
    return !scriptHome->empty() && !below(*scriptHome, place).value_or("").empty();
}

bool isAtHome(std::string_view place) {
    if (!scriptHome) return true;
    const std::optional<std::string> real = withoutLinks(place);
    return real && isBelowHome(*real);
}

// ---- elsewhere in `mods` ----

static bool runs(const std::string& file) {
    const std::string ending = ignoringCase(file.substr(file.rfind('.') + 1));
    return std::ranges::find(contentNames.scriptEndings, ending) != contentNames.scriptEndings.end();
}

static bool isOfKind(const std::string& place, mode_t kind) {
    struct stat status;
    return stat(place.c_str(), &status) == 0 && (status.st_mode & S_IFMT) == kind;
}

// Whether the game would find it before a file of its own, in `assets` or in one of the libraries there, or with one.
static bool changesFileOfGame(const std::string& path) {
    const std::string file = ignoringCase(path);
    const size_t slash = file.find('/');
    const bool isInMod = slash != file.npos && !isShared(file.substr(0, slash));
    // The name of the mod is dropped: "cool/images/a.png" is compared as "images/a.png", while a
    // path in a shared folder stays whole.
    const std::string key = isInMod ? file.substr(slash + 1) : file;
    for (const std::string& companion : contentNames.companions)
        if (fnmatch(companion.c_str(), key.c_str(), 0) == 0) return true;
    if (isOfKind(lookUp("assets/" + key), S_IFREG)) return true;
    const std::shared_ptr<const Folder> libraries = Folder::at(lookUp("assets"));
    return libraries && std::ranges::any_of(libraries->names(), [&](const std::string& library) {
               return isOfKind(lookUp("assets/" + library + "/" + key), S_IFREG);
           });
}

static bool mayAdd(const std::string& file) {
    // The list of added files has one line for each change, and a line break in a name would split
    // it. The cast keeps bytes above 127 from counting as negative.
    const bool isPlain = std::ranges::none_of(file, [](char c) { return (unsigned char)c < ' '; });
    return isPlain && file != added_by_scripts::LIST && !runs(file) && !changesFileOfGame(file);
}

// ---- the door ----

static bool isOnDisk(const std::string& place) {
    struct stat status;
    return stat(place.c_str(), &status) == 0;
}

static bool isOpenToWrite(const std::string& place) {
    if (isBelowHome(place)) return true;
    // "" is `mods` itself, which scripts can't write to as a whole.
    const std::optional<std::string> file = belowMods(place);
    if (!file || file->empty()) return false;
    if (isOfKind(place, S_IFDIR)) return true; // as long as it is empty: see files::rename()
    return isOnDisk(place) ? added_by_scripts::contains(*file) : mayAdd(*file);
}

bool isOpen(std::string_view place, Use use) {
    // System calls would stop at the zero and open another place than the one judged here.
    if (place.find('\0') != place.npos) return false;
    if (!place.starts_with('/') && leadsAbove(place)) return false;
    if (!scriptHome) return true;

    const std::optional<std::string> real = withoutLinks(place);
    // What doesn't exist yet passes, since a write may be about to create it.
    if (!real || (isOnDisk(*real) && !isOfKind(*real, S_IFREG) && !isOfKind(*real, S_IFDIR))) return false;
    if (use == Use::Write) return isOpenToWrite(*real);
    // If there is no such list, the right side is empty and equals no real place.
    return belowAssets(*real) || belowMods(*real) || real == withoutLinks(lookUp("modsList.txt"));
}

void beginWriting(std::string_view place) {
    const std::optional<std::string> real = withoutLinks(place);
    const std::optional<std::string> file = real ? belowMods(*real) : std::nullopt;
    if (!file) return;
    // From now on scripts can't change this file, unless it lies in their own mod.
    if (!scriptHome) return added_by_scripts::remove(*file);
    if (isOnDisk(*real)) return;
    needRoomToWrite(LEAST_OF_FILE);
    if (!isBelowHome(*real)) added_by_scripts::add(*file);
}

// ---- room ----

static size_t written = 0; // by scripts

void needRoomToWrite(size_t bytes, const std::string& folder) {
    constexpr size_t MOST = 4ull << 30, LEAST_FREE = 200 << 20;
    if (!scriptHome) return;
    struct statvfs disk;
    // f_bavail leaves out the blocks reserved for the system. If the disk can't be asked, only the
    // total of 4 GiB limits the script.
    const bool isFull =
        statvfs(folder.c_str(), &disk) == 0 && disk.f_bavail * disk.f_frsize < bytes + LEAST_FREE;
    if (isFull || written + bytes > MOST)
        throw Error("Scripts can't write any more: the disk would run full");
    written += bytes;
}

void giveRoom(size_t bytes) {
    // Scripts may delete more than was counted since the start, so the sum stops at 0 instead of
    // wrapping around.
    if (scriptHome) written -= std::min(written, bytes);
}

} // namespace platform::files
