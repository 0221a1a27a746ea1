/*
 * Lays a film over the game and clears up after it. The constructor ties the callbacks of
 * VlcBitmap and the focus signals to this object, and playVideo pauses the music if asked and
 * starts the film. From then on __enterFrame watches for a skip, too long a wait or a change of
 * screen. finishVideo ends the film and runs finishCallback, while dispose alone ends it silently.
 */
#include "vlc/MP4Handler.h"

#include "platform/graphics/renderer.h"
#include "runtime/std/Sys.h"

namespace vlc {

MP4Handler::MP4Handler(double width, double height, bool autoScale) : VlcBitmap(width, height, autoScale) {
    onVideoReady = [this] {
        trace("Video loaded!");
        readyCallback();
    };
    // A film that fails ends like one that is over, so whoever waits for finishCallback goes on in
    // both cases.
    onComplete = onError = [this] { finishVideo(); };
    // Kept in fields because dispose() must hand the same functions to remove().
    focusLost = Function(this, [this] { pause(); });
    focusGained = Function(this, [this] { resume(); });
    FlxG::signals->focusLost->add(focusLost);
    FlxG::signals->focusGained->add(focusGained);
    FlxG::addChildBelowMouse(this);
}

void MP4Handler::playVideo(String path, bool repeat, bool pauseMusic) {
    // Stays false when there is no music; dispose() goes by it when it resumes the music.
    this->pauseMusic = pauseMusic && FlxG::sound->music;
    if (this->pauseMusic) FlxG::sound->music->pause();
    this->repeat = repeat ? -1 : 0;
    play(path);
}

String MP4Handler::checkFile(String name) const {
    if (name.contains("://")) return name;
    return "file://" + (name.startsWith("/") ? name : Sys::getCwd() + "/" + name);
}

void MP4Handler::dispose() {
    if (isDisposed) return;
    if (pauseMusic && FlxG::sound->music) FlxG::sound->music->resume();
    FlxG::signals->focusLost->remove(focusLost);
    FlxG::signals->focusGained->remove(focusGained);
    focusLost = focusGained = nullptr; // they hold this film
    VlcBitmap::dispose();
    FlxG::removeChild(this);
}

void MP4Handler::finishVideo() {
    dispose();
    // Taken out of its field before it runs, so that it can't run a second time. The film has
    // already left the game by then.
    std::exchange(finishCallback, nullptr)();
}

void MP4Handler::__enterFrame(int deltaTime) {
    using flixel::input::keyboard::FlxKeyList;
    if (isDisposed) return;
    // The screen that began the film is gone, so finishCallback doesn't run.
    if (FlxG::state != screen) return dispose();
    // A game volume of 0.5 plays the film at 0.9. Zero and muted are handled apart, or the added
    // 0.4 would still be heard.
    volume = FlxG::sound->muted || FlxG::sound->volume <= 0 ? 0 : FlxG::sound->volume + 0.4;
    VlcBitmap::__enterFrame(deltaTime);

    constexpr int LONGEST_WAIT = 10'000;
    // Counts only between play() and the first picture. Above 10 seconds the film is given up.
    if (wasOpened() && !initComplete) waited += deltaTime;
    const FlxKeyList& pressed = *FlxG::keys->justPressed;
    const bool isSkipped = isPlaying && (pressed["ENTER"] || pressed["SPACE"]);
    if (isSkipped || waited > LONGEST_WAIT) finishVideo();
}

// One that fills the window stands on black, whatever the window's shape.
void MP4Handler::render(platform::Renderer& renderer, const openfl::geom::Matrix& world,
                        const openfl::geom::ColorTransform& colours) {
    const double across = bitmapData ? Bitmap::get_width() : width,
                 down = bitmapData ? Bitmap::get_height() : height;
    // The margin of one pixel allows for rounding. A smaller film gets no black, and the game
    // stays visible around it.
    if (wasOpened() && across > getVideoWidth() - 1 && down > getVideoHeight() - 1) {
        const platform::Size window = platform::host().size();
        renderer.draw({.source = {0, 0, float(window.width), float(window.height)},
                       .multiplier = {0, 0, 0, float(colours.alphaMultiplier)}});
    }
    VlcBitmap::render(renderer, world, colours);
}

} // namespace vlc
