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

    // A file, or an address on the web. Null, with a log line, when films can't be played here, or when more of
    // them are open than any song needs.
    // Whether this one can shows later, in its state.
    static std::unique_ptr<Film> open(const std::string& place, bool repeats);
    virtual ~Film();
    Film(const Film&) = delete;

    virtual void play();
    virtual void setPaused(bool paused);
    virtual void seek(double part); // 0..1
    void setVolume(double volume);  // 0..1

    virtual State state() const;
    virtual int time() const;          // milliseconds
    int length() const;                // the same
    int width() const, height() const; // as it is to be shown; 0 until it plays
    double picturesPerSecond() const;  // likewise

    // Copies the next picture that is due; false when there is none yet. Its size may be a little
    // larger than that of the film: the whole picture is to be shown, scaled.
    virtual bool takePicture(Image& picture);

  protected:
    Film();
    virtual void showPicture(); // called on a thread of the decoder
    void close();               // ends its threads

  private:
    struct Parts;
    std::unique_ptr<Parts> parts;
    inline static int count = 0;
};

} // namespace platform
