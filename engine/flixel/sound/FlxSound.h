#pragma once

#include "flixel/FlxBasic.h"
#include "flixel/tweens/FlxTween.h"
#include "platform/audio/voice.h"

namespace openfl::media {
class Sound;
}

namespace flixel::sound {

class FlxSound;

class FlxSoundGroup : public Object {
  public:
    explicit FlxSoundGroup(double volume = 1);
    PROPERTY(double, volume);
    Array<Ref<FlxSound>> sounds;
    double get_volume() const { return volume_; }
    double set_volume(double value);
    bool add(Ref<FlxSound> sound);
    bool remove(Ref<FlxSound> sound);

  private:
    double volume_;
};

// One track. Heard as loud as own volume x group volume x overall
// volume. Without data every call works and is silent.
class ALSO_NAMED("flixel.system.FlxSound") FlxSound : public FlxBasic {
  public:
    FlxSound();

    PROPERTY(double, time); // milliseconds, as heard at this very moment: the clock of the song
    READ_PROPERTY(double, length);
    PROPERTY(double, volume); // held within 0 to 1
    PROPERTY(double, pan);    // -1 to 1
    PROPERTY(double, pitch);  // speed and pitch together
    PROPERTY(bool, looped);
    READ_PROPERTY(bool, playing);
    PROPERTY(Ref<FlxSoundGroup>, group);
    READ_PROPERTY(Ref<openfl::media::Sound>, buffer); // null for an empty sound
    bool persist = false;                             // survives a screen switch
    bool autoDestroy = false;
    Function onComplete;
    Ref<tweens::FlxTween> fadeTween;

    // `sound`: a Sound or an asset id. Replaces data, flags and callback, stops what plays.
    FlxSound* loadEmbedded(Value sound, bool looped = false, bool autoDestroy = false,
                           Function onComplete = nullptr);
    FlxSound* loadStream(String url, bool looped = false, bool autoDestroy = false,
                         Function onComplete = nullptr, Function onLoad = nullptr);
    FlxSound* play(bool forceRestart = false, double startTime = 0);
    FlxSound* pause();
    FlxSound* resume(); // only what was paused
    FlxSound* stop();
    FlxSound* fadeIn(double duration = 1, double from = 0, double to = 1, Function onComplete = nullptr);
    FlxSound* fadeOut(double duration = 1, double to = 0, Function onComplete = nullptr);
    void cleanup(bool autoDestroy, bool resetPosition = true);
    void destroy() override;
    void update(double elapsed) override;
    void onFocusLost();
    void onFocus();

    double get_time() const;
    double set_time(double value);
    double get_length() const;
    double get_volume() const { return volume_; }
    double set_volume(double value);
    double get_pan() const { return pan_; }
    double set_pan(double value);
    double get_pitch() const { return pitch_; }
    double set_pitch(double value);
    bool get_looped() const { return looped_; }
    bool set_looped(bool value);
    bool get_playing() const;
    Ref<FlxSoundGroup> get_group() const { return group_; }
    Ref<FlxSoundGroup> set_group(Ref<FlxSoundGroup> value);
    Ref<openfl::media::Sound> get_buffer() const;

    HIDDEN void updateLoudness(); // group or overall volume has changed
    HIDDEN void reachedEnd();     // told by the sound front end, once per end

  private:
    std::unique_ptr<platform::Voice> voice;
    Ref<openfl::media::Sound> data;
    Ref<FlxSoundGroup> group_;
    double volume_ = 1, pan_ = 0, pitch_ = 1;
    bool looped_ = false, paused = false, resumesWithFocus = false;
};

} // namespace flixel::sound
