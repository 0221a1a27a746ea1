#include "platform/audio/device_clock.h"
#include <algorithm>

namespace platform {

double DeviceClock::at(double seconds) const {
    const double frame = frame_ + speed_ * std::max(0.0, seconds - seconds_);
    return std::max(frame_, std::min(frame, lastFrame_));
}

void DeviceClock::bufferTaken(double seconds, int64_t heardFrame, int64_t lastFrame) {
    constexpr double secondsToCorrect = 0.5;
    frame_ = at(seconds);
    seconds_ = seconds;
    lastFrame_ = double(lastFrame);
    // After a standstill of the whole machine it would take too long to catch up.
    if (double(heardFrame) - frame_ > sampleRate_ * 0.25) frame_ = double(heardFrame);
    speed_ = std::max(0.0, sampleRate_ + (double(heardFrame) - frame_) / secondsToCorrect);
}

} // namespace platform
