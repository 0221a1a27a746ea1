#include "platform/audio/voice.h"
#include "platform/audio/mixer.h"
#include "platform/numbers.h"
#include <algorithm>
#include <cmath>

namespace platform {

Voice::Voice(Mixer& mixer, void* owner) : owner(owner), mixer_(mixer) { mixer_.voices_.push_back(this); }

Voice::~Voice() {
    std::erase(mixer_.voices_, this);
    std::erase(mixer_.ended_, this);
}

void Voice::setSound(SoundPointer sound) {
    pause();
    setTime(0);
    sound_ = std::move(sound);
}

void Voice::play() {
    if (playing_ || !sound_ || restingTime_ >= length()) return;
    mixer_.moment();
    restingTime_ = std::max(0.0, restingTime_);
    playing_ = starting_ = true;
}

void Voice::pause() {
    if (!playing_) return;
    const int64_t moment = mixer_.moment();
    // An end that was heard a moment ago must still be reported: a song may wait for it.
    noticeEnd(moment);
    rest(moment);
    playing_ = starting_ = false;
}

double Voice::time() const { return timeAt(mixer_.now()); }

void Voice::setTime(double milliseconds) {
    rest(mixer_.moment());
    std::erase(mixer_.ended_, this);
    restingTime_ = playing_ ? std::fmax(milliseconds, 0) : milliseconds;
    starting_ = playing_;
}

void Voice::setVolume(double volume) { volume_ = within(0, volume, 1); }
void Voice::setPan(double pan) { pan_ = within(-1, pan, 1); }
void Voice::setPitch(double pitch) { pitch_ = within(0.5, pitch, 3); }

double Voice::timeAt(int64_t heardFrame) const {
    if (!playback_) return restingTime_;
    return double(line_.positionAt(heardFrame)) / double(oneFrame) * 1000 / sound_->sampleRate;
}

uint64_t Voice::step() const {
    return uint64_t(std::llround(pitch_ * sound_->sampleRate / mixer_.sampleRate() * double(oneFrame)));
}

void Voice::rest(int64_t frame) {
    restingTime_ = timeAt(frame);
    playback_.reset();
}

// The time that was asked for counts from the moment of asking. What is rendered next is heard a little
// later, so it begins a little further on: that keeps a moved track together with those that play already.
// Only a beginning is never cut.
void Voice::start(int64_t moment, int64_t nextFrame) {
    starting_ = false;
    const uint64_t length = uint64_t(sound_->frames()) * oneFrame;
    const double frame = std::min(restingTime_ / 1000 * sound_->sampleRate, double(sound_->frames()));
    const bool fromBeginning = restingTime_ <= 0;
    line_.start({.frame = fromBeginning ? nextFrame : moment,
                 .position = uint64_t(std::llround(frame)) * oneFrame,
                 .step = step(),
                 .length = length,
                 .looped = looped_});
    playback_ = std::make_shared<Playback>();
    playback_->sound = sound_;
    if (!fromBeginning) return;
    setGains(mixer_.volume_);
    playback_->left = playback_->wantedLeft;
    playback_->right = playback_->wantedRight;
}

void Voice::noticeEnd(int64_t heardFrame) {
    if (!playback_ || !line_.passEnd(heardFrame)) return;
    if (std::find(mixer_.ended_.begin(), mixer_.ended_.end(), this) == mixer_.ended_.end())
        mixer_.ended_.push_back(this);
    if (line_.positionAt(heardFrame) < line_.last().length) return;
    rest(heardFrame);
}

void Voice::setGains(double volume) {
    playback_->wantedLeft = float(volume * volume_ * std::min(1.0, 1 - pan_));
    playback_->wantedRight = float(volume * volume_ * std::min(1.0, 1 + pan_));
}

} // namespace platform
