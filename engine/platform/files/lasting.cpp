#include "platform/files/lasting.h"
#include "platform/files/files.h"
#include "platform/log.h"

#include <algorithm>
#include <cerrno>
#include <condition_variable>
#include <csignal>
#include <cstdio>
#include <deque>
#include <fcntl.h>
#include <filesystem>
#include <map>
#include <mutex>
#include <optional>
#include <sys/file.h>
#include <sys/stat.h>
#include <thread>
#include <tuple>
#include <unistd.h>
#include <utility>

namespace platform::files::lasting {

namespace fs = std::filesystem;

using Stamp = std::tuple<ino_t, off_t, time_t, long>; // all 0 without a file

static Stamp stampOf(const std::string& path) {
    struct stat status;
    if (stat(path.c_str(), &status) != 0) return {};
    return {status.st_ino, status.st_size, status.st_mtim.tv_sec, status.st_mtim.tv_nsec};
}

// "slot.last" beside it. A second name for the same file, so that there is one under the first name all the
// time.
static void keepOld(const std::string& path) {
    const std::string link = path.substr(0, path.rfind('/')) + "/.new-" + std::to_string(getpid()) + "-last";
    std::error_code error;
    if (linkat(AT_FDCWD, path.c_str(), AT_FDCWD, link.c_str(), AT_SYMLINK_FOLLOW) == 0 ||
        fs::copy_file(path, link, error)) // where the disk has no links, or the path is one to another disk
        ::rename(link.c_str(), formerVersion(path).c_str());
    unlink(link.c_str()); // it stays where both are the same file already
}

namespace {

// Held from the last look at a file until it is replaced, so that no other copy of the game does so meanwhile.
// Where the disk has no locks, or somebody keeps one for ever, it goes without.
class FolderLock {
  public:
    explicit FolderLock(const std::string& folder)
        : number(open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC)) {
        constexpr int TRIES = 100;
        for (int i = 0; i < TRIES && flock(number, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK; ++i)
            std::this_thread::sleep_for(std::chrono::milliseconds(20));
    }
    ~FolderLock() {
        if (number >= 0) ::close(number);
    }
    FolderLock(const FolderLock&) = delete;

  private:
    int number;
};

struct File {
    std::string text; // as it was read or written last
    Stamp stamp;
    int readings = 0;
    bool keepsFormer = false;
};

struct Job {
    std::string path, contents;
    int readings; // that it builds on
};

class Writer {
  public:
    void add(const std::string& path, std::string contents) {
        const std::lock_guard lock(mutex);
        const File& file = files[path];
        const auto waits = std::ranges::find(waiting, path, &Job::path);
        if (waits != waiting.end()) {
            *waits = {path, std::move(contents), file.readings};
        } else if (contents != (isWriting && present.path == path ? present.contents : file.text)) {
            waiting.push_back({path, std::move(contents), file.readings});
            changed.notify_all();
        }
    }
    void finish() {
        std::unique_lock lock(mutex);
        constexpr std::chrono::seconds PATIENCE(20); // with a disk that doesn't answer
        changed.wait_for(lock, PATIENCE, [this] { return !isBusy(); });
    }

    std::mutex mutex;
    std::map<std::string, File> files;
    std::map<std::string, std::string> setbacks;
    bool isBusy() const { return isWriting || !waiting.empty(); }
    bool isPending(const std::string& path) const {
        return (isWriting && present.path == path) ||
               std::ranges::find(waiting, path, &Job::path) != waiting.end();
    }

  private:
    void work(const std::stop_token& end) { // until it has to end and all is written
        std::unique_lock lock(mutex);
        while (changed.wait(lock, end, [this] { return !waiting.empty(); })) {
            present = std::move(waiting.front());
            waiting.pop_front();
            isWriting = true;
            lock.unlock();
            const std::optional<std::string> setback = carryOut();
            lock.lock();
            isWriting = false;
            if (setback) setbacks[present.path] = *setback;
            changed.notify_all();
        }
    }

    std::optional<std::string> carryOut() {
        try {
            const std::string folder = present.path.substr(0, present.path.rfind('/'));
            createFolder(folder);
            const FolderLock held(folder);
            bool keepsFormer;
            {
                const std::lock_guard lock(mutex);
                const File& file = files[present.path];
                const bool isSame = file.readings == present.readings && file.stamp == stampOf(present.path);
                if (!isSame) return "";
                keepsFormer = file.keepsFormer;
            }
            if (!keepsFormer) keepOld(present.path);
            files::write(present.path, present.contents, Sync::Yes);
            const std::lock_guard lock(mutex);
            File& file = files[present.path];
            file.text = present.contents;
            file.stamp = stampOf(present.path);
            file.keepsFormer = false;
            return std::nullopt;
        } catch (const std::exception& error) {
            log(std::string("Can't save: ") + error.what());
            return error.what();
        }
    }

    std::condition_variable_any changed;
    std::deque<Job> waiting;
    Job present;
    bool isWriting = false;
    std::jthread thread{[this](const std::stop_token& end) { work(end); }}; // the last: it uses the others
};

Writer& writer() {
    static Writer writer;
    return writer;
}

} // namespace

std::string read(const std::string& path) {
    const Stamp stamp = stampOf(path); // before the text, which may be a newer one
    std::string text = exists(path) ? files::read(path) : "";
    const std::lock_guard lock(writer().mutex);
    File& file = writer().files[path];
    file.text = text;
    file.stamp = stamp;
    ++file.readings;
    return text;
}

std::string known(const std::string& path) {
    const std::lock_guard lock(writer().mutex);
    return writer().files[path].text;
}

bool wasChangedByOthers(const std::string& path) {
    const std::lock_guard lock(writer().mutex);
    return !writer().isPending(path) && writer().files[path].stamp != stampOf(path);
}

void write(const std::string& path, std::string contents) { writer().add(path, std::move(contents)); }
void finish() { writer().finish(); }

bool isBusy() {
    const std::lock_guard lock(writer().mutex);
    return writer().isBusy();
}

std::map<std::string, std::string> setbacks() {
    const std::lock_guard lock(writer().mutex);
    return std::exchange(writer().setbacks, {});
}

std::string formerVersion(const std::string& path) { return path + ".last"; }

void keepFormer(const std::string& path) {
    const std::lock_guard lock(writer().mutex);
    writer().files[path].keepsFormer = true;
}

void cleanUp(const std::string& folder) {
    std::error_code error;
    for (const fs::directory_entry& entry : fs::directory_iterator(folder, error)) {
        int process = 0;
        if (std::sscanf(entry.path().filename().c_str(), ".new-%d-", &process) != 1 || process <= 0) continue;
        if (kill(process, 0) != 0 && errno == ESRCH) fs::remove(entry.path(), error);
    }
}

} // namespace platform::files::lasting
