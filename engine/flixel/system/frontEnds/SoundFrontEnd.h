#pragma once

#include "flixel/group/FlxTypedGroup.h"
#include "flixel/sound/FlxSound.h"

namespace flixel::system::frontEnds {

// The one way to sounds and music, and to the overall volume with its keys.
class SoundFrontEnd : public Object {
  public:
    SoundFrontEnd();

    Ref<sound::FlxSound> music; // null before the first music of a run
    PROPERTY(bool, muted);
    Function volumeHandler; // told the effective volume, 0 while muted, on every change
    Array<int> volumeUpKeys{187, 107}, volumeDownKeys{189, 109}, muteKeys{48, 96}; // replaced as a whole
    bool soundTrayEnabled = true; // false: volume keys work without feedback
    Ref<sound::FlxSoundGroup> defaultMusicGroup = make<sound::FlxSoundGroup>(1);
    Ref<sound::FlxSoundGroup> defaultSoundGroup = make<sound::FlxSoundGroup>(1);
    Ref<group::GroupOf<sound::FlxSound>> list = make<group::GroupOf<sound::FlxSound>>(); // a pool
    PROPERTY(double, volume);
    String volumeUpSound = "volumeUp", volumeDownSound = "volumeDown";

    // `sound`: a loaded one or an asset id.
    void playMusic(Value music, double volume = 1, bool looped = true,
                   Ref<sound::FlxSoundGroup> group = nullptr);
    Ref<sound::FlxSound> load(Value sound = nullptr, double volume = 1, bool looped = false,
                              Ref<sound::FlxSoundGroup> group = nullptr, bool autoDestroy = false,
                              bool autoPlay = false, String url = nullptr, Function onComplete = nullptr,
                              Function onLoad = nullptr);
    Ref<sound::FlxSound> loadHelper(Ref<sound::FlxSound> sound, double volume,
                                    Ref<sound::FlxSoundGroup> group, bool autoPlay = false);
    Ref<openfl::media::Sound> cache(String id); // null for an unknown id
    void cacheAll();
    Ref<sound::FlxSound> play(Value sound, double volume = 1, bool looped = false,
                              Ref<sound::FlxSoundGroup> group = nullptr, bool autoDestroy = true,
                              Function onComplete = nullptr);
    Ref<sound::FlxSound> stream(String url, double volume = 1, bool looped = false,
                                Ref<sound::FlxSoundGroup> group = nullptr, bool autoDestroy = true,
                                Function onComplete = nullptr, Function onLoad = nullptr);
    void pause();
    void resume();
    void destroy(bool force = false); // what isn't persistent, or everything
    void destroySound(Ref<sound::FlxSound> sound);
    void toggleMuted();
    void changeVolume(double amount);
    void showSoundTray();
    void update(double elapsed);
    void onFocusLost();
    void onFocus();
    void loadSavedPrefs();

    double get_volume() const { return volume_; }
    double set_volume(double value);
    bool get_muted() const { return muted_; }
    bool set_muted(bool value);

    // The game's asset look-up, for the feedback sounds.
    HIDDEN inline static Value (*findSound)(const String& name) = nullptr;
    // Told before new music begins.
    HIDDEN inline static void (*musicChanges)() = [] {};

  private:
    Ref<sound::FlxSound> takeFromPool();
    double volume_ = 1;
    bool muted_ = false;
};

} // namespace flixel::system::frontEnds
