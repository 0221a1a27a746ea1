#pragma once
#include <cstdint>

namespace platform {

// A device takes whole buffers, and not quite regularly. This makes a smooth count of the frames heard out of
// it: only the speed is corrected, so that the count never runs backwards.
class DeviceClock {
  public:
    explicit DeviceClock(int sampleRate) : sampleRate_(sampleRate), speed_(sampleRate) {}

    // The device takes a buffer: by its own account it has come to `heardFrame`, and can't come further than
    // `lastFrame` before it takes the next.
    void bufferTaken(double seconds, int64_t heardFrame, int64_t lastFrame);
    int64_t heardFrame(double seconds) const { return int64_t(at(seconds)); }

  private:
    double at(double seconds) const;

    const int sampleRate_;
    double speed_;
    double seconds_ = 0, frame_ = 0; // where the present speed began
    double lastFrame_ = 0;
};

} // namespace platform
