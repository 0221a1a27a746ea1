#pragma once
#include "platform/audio/limiter.h"
#include "platform/audio/output.h"
#include "platform/audio/voice.h"
#include <deque>
#include <mutex>

namespace platform {

// Puts all voices together on one clock, the count of output frames (stereo). Everything but render() belongs
// to the game thread.
//
// Between the first start, stop or seek and the next commit(), time stands still for the game thread. So
// positions that are read from one track and written to another belong together to the sample.
class Mixer {
  public:
    explicit Mixer(int sampleRate = 44100);
    ~Mixer();
    Mixer(const Mixer&) = delete;
    Mixer& operator=(const Mixer&) = delete;

    int sampleRate() const { return sampleRate_; }

    // Who plays the result and knows what is heard: openDevice(), followClock(). With null, the caller of
    // render() is taken to hear everything at once.
    void setOutput(std::unique_ptr<Output> output);

    // Applies all changes since the last call in one go: what starts here starts on the same sample.
    void commit();

    // The next voice whose end was heard before the last commit(), or null. A looped voice is listed when it
    // falls back to 0, and plays on. Ask until null comes; voices may be changed and destroyed in between.
    Voice* nextEnded();

    void setVolume(double volume);

    // Everything stands still, at once and without commit(): for windows that block the game.
    void setPaused(bool paused);

    // Fills interleaved left and right. Called by the output, on any thread.
    void render(float* samples, int frames);
    void render(int16_t* samples, int frames);
    int64_t renderedFrames() const;

  private:
    friend class Voice;
    int64_t heardFrame();
    int64_t moment(); // heardFrame(), held until the next commit

    const int sampleRate_;
    std::unique_ptr<Output> output_;
    std::vector<Voice*> voices_;
    std::deque<Voice*> ended_;
    int64_t moment_ = -1;
    double volume_ = 1;
    bool paused_ = false;

    // Shared with the thread that renders.
    mutable std::mutex mutex_;
    std::vector<std::shared_ptr<Playback>> playbacks_;
    Limiter limiter_;
    int64_t renderedFrames_ = 0;
    float masterGain_ = 1;
};

} // namespace platform
