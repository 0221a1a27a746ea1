#pragma once
#include <chrono>

namespace platform {

inline double wallClock() { // seconds; never runs backwards
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

} // namespace platform
