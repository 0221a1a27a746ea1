#pragma once
#include "platform/audio/playback.h"
#include "platform/audio/sound_data.h"

namespace platform {

class Mixer;

// One sound that can be played, for the game thread. Changes are heard after the mixer's next commit(), but
// read back at once. Without a sound every call works and is silent. The mixer must outlive its voices.
class Voice {
  public:
    // `owner` is for whoever takes this voice from Mixer::nextEnded().
    explicit Voice(Mixer& mixer, void* owner = nullptr);
    ~Voice();
    Voice(const Voice&) = delete;
    Voice& operator=(const Voice&) = delete;

    // Stops what plays; time is 0 again. Volume, pan, pitch and looping stay.
    void setSound(SoundPointer sound);
    const SoundPointer& sound() const { return sound_; }
    double length() const { return sound_ ? sound_->milliseconds() : 0; }

    // Goes on from time(). At or beyond the end nothing starts.
    void play();
    void pause();
    // Stays true until the end has been taken from Mixer::nextEnded().
    bool playing() const { return playing_; }

    // Milliseconds in the sound, as heard at this moment. While it doesn't play, any value is kept as it is.
    // A sound that is moved to its end while it plays has ended. Moving takes back an end not yet reported.
    double time() const;
    void setTime(double milliseconds);

    void setVolume(double volume); // 0 to 1
    void setPan(double pan);       // -1 left, 1 right
    void setPitch(double pitch);   // 0.5 to 3, speed and pitch together
    void setLooped(bool looped) { looped_ = looped; }

    void* const owner;

  private:
    friend class Mixer;
    void rest(int64_t frame);
    void start(int64_t moment, int64_t nextFrame);
    void noticeEnd(int64_t heardFrame);
    void setGains(double volume);
    uint64_t step() const;
    double timeAt(int64_t heardFrame) const;

    Mixer& mixer_;
    SoundPointer sound_;
    double volume_ = 1, pan_ = 0, pitch_ = 1;
    bool looped_ = false;

    bool playing_ = false;
    bool starting_ = false;              // plays from restingTime_ after the next commit
    double restingTime_ = 0;             // the time while there is no playback
    std::shared_ptr<Playback> playback_; // letting go of it fades it out
    PlaybackLine line_;                  // of the playback
};

} // namespace platform
