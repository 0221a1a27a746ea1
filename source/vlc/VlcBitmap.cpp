/*
 * Plays a platform::Film inside a Bitmap. play() opens the film; after that __enterFrame does the
 * work in each frame: it fits the size to the window, takes over a new picture, passes on the time
 * and reports changes of state through the callbacks. The first picture sets initComplete, on
 * which isPlaying and the volume in percent depend. A callback may call stop() or dispose(), which
 * drop the film, so `film` is tested again after them.
 */
#include "vlc/VlcBitmap.h"

#include "platform/numbers.h"

#include <algorithm>

namespace vlc::bitmap {

using openfl::display::BitmapData;
using State = platform::Film::State;

VlcBitmap::VlcBitmap(double width, double height, bool autoScale) : Bitmap(nullptr) {
    fitWindow();
    if (!autoScale) this->width = width, this->height = height;
}

// ---- size ----

static constexpr double SHAPE = 16.0 / 9;

double VlcBitmap::getVideoWidth() const {
    const platform::Size size = platform::host().size();
    // A window of 2000 by 900 gives 1600 by 900; one of 900 by 900 is limited by its width and
    // gives 900 by 506.25.
    return std::min<double>(size.width, size.height * SHAPE);
}
double VlcBitmap::getVideoHeight() const { return getVideoWidth() / SHAPE; }

void VlcBitmap::fitWindow() {
    window = platform::host().size();
    width = getVideoWidth(), height = getVideoHeight();
    // What lies in the game begins at the game's corner.
    x = (window.width - width) / 2 - FlxG::game->x, y = (window.height - height) / 2 - FlxG::game->y;
}

// ---- control ----

void VlcBitmap::play(String location) {
    constexpr std::string_view FILE = "file://";
    if (isDisposed) return;
    if (!location.isNull()) {
        place = location.startsWith(FILE) ? location.substr(FILE.size()) : location;
        initComplete = false;
        film = nullptr;
    }
    // After stop() the film is gone but its place is kept, so play() without a location opens it
    // anew. A film that is still open just goes on.
    if (!film && !place.isNull()) {
        trace("settin' path: " + place);
        film = platform::Film::open(place.std(), repeat != 0);
        lastState = State::opening;
        hasBegun = false;
    }
    if (film) film->play();
    else isMissing = true;
    onPlay();
}

void VlcBitmap::stop() {
    isPlaying = false;
    film = nullptr;
    onStop();
}

void VlcBitmap::pause() {
    isPlaying = false;
    if (film) film->setPaused(true);
    onPause();
}

void VlcBitmap::resume() {
    // Before the first picture nothing counts as playing, even when resumed.
    isPlaying = initComplete;
    if (film) film->setPaused(false);
    onResume();
}

void VlcBitmap::seek(double position) {
    if (film) film->seek(position);
    onSeek();
}

double VlcBitmap::set_volume(double value) {
    if (film) film->setVolume(value);
    // Remembered also without a film; showPicture() hands it on with the first picture.
    return volume_ = value;
}

double VlcBitmap::getVolume() const { return initComplete ? platform::within(0, volume_, 1) * 100 : 0; }
void VlcBitmap::setVolume(double value) {
    if (initComplete) volume = value;
}

void VlcBitmap::dispose() {
    isDisposed = true, isPlaying = false;
    film = nullptr;
    // Besides silencing the callbacks, this lets go of whatever they hold.
    for (Function* callback :
         {&onVideoReady, &onPlay, &onStop, &onPause, &onResume, &onSeek, &onProgress, &onComplete, &onError})
        *callback = nullptr;
}

// ---- every frame ----

void VlcBitmap::__enterFrame(int deltaTime) {
    const platform::Size size = platform::host().size();
    if (size.width != window.width || size.height != window.height) fitWindow();
    // The flag is cleared as it is read, so a missing film is reported once.
    if (std::exchange(isMissing, false)) return stateChanged(State::failed);
    if (!film) return;
    showPicture();
    if (!film) return; // whoever was told may have ended it
    time = film->time();
    onProgress();
    // Compared with the state reported last, so that each change is told once and not in every
    // frame.
    if (film && film->state() != lastState) stateChanged(film->state());
}

void VlcBitmap::showPicture() {
    platform::Image first;
    // Once there is a bitmap, the picture is written straight into its pixels; the local image
    // serves only for the first one.
    platform::Image& pixels = bitmapData ? bitmapData->image() : first;
    if (!film->takePicture(pixels)) return;
    // The size can change when a picture is taken. Then the bitmap's own width and height no
    // longer fit its pixels, and a new one is made from a copy.
    if (bitmapData && pixels.width() == bitmapData->width && pixels.height() == bitmapData->height) {
        bitmapData->changed();
    } else {
        bitmapData = make<BitmapData>(platform::Image(pixels));
        smoothing = true;
        // Sets the wanted size again, now for a picture with other measures.
        width = shownWidth, height = shownHeight;
    }
    if (!std::exchange(hasBegun, true)) film->setVolume(volume_); // nobody listened before
    if (initComplete) return;
    // All of this is filled in before onVideoReady, so that its owner can already read the size
    // and length.
    initComplete = isPlaying = true;
    videoWidth = film->width(), videoHeight = film->height();
    duration = length = film->length();
    onVideoReady();
}

void VlcBitmap::stateChanged(State state) {
    lastState = state;
    // Only the local state becomes a failure, which leads to onError instead of onComplete.
    // lastState keeps what the film really said, or the next frame would see a change again.
    if (state == State::ended && !hasBegun) state = State::failed; // nothing in it could be shown
    isPlaying = initComplete && state == State::playing;
    if (state == State::paused) onPause();
    if (state == State::ended) onComplete();
    if (state != State::failed) return;
    trace("VLC ERROR - File not found?");
    onError();
}

} // namespace vlc::bitmap
