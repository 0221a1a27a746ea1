#pragma once
#include <cstdint>
#include <future>
#include <memory>
#include <string>
#include <vector>

namespace platform {

// A whole decoded track. It never changes, so everybody who plays or draws it shares one copy.
struct SoundData {
    int sampleRate = 0;
    int channels = 0;
    std::vector<int16_t> samples; // interleaved

    int64_t frames() const { return int64_t(samples.size()) / channels; }
    double milliseconds() const { return 1000.0 * double(frames()) / sampleRate; }
};
using SoundPointer = std::shared_ptr<const SoundData>;

// A file that can't be played gives one log line with its name, and null.
SoundPointer decodeSound(const std::string& file);

// Decodes on another thread; get() waits for it. Load all tracks of a song first, then ask for them.
using PendingSound = std::shared_future<SoundPointer>;
PendingSound loadSound(std::string file);

} // namespace platform
