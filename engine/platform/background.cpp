/*
 * Runs work on a shared pool of threads, which grows on demand up to the number the hardware
 * offers. Callers put work into a queue under one mutex, and idle threads take it out in order. A
 * separate function sleeps for a time unless a stop is asked for.
 */
#include "platform/background.h"

#include <algorithm>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <system_error>
#include <thread>
#include <vector>

namespace platform {

namespace {

class Workers {
  public:
    ~Workers() { over.request_stop(); } // all at once

    void add(std::function<void()> work) {
        {
            const std::lock_guard lock(mutex);
            // Woken threads count as idle until they run, so waiting work is set against them:
            // with one idle and one waiting, new work needs another thread.
            if (idle <= waiting.size() && threads.size() < MOST) addThread();
            if (!threads.empty()) {
                waiting.push_back(std::move(work));
                changed.notify_one();
                return;
            }
        }
        work(); // the machine has no thread left
    }

  private:
    void addThread() try {
        threads.emplace_back([this] { run(); });
    } catch (const std::system_error&) { // the others do it
    }

    void run() {
        std::unique_lock lock(mutex);
        for (;;) {
            ++idle;
            changed.wait(lock, over.get_token(), [this] { return !waiting.empty(); });
            --idle;
            // Work still waiting at the end is dropped; only what already runs is waited for.
            if (over.stop_requested()) return;
            const std::function<void()> work = std::move(waiting.front());
            waiting.pop_front();
            lock.unlock();
            work();
            lock.lock();
        }
    }

    const size_t MOST = std::max(1u, std::thread::hardware_concurrency());
    std::mutex mutex;
    std::condition_variable_any changed;
    std::deque<std::function<void()>> waiting;
    size_t idle = 0;
    std::stop_source over;
    std::vector<std::jthread> threads; // the last: they use the others
};

} // namespace

void runInBackground(std::function<void()> work) {
    static Workers workers;
    workers.add(std::move(work));
}

bool pause(const std::stop_token& end, std::chrono::duration<double> time) {
    std::mutex turn;
    std::condition_variable_any wake;
    std::unique_lock lock(turn);
    // The condition never holds, so a stray wake-up doesn't cut the time short; a stop request
    // does.
    wake.wait_for(lock, end, time, [] { return false; });
    return !end.stop_requested();
}

} // namespace platform
