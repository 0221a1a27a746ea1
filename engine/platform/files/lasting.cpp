#include "platform/files/lasting.h"
#include "platform/files/files.h"
#include "platform/log.h"

#include <cerrno>
#include <condition_variable>
#include <csignal>
#include <cstdio>
#include <deque>
#include <filesystem>
#include <map>
#include <mutex>
#include <set>
#include <sys/stat.h>
#include <thread>
#include <tuple>
#include <unistd.h>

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
    const std::string former = formerVersion(path), link = former + "-" + std::to_string(getpid());
    unlink(link.c_str());
    if (::link(path.c_str(), link.c_str()) == 0) ::rename(link.c_str(), former.c_str());
}

namespace {

class Writer {
  public:
    Writer() : thread([this] { work(); }) {}
    ~Writer() {
        {
            std::lock_guard lock(mutex);
            isOver = true;
        }
        changed.notify_all();
        thread.join();
    }

    void add(const std::string& path, std::string contents) {
        std::lock_guard lock(mutex);
        for (Job& job : waiting)
            if (job.path == path) return void(job.contents = std::move(contents));
        waiting.push_back({path, std::move(contents)});
        changed.notify_all();
    }
    void finish() {
        std::unique_lock lock(mutex);
        constexpr std::chrono::seconds PATIENCE(20); // with a disk that doesn't answer
        changed.wait_for(lock, PATIENCE, [this] { return waiting.empty() && !isWriting; });
    }

    std::mutex mutex;
    std::set<std::string> failed, withoutOld;
    std::map<std::string, Stamp> known;
    bool isPending(const std::string& path) const {
        if (isWriting && present == path) return true;
        return std::any_of(waiting.begin(), waiting.end(), [&](const Job& job) { return job.path == path; });
    }

  private:
    struct Job {
        std::string path, contents;
    };

    void work() {
        std::unique_lock lock(mutex);
        for (;;) {
            changed.wait(lock, [this] { return isOver || !waiting.empty(); });
            if (waiting.empty()) return;
            Job job = std::move(waiting.front());
            waiting.pop_front();
            present = job.path;
            isWriting = true;
            const bool keepsOld = withoutOld.erase(job.path) == 0;
            lock.unlock();
            const bool isDone = carryOut(job, keepsOld);
            lock.lock();
            isWriting = false;
            known[job.path] = stampOf(job.path);
            if (!isDone) failed.insert(job.path);
            changed.notify_all();
        }
    }

    static bool carryOut(const Job& job, bool keepsOld) {
        try {
            createFolder(job.path.substr(0, job.path.rfind('/')));
            if (keepsOld) keepOld(job.path);
            files::write(job.path, job.contents, Sync::Yes);
            return true;
        } catch (const std::exception& error) {
            log(std::string("Can't save: ") + error.what());
            return false;
        }
    }

    std::condition_variable changed;
    std::deque<Job> waiting;
    std::string present;
    bool isWriting = false, isOver = false;
    std::thread thread;
};

Writer& writer() {
    static Writer writer;
    return writer;
}

} // namespace

void write(const std::string& path, std::string contents) { writer().add(path, std::move(contents)); }
void finish() { writer().finish(); }

bool hasFailed(const std::string& path) {
    std::lock_guard lock(writer().mutex);
    return writer().failed.erase(path) != 0;
}

std::string formerVersion(const std::string& path) { return path + ".last"; }

void keepFormer(const std::string& path) {
    std::lock_guard lock(writer().mutex);
    writer().withoutOld.insert(path);
}

void watch(const std::string& path) {
    std::lock_guard lock(writer().mutex);
    writer().known[path] = stampOf(path);
}

bool wasChangedByOthers(const std::string& path) {
    std::lock_guard lock(writer().mutex);
    return !writer().isPending(path) && writer().known[path] != stampOf(path);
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
