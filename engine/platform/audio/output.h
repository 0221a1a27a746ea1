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

// An output that takes its frames on a thread of its own.
class Device : public Output {
  public:
    virtual void start() = 0;
    virtual void stop() = 0; // from now on it plays silence, and leaves the mixer's frames alone
    // Whether it takes anything, be it silence. Servers are slow to begin, and hang at times.
    virtual bool flows() = 0;
    virtual bool hasEnded() = 0; // its server is gone, the headset pulled out
};

// The standard sound device, stopped; null when there is none.
std::unique_ptr<Device> openDevice(Mixer& mixer);

// No device: the mixer renders what the given clock, in seconds, has passed, and nobody hears it. Ends and
// times run as usual, and the same way every time when the clock does. `heard`: the frame to go on from.
std::unique_ptr<Output> followClock(Mixer& mixer, std::function<double()> seconds, int64_t heard = 0);

// A device for as long as one flows, else the given clock. When it is gone, this looks for another every few seconds,
// on a thread of its own, as that may take long.
using OpenDevice = std::function<std::unique_ptr<Device>(Mixer&)>;
std::unique_ptr<Output> keepDevice(Mixer& mixer, OpenDevice open, std::function<double()> seconds);

// The standard device, or else the wall clock.
std::unique_ptr<Output> keepStandardDevice(Mixer& mixer);

} // namespace platform
