/*
 * Puts the next screen in place, either at once or after a wait. The static functions settle the
 * asset folder and the music and pass the target on to switchState(). As a screen, create() draws
 * the picture and loads the "songs" library, whose completion runs startLoading(). That makes the
 * counter in `callbacks`, and the intro timer and each library still to be loaded take a function
 * from it. When the last of these has been called, onLoad() switches to the target, while update()
 * reads the same counter for the bar.
 */
#include "screens/LoadingState.h"

#include "openfl/utils/Assets.h"
#include "settings/ClientPrefs.h"
#include "settings/CoolUtil.h"
#include "settings/Paths.h"
#include "song/PlaySession.h"
#include "song/StageData.h"

using openfl::media::Sound;
using openfl::utils::Assets;

// ---- the switch ----

static void stopMusicIf(bool wanted) {
    if (wanted && FlxG::sound->music) FlxG::sound->music->stop();
}

void LoadingState::loadAndSwitchState(Ref<FlxState> target, bool stopMusic) {
    switchState(getNextState(target, stopMusic));
}

// Returns the target unchanged; what matters are the effects on the asset folder and the music, so
// call it only when the switch really follows.
Ref<FlxState> LoadingState::getNextState(Ref<FlxState> target, bool stopMusic) {
    // The wish for a folder is taken and cleared in one go, so it holds for a single switch and
    // the one after falls back to "shared".
    String folder = std::exchange(StageData::forceNextDirectory, nullptr);
    if (folder.isEmpty()) folder = "shared";
    Paths::setCurrentLevel(folder);
    trace("Setting asset folder to " + folder);
    stopMusicIf(stopMusic);
    return target;
}

static Ref<Sound> trackOfSong(const char* track) {
    const String song = PlaySession::SONG.song;
    return Paths::returnSound("songs", Paths::formatToSongPath(song) + "/" + track);
}
Ref<Sound> LoadingState::getSongPath() { return trackOfSong("Inst"); }
Ref<Sound> LoadingState::getVocalPath() { return trackOfSong("Voices"); }

// ---- the screen ----

LoadingState::LoadingState(Ref<FlxState> target, bool stopMusic, String directory)
    : target(target), stopMusic(stopMusic), directory(directory) {}

void LoadingState::create() {
    const Ref<FlxSprite> backdrop = add(make<FlxSprite>());
    backdrop->makeGraphic(FlxG::width, FlxG::height, 0xFFCAFF4D);

    tembray = add(make<FlxSprite>(0, 0, Paths::image("tembray")));
    tembray->antialiasing = ClientPrefs::globalAntialiasing;
    tembray->scrollFactor.set();
    tembray->screenCenter();

    loadBar = add(make<FlxSprite>(0, FlxG::height - 20));
    loadBar->makeGraphic(FlxG::width, 10, 0xFFFF16D2);
    loadBar->screenCenter(FlxAxes::X);
    loadBar->antialiasing = ClientPrefs::globalAntialiasing;

    // `callbacks` stays null until this library has arrived, which is why update() checks it
    // before it touches the bar.
    initSongsManifest()->onComplete(Function(this, [this] { startLoading(); }));
}

void LoadingState::startLoading() {
    constexpr double FADE = 0.5;
    callbacks = make<MultiCallback>(Function(this, [this] { onLoad(); }));
    // Taken before any library is asked for: should a library complete at once, this one is still
    // open and the counter can't run out while others are being added.
    const Function introComplete = callbacks->add("introComplete");
    checkLibrary("shared");
    if (!directory.isEmpty() && directory != "shared") checkLibrary(directory);
    FlxG::camera->fade(FlxG::camera->bgColor, FADE, true);
    // The intro counts from here, 0.5 + 1 = 1.5 seconds, so the switch waits at least that long
    // even when no library has to be loaded.
    make<FlxTimer>()->start(FADE + MIN_TIME, introComplete);
}

void LoadingState::checkLibrary(String library) {
    trace(Assets::hasLibrary(library));
    // A library that is already there takes no function from the counter, so it neither delays the
    // switch nor counts in the bar.
    if (Assets::getLibrary(library)) return;
    if (!Assets::libraryPaths.exists(library)) raise("Missing library: " + library);
    Assets::loadLibrary(library)->onComplete(callbacks->add("library:" + library));
}

// Needs `callbacks`, so it can be called only after startLoading() has made the counter. A sound
// in the cache adds nothing to wait for.
void LoadingState::checkLoadSong(String path) {
    if (!Assets::cache->hasSound(path)) Assets::loadSound(path)->onComplete(callbacks->add("song:" + path));
}

void LoadingState::update(double elapsed) {
    MusicBeatState::update(elapsed);
    // The share of the extra size that survives this frame. At 1/60 s it is about 0.948, so 1.03
    // shrinks to about 1.028; from 0.32 s on the bound makes it 0 and the picture is back at 1
    // without overshooting.
    const double stays = CoolUtil::boundTo(1 - 3.125 * elapsed, 0, 1);
    const double size = controls->ACCEPT ? 1.03 : 1 + (tembray->scale.x - 1) * stays;
    tembray->scale.set(size, size);
    tembray->updateHitbox();

    if (!callbacks) return;
    // `length` is at least 1 here, since startLoading() adds the intro right after making the
    // counter. With three functions given out and one called, this is 1 - 2/3, about 0.33.
    targetShit = 1 - double(callbacks->numRemaining) / callbacks->length;
    // Covers half of the remaining distance each frame, so the bar glides to a new value instead
    // of jumping.
    loadBar->scale.x += 0.5 * (targetShit - loadBar->scale.x);
}

void LoadingState::onLoad() {
    stopMusicIf(stopMusic);
    switchState(target);
}

void LoadingState::destroy() {
    MusicBeatState::destroy();
    // The counter's function holds this screen and the screen holds the counter; letting go here
    // breaks that ring.
    callbacks = nullptr;
}

Ref<lime::app::Future> LoadingState::initSongsManifest() { return Assets::loadLibrary("songs"); }
