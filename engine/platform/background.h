#pragma once
#include <functional>
#include <future>
#include <memory>

namespace platform {

// Begins as soon as a core is free: however much is asked for at once, there are never more threads than cores. Work
// must not wait for other work of this kind.
void runInBackground(std::function<void()> work);

template <class Work> auto inBackground(Work work) {
    const auto task = std::make_shared<std::packaged_task<decltype(work())()>>(std::move(work));
    runInBackground([task] { (*task)(); });
    return task->get_future();
}

} // namespace platform
