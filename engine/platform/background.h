#pragma once
#include <chrono>
#include <functional>
#include <future>
#include <memory>
#include <stop_token>

namespace platform {

// Begins as soon as a core is free: however much is asked for at once, there are never more threads than cores. Work
// must not wait for other work of this kind.
void runInBackground(std::function<void()> work);

template <class Work> auto inBackground(Work work) {
    const auto task = std::make_shared<std::packaged_task<decltype(work())()>>(std::move(work));
    runInBackground([task] { (*task)(); });
    return task->get_future();
}

// Sleeps for a while. A thread that has to end wakes up at once, and gets false.
bool pause(const std::stop_token& end, std::chrono::duration<double> time);

} // namespace platform
