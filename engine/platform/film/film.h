#pragma once
#include "platform/graphics/image.h"

#include <memory>
#include <string>

namespace platform {

// A film that plays by itself, with its sound. It is decoded on threads of its own; everything here belongs
// to the game thread.
class Film {
  public:
    enum class State { opening, playing, paused, ended, failed };

    // A file, or an address on the web. Null, with a log line, when films can't be played here.
    // Whether this one can shows later, in its state.
    static std::unique_ptr<Film> open(const std::string& place, bool repeats);
    ~Film();
    Film(const Film&) = delete;

    void play();
    void setPaused(bool paused);
    void seek(double part);        // 0..1
    void setVolume(double volume); // 0..1

    State state() const;
    int time() const, length() const;  // milliseconds
    int width() const, height() const; // as it is to be shown; 0 until it plays

    // Copies the next picture that is due; false when there is none yet. Its size may be a little
    // larger than that of the film: the whole picture is to be shown, scaled.
    bool takePicture(Image& picture);

    // Whether any film runs. Time then goes on by itself.
    static bool anyPlays();

  private:
    Film();
    struct Parts;
    std::unique_ptr<Parts> parts;
};

} // namespace platform
