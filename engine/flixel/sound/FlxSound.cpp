/*
 * Plays one track through a platform voice and keeps the flags, fade and group that surround it.
 * Loading stops the old track and makes the sound usable again, play(), pause() and resume() steer
 * the voice, and reachedEnd() either starts the track over or lets it go. `paused` records that
 * the position is to be kept, which the voice's own playing state doesn't tell. Volume changes of
 * the sound and of its group meet in updateLoudness().
 */
#include "flixel/sound/FlxSound.h"

#include "lime/app/Application.h"
#include "openfl/media/Sound.h"
#include "openfl/utils/Assets.h"
#include "platform/numbers.h"

namespace flixel::sound {

// ---- FlxSoundGroup ----

FlxSoundGroup::FlxSoundGroup(double volume) : volume_(platform::within(0, volume, 1)) {}

double FlxSoundGroup::set_volume(double value) {
    volume_ = platform::within(0, value, 1);
    for (const Ref<FlxSound>& sound : sounds) sound->updateLoudness();
    return volume_;
}

bool FlxSoundGroup::add(Ref<FlxSound> sound) {
    if (!sound || sounds.contains(sound)) return false;
    // The assignment runs FlxSound::set_group(), which also takes the sound out of its former
    // group and enters it in `sounds`.
    sound->group = this;
    return true;
}

bool FlxSoundGroup::remove(Ref<FlxSound> sound) {
    if (!sound || !sounds.contains(sound)) return false;
    sound->group = nullptr;
    return true;
}

// ---- FlxSound ----

FlxSound::FlxSound()
    : voice(std::make_unique<platform::Voice>(lime::app::Application::current->mixer(), this)) {}

FlxSound* FlxSound::loadEmbedded(Value source, bool looped, bool autoDestroy, Function onComplete) {
    if (source.isText()) {
        using openfl::utils::Assets;
        // An unknown asset id becomes null, which leaves a sound without data rather than failing.
        source = Assets::exists(source.text()) ? Assets::getSound(source.text()) : nullptr;
    }
    // The old track is halted and rewound and its fade cancelled before the data changes. Passing
    // false keeps the object itself from being destroyed.
    cleanup(false, true);
    data = source.to<Ref<openfl::media::Sound>>();
    voice->setSound(data ? data->data() : nullptr);
    pitch = 1;
    this->looped = looped;
    this->autoDestroy = autoDestroy;
    this->onComplete = onComplete;
    // Revives a sound that destroy() had switched off, so one object can be loaded again and
    // again. Volume, pan and group stay as they were, while the pitch goes back to 1.
    exists = active = true;
    updateLoudness();
    return this;
}

FlxSound* FlxSound::loadStream(String url, bool looped, bool autoDestroy, Function onComplete,
                               Function onLoad) {
    // Files only: nothing is fetched from a network.
    loadEmbedded(openfl::media::Sound::fromFile(url), looped, autoDestroy, onComplete);
    // Runs before loadStream() returns, and only if the file gave data.
    if (buffer) onLoad();
    return this;
}

FlxSound* FlxSound::play(bool forceRestart, double startTime) {
    if (!exists) return this;
    if (playing) {
        if (!forceRestart) return this;
        voice->pause();
    }
    // A paused sound continues where it was: paused at 4000, play(false, 1000) goes on from 4000
    // and play(true, 1000) from 1000. If it wasn't paused, a start time of 0 leaves the voice's
    // position alone.
    if (forceRestart || !paused) {
        if (forceRestart || startTime > 0) voice->setTime(startTime);
    }
    paused = false;
    active = true;
    voice->play();
    return this;
}

FlxSound* FlxSound::pause() {
    // The flag is set only when something was playing, so resume() doesn't start a sound that was
    // stopped or never played.
    if (playing) {
        voice->pause();
        paused = true;
    }
    return this;
}

FlxSound* FlxSound::resume() {
    if (paused) play();
    return this;
}

FlxSound* FlxSound::stop() {
    cleanup(autoDestroy, true);
    return this;
}

// Shared by loading and stop(). The fade is cancelled too, as it would otherwise go on writing the
// volume.
void FlxSound::cleanup(bool release, bool resetPosition) {
    voice->pause();
    if (resetPosition) voice->setTime(0);
    paused = resumesWithFocus = false;
    if (fadeTween) fadeTween->cancel();
    fadeTween = nullptr;
    if (release) destroy();
}

void FlxSound::destroy() {
    exists = active = false;
    group = nullptr;
    onComplete = nullptr;
    if (fadeTween) fadeTween->cancel();
    fadeTween = nullptr;
    // The voice itself is kept and only loses its sound, which lets loadEmbedded() fill it again.
    voice->setSound(nullptr);
    data = nullptr;
    paused = resumesWithFocus = persist = autoDestroy = false;
    FlxBasic::destroy();
}

void FlxSound::update(double) {}

// Fades step with the frames, like every tween, and are heard as smooth: the mixer glides between volumes.
static Ref<tweens::FlxTween> fade(FlxSound* sound, double from, double to, double duration,
                                  const Function& onComplete) {
    // Sets the first volume at once, so nothing is heard at the old one before the tween's first
    // step.
    sound->volume = from;
    return tweens::FlxTween::num(from, to, duration, Record{{"onComplete", onComplete}},
                                 Function(sound, [sound](double volume) { sound->volume = volume; }));
}

FlxSound* FlxSound::fadeIn(double duration, double from, double to, Function onComplete) {
    // Two fades at once would both write the volume, so the earlier one ends first.
    if (fadeTween) fadeTween->cancel();
    if (!playing) play();
    fadeTween = fade(this, from, to, duration, onComplete);
    return this;
}

FlxSound* FlxSound::fadeOut(double duration, double to, Function onComplete) {
    if (fadeTween) fadeTween->cancel();
    fadeTween = fade(this, volume, to, duration, onComplete);
    return this;
}

void FlxSound::reachedEnd() {
    // Copied because the callback may load another track or destroy this sound, and both replace
    // `onComplete`.
    Function callback = onComplete;
    if (looped) {
        callback();
        // `data` is null if the callback destroyed the sound, and then nothing is started.
        if (data && !playing) play(true); // it plays on even if the callback paused it
        return;
    }
    Ref<openfl::media::Sound> ended = data;
    callback();
    // The callback may have started the sound again or loaded another track into it. Either one
    // spares it from being destroyed.
    if (autoDestroy && !playing && data == ended) destroy();
}

void FlxSound::onFocusLost() {
    // Noted before pausing. A sound that was already paused gives false here and so stays paused
    // when the focus returns.
    resumesWithFocus = playing;
    pause();
}

void FlxSound::onFocus() {
    if (resumesWithFocus) resume();
    resumesWithFocus = false;
}

// ---- properties ----

double FlxSound::get_time() const { return voice->time(); }
double FlxSound::set_time(double value) {
    voice->setTime(value);
    return value;
}
double FlxSound::get_length() const { return voice->length(); }
bool FlxSound::get_playing() const { return voice->playing(); }
Ref<openfl::media::Sound> FlxSound::get_buffer() const { return data && data->data() ? data : nullptr; }

// A volume of 0.5 in a group at 0.5 reaches the voice as 0.25. Without a group the factor is 1.
void FlxSound::updateLoudness() { voice->setVolume(volume_ * (group_ ? group_->volume : 1)); }

double FlxSound::set_volume(double value) {
    volume_ = platform::within(0, value, 1);
    updateLoudness();
    return volume_;
}
double FlxSound::set_pan(double value) {
    pan_ = platform::within(-1, value, 1);
    voice->setPan(pan_);
    return pan_;
}
double FlxSound::set_pitch(double value) {
    pitch_ = platform::within(0.5, value, 3);
    voice->setPitch(pitch_);
    return pitch_;
}
bool FlxSound::set_looped(bool value) {
    voice->setLooped(value);
    return looped_ = value;
}

Ref<FlxSoundGroup> FlxSound::set_group(Ref<FlxSoundGroup> value) {
    if (group_ == value) return value;
    // Also keeps this sound alive between leaving the old list and entering the new one.
    Ref<FlxSound> self = this; // the old group may have held the last reference
    if (group_) group_->sounds.remove(self);
    group_ = value;
    if (group_) group_->sounds.push(self);
    updateLoudness();
    return value;
}

} // namespace flixel::sound
