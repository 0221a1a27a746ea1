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
    ~Workers() {
        {
            const std::lock_guard lock(mutex);
            isOver = true;
        }
        changed.notify_all();
        for (std::thread& thread : threads) thread.join();
    }

    void add(std::function<void()> work) {
        {
            const std::lock_guard lock(mutex);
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
            changed.wait(lock, [this] { return isOver || !waiting.empty(); });
            --idle;
            if (isOver) return;
            const std::function<void()> work = std::move(waiting.front());
            waiting.pop_front();
            lock.unlock();
            work();
            lock.lock();
        }
    }

    const size_t MOST = std::max(1u, std::thread::hardware_concurrency());
    std::mutex mutex;
    std::condition_variable changed;
    std::deque<std::function<void()>> waiting;
    std::vector<std::thread> threads;
    size_t idle = 0;
    bool isOver = false;
};

} // namespace

void runInBackground(std::function<void()> work) {
    static Workers workers;
    workers.add(std::move(work));
}

} // namespace platform
