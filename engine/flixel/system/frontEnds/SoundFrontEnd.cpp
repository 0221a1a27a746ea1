/*
 * Plays music through one reused object and other sounds through a pool, and holds the overall
 * volume and mute state that the mixer follows. Playing takes a free sound from the pool, loads
 * it, then sets volume and group; a sound counts as free once its exists flag is false. The calls
 * for everything at once treat the music separately because it isn't in the pool. Each update
 * collects ended voices, advances music and pool, and then looks at the volume keys.
 */
#include "flixel/system/frontEnds/SoundFrontEnd.h"

#include "flixel/FlxG.h"
#include "flixel/FlxGame.h"
#include "flixel/input/FlxKeyboard.h"
#include "flixel/util/FlxSave.h"
#include "lime/app/Application.h"
#include "openfl/media/Sound.h"
#include "openfl/utils/Assets.h"
#include "platform/numbers.h"

namespace flixel::system::frontEnds {

using sound::FlxSound;

SoundFrontEnd::SoundFrontEnd() { loadSavedPrefs(); }

// Assigns through the properties, so a stored volume is limited and reaches the mixer like one set
// by hand. A missing entry leaves the current value as it is.
void SoundFrontEnd::loadSavedPrefs() {
    if (!FlxG::save || FlxG::save->data.isNull()) return;
    if (Value saved = FlxG::save->data["volume"]; !saved.isNull()) volume = saved.toFloat();
    if (Value saved = FlxG::save->data["mute"]; !saved.isNull()) muted = saved.toBool();
}

// ---- overall volume ----

double SoundFrontEnd::set_volume(double value) {
    // The chosen volume is kept even while muted, when mixer and handler get 0; that is how
    // unmuting can bring the old volume back.
    volume_ = platform::within(0, value, 1);
    lime::app::Application::current->mixer().setVolume(muted_ ? 0 : volume_);
    volumeHandler(muted_ ? 0 : volume_);
    return volume_;
}

bool SoundFrontEnd::set_muted(bool value) {
    muted_ = value;
    lime::app::Application::current->mixer().setVolume(muted_ ? 0 : volume_);
    return value;
}

void SoundFrontEnd::toggleMuted() {
    muted = !muted;
    volumeHandler(muted ? 0 : volume);
    showSoundTray();
}

void SoundFrontEnd::changeVolume(double amount) {
    // Unmuting comes first, so that the volume setter passes on the new volume and not 0. Steps
    // past the ends are cut off: 0.95 plus 0.1 gives 1.
    muted = false;
    volume += amount;
    if (soundTrayEnabled && findSound) play(findSound(amount > 0 ? volumeUpSound : volumeDownSound), 0.5);
    showSoundTray();
}

void SoundFrontEnd::showSoundTray() {
    if (FlxG::game->soundTray && soundTrayEnabled) FlxG::game->soundTray->show(true);
}

// ---- playing ----

Ref<FlxSound> SoundFrontEnd::takeFromPool() {
    // Reuses the first sound that no longer exists and enlarges the pool when none is free.
    // Whoever holds on to a finished sound may therefore find it playing something else later.
    for (const Ref<FlxSound>& sound : list->all()) {
        if (!sound || sound->exists) continue;
        sound->revive();
        return sound;
    }
    return list->add(make<FlxSound>());
}

void SoundFrontEnd::playMusic(Value track, double volume, bool looped, Ref<sound::FlxSoundGroup> group) {
    // Announced before the old track is touched. An active track is then cleaned up, since the
    // same object is loaded with the new one.
    musicChanges();
    if (!music) music = make<FlxSound>();
    else if (music->active) music->cleanup(music->autoDestroy, true);
    music->revive();
    music->loadEmbedded(track, looped);
    music->volume = volume;
    // Lets the music outlast a destroy() without force, which spares whatever is persistent.
    music->persist = true;
    music->group = group ? group : defaultMusicGroup;
    music->play();
}

Ref<FlxSound> SoundFrontEnd::load(Value source, double volume, bool looped, Ref<sound::FlxSoundGroup> group,
                                  bool autoDestroy, bool autoPlay, String url, Function onComplete,
                                  Function onLoad) {
    // With both given, the source wins and the url is ignored; with neither, no sound is taken
    // from the pool.
    if (source.isNull() && url.isNull()) return nullptr;
    Ref<FlxSound> sound = takeFromPool();
    if (!source.isNull()) {
        sound->loadEmbedded(source, looped, autoDestroy, onComplete);
        loadHelper(sound, volume, group, autoPlay);
        // An embedded sound is loaded at once, so onLoad runs before the caller has the returned
        // sound in hand. Without a buffer it isn't called.
        if (sound->buffer) onLoad();
        return sound;
    }
    // A stream can start only when its data is there, so playing is left to this callback and
    // loadHelper below gets no autoPlay.
    sound->loadStream(url, looped, autoDestroy, onComplete, [sound, autoPlay, onLoad] {
        if (autoPlay) sound->play();
        onLoad();
    });
    return loadHelper(sound, volume, group);
}

Ref<FlxSound> SoundFrontEnd::loadHelper(Ref<FlxSound> sound, double volume, Ref<sound::FlxSoundGroup> group,
                                        bool autoPlay) {
    sound->volume = volume;
    if (autoPlay) sound->play();
    sound->group = group ? group : defaultSoundGroup;
    return sound;
}

Ref<openfl::media::Sound> SoundFrontEnd::cache(String id) {
    using openfl::utils::Assets;
    return Assets::exists(id, "SOUND") || Assets::exists(id, "MUSIC") ? Assets::getSound(id) : nullptr;
}

void SoundFrontEnd::cacheAll() {
    for (const String& id : openfl::utils::Assets::list("SOUND")) cache(id);
}

Ref<FlxSound> SoundFrontEnd::play(Value source, double volume, bool looped, Ref<sound::FlxSoundGroup> group,
                                  bool autoDestroy, Function onComplete) {
    // An unknown id turns into a null source here. The caller still gets a sound object back, so a
    // result that isn't null doesn't prove that anything plays.
    if (source.isText()) source = cache(source.text());
    Ref<FlxSound> sound = takeFromPool();
    sound->loadEmbedded(source, looped, autoDestroy, onComplete);
    loadHelper(sound, volume, group, true);
    if (autoDestroy && !sound->buffer) sound->exists = false; // else it waits for its end for ever
    return sound;
}

Ref<FlxSound> SoundFrontEnd::stream(String url, double volume, bool looped, Ref<sound::FlxSoundGroup> group,
                                    bool autoDestroy, Function onComplete, Function onLoad) {
    return load(nullptr, volume, looped, group, autoDestroy, true, url, onComplete, onLoad);
}

// ---- all at once ----

static void forPool(const SoundFrontEnd& sounds, void (*action)(FlxSound&)) {
    // Entries that are empty or no FlxSound are passed over, so the actions needn't check for
    // them.
    for (const Value& member : ListWalk(sounds.list->members))
        if (FlxSound* sound = objectAs<FlxSound>(member)) action(*sound);
}

void SoundFrontEnd::pause() {
    if (music && music->exists && music->active) music->pause();
    forPool(*this, [](FlxSound& sound) {
        if (sound.exists && sound.active) sound.pause();
    });
}

void SoundFrontEnd::resume() {
    if (music && music->exists) music->resume();
    forPool(*this, [](FlxSound& sound) {
        if (sound.exists) sound.resume();
    });
}

void SoundFrontEnd::destroySound(Ref<FlxSound> sound) {
    // The default groups must let go of the sound before it is destroyed, or they would go on
    // holding a dead one.
    defaultMusicGroup->remove(sound);
    defaultSoundGroup->remove(sound);
    sound->destroy();
}

void SoundFrontEnd::destroy(bool force) {
    if (music && (force || !music->persist)) {
        destroySound(music);
        music = nullptr;
    }
    // Walks a copy because the loop takes sounds out of the pool. Persistent ones stay unless
    // force is set.
    for (const Ref<FlxSound>& sound : list->all().copy()) {
        if (!sound || (sound->persist && !force)) continue;
        destroySound(sound);
        // Else the pool would grow with every screen that adds its own.
        list->remove(Ref<FlxBasic>(sound), true);
    }
}

void SoundFrontEnd::onFocusLost() {
    if (music) music->onFocusLost();
    forPool(*this, [](FlxSound& sound) { sound.onFocusLost(); });
}

void SoundFrontEnd::onFocus() {
    if (music) music->onFocus();
    forPool(*this, [](FlxSound& sound) { sound.onFocus(); });
}

// The loop asks the mixer until it has no ended voice left, and its cast relies on the owner of
// such a voice being a FlxSound.
void SoundFrontEnd::update(double elapsed) {
    // Ends first, of sounds in no list too.
    while (platform::Voice* ended = lime::app::Application::current->mixer().nextEnded())
        static_cast<FlxSound*>(ended->owner)->reachedEnd();
    if (music && music->active) music->update(elapsed);
    if (list && list->active) list->update(elapsed);

    // One action at most in a frame: mute goes before louder, and louder before quieter, when
    // several keys are released together.
    if (FlxG::keys->anyJustReleased(muteKeys)) toggleMuted();
    else if (FlxG::keys->anyJustReleased(volumeUpKeys)) changeVolume(0.1);
    else if (FlxG::keys->anyJustReleased(volumeDownKeys)) changeVolume(-0.1);
}

} // namespace flixel::system::frontEnds
