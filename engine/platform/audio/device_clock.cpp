/*
 * Estimates the frame being heard between a device's uneven requests. Each buffer sets a new
 * starting point and a speed that lets the count drift towards the device's own.
 */
#include "platform/audio/device_clock.h"
#include <algorithm>
#include <cmath>

namespace platform {

double DeviceClock::at(double seconds) const {
    const double frame = frame_ + speed_ * std::max(0.0, seconds - seconds_);
    return std::max(frame_, std::min(frame, lastFrame_));
}

void DeviceClock::bufferTaken(double seconds, int64_t heardFrame, int64_t lastFrame) {
    constexpr double calmest = 5, standstill = 0.25, gap = 0.008; // seconds
    const double passed = std::min(seconds - seconds_, standstill);
    // Worked out first, while the old start, speed and limit still hold.
    frame_ = at(seconds);
    seconds_ = seconds;
    lastFrame_ = double(lastFrame);
    // After a standstill of the whole machine it would take too long to catch up.
    if (double(heardFrame) - frame_ > sampleRate_ * standstill) frame_ = double(heardFrame);

    const double error = double(heardFrame) - frame_;
    behind_ += (error - behind_) * std::min(1.0, passed / QUICK);
    const bool hadToWait = std::abs(behind_) > sampleRate_ * gap;
    calm_ = hadToWait ? QUICK : std::min(calm_ + passed / 2, calmest);
    // A count that lags runs faster: 441 frames behind at 44100, with a calm of 0.5, give 44982 a
    // second. The floor of 0 keeps it from running back.
    speed_ = std::max(0.0, sampleRate_ + error / calm_);
}

} // namespace platform
