/*
 * Adds the playbacks of all voices into one stream, counted in output frames. The game thread
 * changes voices, and commit() hands the changes under the mutex to the list that render() mixes,
 * perhaps on another thread. A playback that its voice let go of stays in that list until it has
 * faded out or ended.
 */
#include "platform/audio/mixer.h"
#include "platform/numbers.h"
#include <algorithm>

namespace platform {

void Mixer::setOutput(std::unique_ptr<Output> output) {
    output_.reset(); // first, as two devices would share the frames between them
    output_ = std::move(output);
}

// Another output may start behind the one before it; time must not follow it back.
int64_t Mixer::heardFrame() {
    return heardFrame_ = std::max(heardFrame_, output_ ? output_->heardFrame() : renderedFrames());
}

void Mixer::commit() {
    // Must come before the lock: an output may render here, and render() takes the same mutex.
    if (output_) output_->beforeCommit();
    const int64_t heard = heardFrame();
    for (Voice* voice : voices_) voice->noticeEnd(heard);

    const int64_t moment = now();
    moment_ = -1;
    std::lock_guard lock(mutex_);
    for (Voice* voice : voices_) commitVoice(*voice, moment);
    dropSilentPlaybacks();
}

void Mixer::commitVoice(Voice& voice, int64_t moment) {
    if (paused_) {
        // What was playing is marked as starting, so the first commit after the pause goes on from
        // the time that rest() keeps.
        voice.starting_ |= voice.playback_ != nullptr;
        voice.rest(moment);
        return;
    }
    if (voice.starting_) {
        voice.start(moment, renderedFrames_);
        playbacks_.push_back(voice.playback_);
    }
    if (!voice.playback_) return;
    voice.line_.change(renderedFrames_, voice.step(), voice.looped_);
    voice.playback_->segment = voice.line_.last();
    voice.setGains(volume_);
}

void Mixer::dropSilentPlaybacks() {
    std::erase_if(playbacks_, [this](const std::shared_ptr<Playback>& playback) {
        const bool held = playback.use_count() > 1; // by its voice
        if (held) return false;
        // Nobody else sets gains for it any more, so render() glides it to silence and a later
        // commit drops it.
        playback->wantedLeft = playback->wantedRight = 0;
        const PlaybackSegment& segment = playback->segment;
        return (playback->left == 0 && playback->right == 0) ||
               (!segment.looped && segment.positionAt(renderedFrames_) == segment.length);
    });
}

Voice* Mixer::nextEnded() {
    if (ended_.empty()) return nullptr;
    Voice* voice = ended_.front();
    ended_.pop_front();
    // A looped voice still has its playback, and a restarted one is starting, so both stay
    // playing.
    if (!voice->playback_ && !voice->starting_) voice->playing_ = false;
    return voice;
}

void Mixer::setVolume(double volume) { volume_ = within(0, volume, 1); }

void Mixer::setPaused(bool paused) {
    paused_ = paused;
    commit();
}

void Mixer::render(float* samples, int frames) {
    std::fill_n(samples, 2 * frames, 0.0f);
    std::lock_guard lock(mutex_);
    for (const auto& playback : playbacks_) playback->mixInto(samples, frames, renderedFrames_);
    limiter_.apply(samples, frames);
    renderedFrames_ += frames;
}

int64_t Mixer::renderedFrames() const {
    std::lock_guard lock(mutex_);
    return renderedFrames_;
}

} // namespace platform
