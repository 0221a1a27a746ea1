#pragma once
#include "platform/host.h"

#include <algorithm>
#include <utility>

namespace platform {

// How often something may happen that scripts could ask for without end: so many times at once, later so many
// times a second.
class Allowance {
  public:
    Allowance(double atOnce, double aSecond) : most(atOnce), left(atOnce), aSecond(aSecond) {}

    bool take() { // false: not again so soon
        const std::int64_t now = host().now(), before = std::exchange(last, now);
        left = std::min(most, left + double(now - before) / 1e6 * aSecond);
        if (left < 1) return false;
        --left;
        return true;
    }

  private:
    double most, left, aSecond;
    std::int64_t last = 0;
};

} // namespace platform
