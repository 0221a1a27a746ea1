#pragma once
#include "platform/film/film.h"

#include <condition_variable>
#include <cstdint>
#include <mutex>

namespace platform {

// Keeps to the host's clock: the decoder holds each picture back until its time has come, and the game waits for
// the picture that is due. So every run shows the same, however busy the machine is.
class SteppedFilm : public Film {
  public:
    explicit SteppedFilm(bool repeats) : repeats(repeats) {}
    ~SteppedFilm() override;

    void play() override;
    void setPaused(bool paused) override;
    void seek(double part) override;
    State state() const override;
    int time() const override;
    bool takePicture(Image& picture) override;

  private:
    void showPicture() override;
    std::int64_t now() const; // microseconds of the film
    void setClock(std::int64_t time, bool runs);
    std::int64_t picturesUntilNow() const;

    const bool repeats;
    bool isRunning = false, isPatient = true;
    std::int64_t stoodAt = 0, since = 0; // when the clock was set: its time, and the host's

    std::mutex mutex; // for what follows
    std::condition_variable changed;
    std::int64_t shown = 0, due = 0; // pictures
    bool isOver = false;
};

} // namespace platform
