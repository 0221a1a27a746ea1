#pragma once
#include "platform/audio/sound_data.h"
#include <cstdint>
#include <deque>

namespace platform {

// Positions and steps in a sound are 32.32 fixed point numbers of its frames, so that tracks that start
// together stay together to the last bit.
constexpr uint64_t oneFrame = uint64_t(1) << 32;

// From output frame `frame` on, a sound is played from `position` in steps of `step`.
struct PlaybackSegment {
    int64_t frame = 0;
    uint64_t position = 0;
    uint64_t step = oneFrame;
    uint64_t length = 0;
    bool looped = false;

    uint64_t positionAt(int64_t outputFrame) const; // a looped one stays below length, another stops there
    uint64_t endsUntil(int64_t outputFrame) const;  // how often the end was reached
};

// What was rendered is heard a little later, with the pitch it was rendered with. So this keeps the segment
// that is heard now and those that follow it.
class PlaybackLine {
  public:
    void start(const PlaybackSegment& segment);
    void change(int64_t frame, uint64_t step, bool looped);
    const PlaybackSegment& last() const { return segments_.back(); }
    uint64_t positionAt(int64_t heardFrame) const;
    bool passEnd(int64_t heardFrame); // whether an end was reached since the last call

  private:
    std::deque<PlaybackSegment> segments_;
    uint64_t endsPassed_ = 0; // of the first segment
};

// A stretch of sound without a jump, as the rendering thread sees it. A seek begins a new one while the old
// one fades out.
struct Playback {
    SoundPointer sound;
    PlaybackSegment segment;
    float left = 0, right = 0; // present gains; they glide to the wanted ones, as a sudden change clicks
    float wantedLeft = 0, wantedRight = 0;

    void mixInto(float* output, int frames, int64_t firstFrame);

  private:
    // Both return how many frames they mixed.
    int mixAsStored(float* output, int frames, uint64_t position) const;
    int mixFrame(float* output, uint64_t position);
    float sampleAt(uint64_t position, int channel) const;
    float neighbour(int64_t frame, int channel) const;
};

} // namespace platform
