#pragma once
#include <cstdint>
#include <functional>
#include <memory>

namespace platform {

class Mixer;

// Takes rendered frames away from a mixer and knows which of them is heard at this moment.
class Output {
  public:
    virtual ~Output() = default;
    virtual int64_t heardFrame() = 0;
    virtual void beforeCommit() {} // the last chance to render without the changes that come now
};

// The standard sound device; null when there is none.
std::unique_ptr<Output> openDevice(Mixer& mixer);

// No device: the mixer renders what the given clock, in seconds, has passed, and nobody hears it. Ends and
// times run as usual, and the same way every time when the clock does.
std::unique_ptr<Output> followClock(Mixer& mixer, std::function<double()> seconds);

// The device, or else the wall clock.
std::unique_ptr<Output> openDeviceOrWallClock(Mixer& mixer);

} // namespace platform
