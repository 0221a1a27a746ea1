#pragma once
#include <cstdint>

namespace platform {

// A device takes whole buffers, and some milliseconds later than it could: now more, now less, with swings that
// may last for many seconds. This makes a smooth count of the frames heard out of it. Only the speed is
// corrected, so that the count never runs backwards, and the longer all goes well, the more calmly.
class DeviceClock {
  public:
    explicit DeviceClock(int sampleRate) : sampleRate_(sampleRate), speed_(sampleRate), calm_(QUICK) {}

    // The device takes a buffer: by its own account it has come to `heardFrame`, and can't come further than
    // `lastFrame` before it takes the next.
    void bufferTaken(double seconds, int64_t heardFrame, int64_t lastFrame);
    int64_t heardFrame(double seconds) const { return int64_t(at(seconds)); }

  private:
    static constexpr double QUICK = 0.5;
    double at(double seconds) const;

    const int sampleRate_;
    double speed_;
    double calm_;                    // seconds that a correction takes
    double behind_ = 0;              // of the count, lately
    double seconds_ = 0, frame_ = 0; // where the present speed began
    double lastFrame_ = 0;
};

} // namespace platform
