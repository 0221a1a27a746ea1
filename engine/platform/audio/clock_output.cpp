/*
 * Drives the mixer from a given clock, without a sound device. The clock's time since the start is
 * counted as frames heard, and `beforeCommit` renders and discards frames until the mixer has
 * caught up with it.
 */
#include "platform/audio/mixer.h"
#include <cmath>

namespace platform {

namespace {

class ClockOutput : public Output {
  public:
    ClockOutput(Mixer& mixer, std::function<double()> seconds, int64_t heard)
        : mixer_(mixer), seconds_(std::move(seconds)), begin_(seconds_()), firstFrame_(heard) {}

    int64_t heardFrame() override {
        return firstFrame_ + std::llround((seconds_() - begin_) * mixer_.sampleRate());
    }

    void beforeCommit() override {
        constexpr int64_t block = 1024;
        float unheard[2 * block];
        // With 2500 missing it renders 1024, 1024 and 452; nothing when the mixer is ahead.
        int64_t missing = heardFrame() - mixer_.renderedFrames();
        for (; missing > 0; missing -= block) mixer_.render(unheard, int(std::min(missing, block)));
    }

  private:
    Mixer& mixer_;
    const std::function<double()> seconds_;
    // Must stay below `seconds_`: members are initialised in this order, and this one calls it.
    const double begin_;
    const int64_t firstFrame_;
};

} // namespace

std::unique_ptr<Output> followClock(Mixer& mixer, std::function<double()> seconds, int64_t heard) {
    return std::make_unique<ClockOutput>(mixer, std::move(seconds), heard);
}

} // namespace platform
