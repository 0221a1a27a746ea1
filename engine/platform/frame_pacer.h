#pragma once
#include <algorithm>
#include <cstdint>

namespace platform {

// Says when the next frame is due. Times are microseconds.
class FramePacer {
  public:
    std::int64_t due() const { return std::int64_t(began + period()); }

    // A frame that comes late shortens the next one, so that the rate holds. One that comes later than a
    // whole frame starts a new rhythm: after a long load nothing is made up for.
    void beginFrame(std::int64_t now) {
        double planned = began + period();
        began = now - planned < period() ? planned : now;
    }

    double rate() const { return framesPerSecond; }
    // With fewer than ten pictures a second nobody finds the way back to the setting.
    void setRate(double wanted) { framesPerSecond = wanted >= 10 ? std::min(wanted, 1000.0) : 10; }

  private:
    double period() const { return 1e6 / framesPerSecond; }

    double framesPerSecond = 60;
    double began = 0;
};

} // namespace platform
