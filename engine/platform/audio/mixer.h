#pragma once
#include "platform/audio/limiter.h"
#include "platform/audio/output.h"
#include "platform/audio/voice.h"
#include <deque>
#include <mutex>

namespace platform {

// Puts all voices together on one clock, the count of output frames. Everything but render() and
// renderedFrames() belongs to the game thread.
//
// From the first start, stop or seek until the next commit(), time stands still for the game thread. So
// positions that are read from one track and written to another belong together to the sample.
class Mixer {
  public:
    explicit Mixer(int sampleRate = 44100) : sampleRate_(sampleRate), limiter_(sampleRate) {}
    ~Mixer() { output_.reset(); }
    Mixer(const Mixer&) = delete;
    Mixer& operator=(const Mixer&) = delete;

    int sampleRate() const { return sampleRate_; }

    // Who plays the result and knows what is heard of it. With null,
    // whoever calls render() hears everything at once.
    void setOutput(std::unique_ptr<Output> output);

    // Applies all changes since the last call in one go: what starts here starts on the same sample. The game
    // loop calls it after events and after updates.
    void commit();

    // The next voice whose end was heard before the last commit(), or null. A looped voice is listed when it
    // falls back to 0, and plays on. Ask until null comes; voices may be changed and destroyed in between.
    Voice* nextEnded();

    void setVolume(double volume);

    // Everything stands still, at once and without commit(): for windows that block the game.
    void setPaused(bool paused);

    // Fills interleaved left and right; on whichever thread the output has for it.
    void render(float* samples, int frames);
    int64_t renderedFrames() const;

  private:
    friend class Voice;
    int64_t heardFrame();
    int64_t now() { return moment_ < 0 ? heardFrame() : moment_; }
    int64_t moment() { return moment_ = now(); }
    void commitVoice(Voice& voice, int64_t moment);
    void dropSilentPlaybacks();

    const int sampleRate_;
    std::unique_ptr<Output> output_;
    std::vector<Voice*> voices_;
    std::deque<Voice*> ended_;
    int64_t heardFrame_ = 0;
    int64_t moment_ = -1; // when the first uncommitted start, stop or seek was asked for
    double volume_ = 1;
    bool paused_ = false;

    mutable std::mutex mutex_; // guards what follows
    std::vector<std::shared_ptr<Playback>> playbacks_;
    Limiter limiter_;
    int64_t renderedFrames_ = 0;
};

} // namespace platform
