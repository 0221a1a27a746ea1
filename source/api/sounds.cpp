/*
 * Plays and controls music and sounds for scripts. playSound files a sound under its tag in the
 * song's modchartSounds, where the other functions find it until it ends or is stopped. Two
 * lookups decide what an empty tag means: tagged gives null, so the call does nothing, and
 * taggedOrMusic gives the music, which serves fading and volume.
 */
#include "api/lookup.h"
#include "settings/CoolUtil.h"
#include "settings/Paths.h"

// Music, and sounds under tags. Where a function takes no tag or an empty one, it means the music.

using namespace api;

namespace {

// An empty tag returns before play() is called, so no song has to run for it.
Ref<FlxSound> tagged(const String& tag) { return tag.isEmpty() ? nullptr : play()->modchartSounds[tag]; }
Ref<FlxSound> taggedOrMusic(const String& tag) { return tag.isEmpty() ? FlxG::sound->music : tagged(tag); }

// For what the music must be there for, unlike a tagged sound.
Ref<FlxSound> toFade(const String& tag) {
    // Fading music that isn't there raises an error; an unknown tag gives null and is passed over
    // by the callers.
    if (tag.isEmpty() && !FlxG::sound->music) throwNullReference();
    return taggedOrMusic(tag);
}

void playMusic(String name, std::optional<double> volume, bool loop) {
    FlxG::sound->playMusic(Paths::music(name), volume.value_or(1), loop);
}

void playSound(String name, std::optional<double> volume, String tag) {
    if (tag.isEmpty()) {
        // Kept under no tag, so the functions below can't reach it.
        FlxG::sound->play(Paths::sound(name), volume.value_or(1));
        return;
    }
    // "hit.1" is filed as "hit1", and that is the tag onSoundFinished gets and later calls must
    // use.
    tag = tag.replace(".", "");
    // Stopped before its entry is overwritten; it would otherwise play on with no tag to reach it.
    if (const Ref<FlxSound> old = play()->modchartSounds[tag]) old->stop();
    // The entry goes before the hook is called, so a script can start a new sound under the same
    // tag in onSoundFinished without losing it.
    const Function finished = [tag] {
        play()->modchartSounds.remove(tag);
        play()->callOnLuas("onSoundFinished", {tag});
    };
    play()->modchartSounds.set(
        tag, FlxG::sound->play(Paths::sound(name), volume.value_or(1), false, nullptr, true, finished));
}

void stopSound(String tag) {
    const Ref<FlxSound> sound = tagged(tag);
    if (!sound) return;
    sound->stop();
    play()->modchartSounds.remove(tag);
}
void pauseSound(String tag) {
    if (const Ref<FlxSound> sound = tagged(tag)) sound->pause();
}
void resumeSound(String tag) {
    if (const Ref<FlxSound> sound = tagged(tag)) sound->play();
}

void soundFadeIn(String tag, double duration, double from, std::optional<double> to) {
    if (const Ref<FlxSound> sound = toFade(tag)) sound->fadeIn(duration, from, to.value_or(1));
}
void soundFadeOut(String tag, double duration, double to) {
    if (const Ref<FlxSound> sound = toFade(tag)) sound->fadeOut(duration, to);
}
void soundFadeCancel(String tag) {
    const Ref<FlxSound> sound = toFade(tag);
    // There may be no tween, as when the sound was never faded.
    if (sound && sound->fadeTween) sound->fadeTween->cancel();
}

double getSoundVolume(String tag) {
    const Ref<FlxSound> sound = taggedOrMusic(tag);
    return sound ? sound->volume : 0;
}
void setSoundVolume(String tag, double volume) {
    if (const Ref<FlxSound> sound = taggedOrMusic(tag)) sound->volume = volume;
}

double getSoundTime(String tag) {
    const Ref<FlxSound> sound = tagged(tag);
    return sound ? sound->time : 0;
}
void setSoundTime(String tag, double time) {
    const Ref<FlxSound> sound = tagged(tag);
    if (!sound) return;
    // Remembered because the pause before the jump clears it; a sound that was paused stays so at
    // its new time.
    const bool wasPlaying = sound->playing;
    sound->pause();
    sound->time = time;
    if (wasPlaying) sound->play();
}

// False again once the sound has finished or been stopped, as its entry is gone.
bool luaSoundExists(String tag) { return play()->modchartSounds.exists(tag); }

void musicFadeIn(TembraLua& script, double duration, double from, std::optional<double> to) {
    // The null tag makes soundFadeIn choose the music.
    soundFadeIn(nullptr, duration, from, to);
    script.luaTrace("musicFadeIn is deprecated! Use soundFadeIn instead.", false, true);
}
void musicFadeOut(TembraLua& script, double duration, double to) {
    soundFadeOut(nullptr, duration, to);
    script.luaTrace("musicFadeOut is deprecated! Use soundFadeOut instead.", false, true);
}

// ---- Ahead of use ----

void precacheImage(String name) { Paths::returnGraphic(name); }
void precacheSound(String name) { CoolUtil::precacheSound(name); }
void precacheMusic(String name) { CoolUtil::precacheMusic(name); }

const LuaFunctions functions = {
    {"playMusic", lua::bind<playMusic>},           {"playSound", lua::bind<playSound>},
    {"stopSound", lua::bind<stopSound>},           {"pauseSound", lua::bind<pauseSound>},
    {"resumeSound", lua::bind<resumeSound>},       {"soundFadeIn", lua::bind<soundFadeIn>},
    {"soundFadeOut", lua::bind<soundFadeOut>},     {"soundFadeCancel", lua::bind<soundFadeCancel>},
    {"getSoundVolume", lua::bind<getSoundVolume>}, {"setSoundVolume", lua::bind<setSoundVolume>},
    {"getSoundTime", lua::bind<getSoundTime>},     {"setSoundTime", lua::bind<setSoundTime>},
    {"luaSoundExists", lua::bind<luaSoundExists>}, {"musicFadeIn", lua::bind<musicFadeIn>},
    {"musicFadeOut", lua::bind<musicFadeOut>},     {"precacheImage", lua::bind<precacheImage>},
    {"precacheSound", lua::bind<precacheSound>},   {"precacheMusic", lua::bind<precacheMusic>},
};

} // namespace
