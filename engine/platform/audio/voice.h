#pragma once
#include "platform/audio/playback.h"
#include "platform/audio/sound_data.h"

namespace platform {

class Mixer;

// One sound that can be played, for the game thread. Changes are heard after the mixer's next commit(), but
// read back at once. Without a sound every call works and is silent. The mixer must outlive its voices.
class Voice {
  public:
    explicit Voice(Mixer& mixer, void* owner = nullptr);
    ~Voice();
    Voice(const Voice&) = delete;
    Voice& operator=(const Voice&) = delete;

    // Stops what plays; time is 0 again. Volume, pan, pitch and looping stay.
    void setSound(SoundPointer sound);
    const SoundPointer& sound() const { return sound_; }
    double length() const { return sound_ ? sound_->milliseconds() : 0; }

    // Goes on from time(). At or beyond the end, or without a sound, nothing starts.
    void play();
    void pause();
    // Stays true until the end has been taken from Mixer::nextEnded().
    bool playing() const { return playing_; }

    // Milliseconds in the sound, as heard at this moment. While resting, any value is kept as it is.
    double time() const;
    void setTime(double milliseconds);

    void setVolume(double volume);
    void setPan(double pan);     // -1 left, 1 right
    void setPitch(double pitch); // 0.5 to 3
    void setLooped(bool looped);

    // Whoever plays this voice; for the one who takes it from Mixer::nextEnded().
    void* const owner;

  private:
    friend class Mixer;
    void start(int64_t moment, int64_t nextFrame);
    bool passEnd(int64_t heardFrame);
    uint64_t step() const;

    Mixer& mixer_;
    SoundPointer sound_;
    std::shared_ptr<Playback> playback_; // what is heard now; null while resting
    PlaybackLine line_;
    double restingTime_ = 0; // valid while not playing, or while `moved_`
    double volume_ = 1, pan_ = 0, pitch_ = 1;
    bool looped_ = false;
    bool playing_ = false;
    bool moved_ = false;   // plays from restingTime_ after the next commit
    bool changed_ = false; // has something for the next commit
    bool ended_ = false;   // waits in the list of ends
};

} // namespace platform
