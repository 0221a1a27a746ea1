/*
 * Runs a film by the host's clock instead of the decoder's speed. takePicture works out from the
 * clock how many pictures are due and waits until showPicture has let that many through;
 * showPicture in turn holds the decoder back until one more is due. They meet over `shown` and
 * `due` under the mutex, while the clock is read before locking.
 */
#include "platform/film/stepped_film.h"
#include "platform/host.h"

#include <algorithm>
#include <chrono>

namespace platform {

SteppedFilm::~SteppedFilm() {
    {
        // A showPicture that still waits must be let go before close, even though its picture
        // isn't due.
        std::lock_guard lock(mutex);
        isOver = true;
    }
    changed.notify_all();
    close();
}

// ---- its clock ----

std::int64_t SteppedFilm::now() const { return isRunning ? stoodAt + host().now() - since : stoodAt; }

void SteppedFilm::setClock(std::int64_t time, bool runs) {
    stoodAt = time, since = host().now(), isRunning = runs;
}

void SteppedFilm::play() {
    Film::play();
    setClock(now(), true);
}

void SteppedFilm::setPaused(bool paused) { setClock(now(), !paused); }

void SteppedFilm::seek(double part) {
    Film::seek(part);
    setClock(std::int64_t(length() * part * 1000), isRunning);
    const std::int64_t pictures = picturesUntilNow();
    std::lock_guard lock(mutex);
    // After a jump back `shown` would otherwise lie above `due` and hold the decoder until the
    // clock caught up.
    shown = due = pictures;
}

int SteppedFilm::time() const {
    const int time = int(now() / 1000), end = std::max(length(), 1);
    return repeats ? time % end : std::min(time, end);
}

Film::State SteppedFilm::state() const {
    const State decoder = Film::state();
    if (decoder == State::opening || decoder == State::failed) return decoder;
    const bool isAtEnd = length() > 0 ? now() / 1000 >= length() : decoder == State::ended;
    if (isAtEnd && !repeats) return State::ended;
    return isRunning ? State::playing : State::paused;
}

// ---- its pictures ----

std::int64_t SteppedFilm::picturesUntilNow() const {
    // The first picture is due at time 0. At 25 a second, 100000 microseconds give 1 + 2 = 3.
    return 1 + std::int64_t(double(now()) * picturesPerSecond() / 1e6);
}

void SteppedFilm::showPicture() {
    std::unique_lock lock(mutex);
    changed.wait(lock, [this] { return isOver || shown < due; });
    Film::showPicture();
    ++shown;
    changed.notify_all();
}

bool SteppedFilm::takePicture(Image& picture) {
    using namespace std::chrono_literals;
    const auto latest = std::chrono::steady_clock::now() + 10s;
    for (bool isThere = false; !isThere && isPatient;) {
        const std::int64_t pictures = picturesUntilNow();
        std::unique_lock lock(mutex);
        due = pictures;
        changed.notify_all();
        isThere = changed.wait_for(lock, 5ms, [this] { return shown >= due; });
        const State decoder = Film::state();
        // Once patience is lost, through the 10 seconds or a decoder state past playing, later
        // calls take what is there without waiting.
        isPatient = decoder <= State::playing && std::chrono::steady_clock::now() < latest;
    }
    return Film::takePicture(picture);
}

} // namespace platform
