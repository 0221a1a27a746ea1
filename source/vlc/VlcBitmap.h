#pragma once

#include "openfl/display/DisplayObject.h"
#include "platform/film/film.h"
#include "platform/host.h"
#include "prelude.h"

namespace vlc::bitmap {

// A film as a display object: as large as the window allows in 16:9, in its middle.
class VlcBitmap : public openfl::display::Bitmap {
  public:
    VlcBitmap(double width = 320, double height = 240, bool autoScale = true);

    int videoWidth = 0, videoHeight = 0, repeat = 0; // repeat: -1 for ever
    int time = 0;                                    // milliseconds
    double duration = 0, length = 0;                 // the same
    bool initComplete = false, isPlaying = false, isDisposed = false;
    PROPERTY(double, volume); // 0..1
    Function onVideoReady, onPlay, onStop, onPause, onResume, onSeek, onProgress, onComplete, onError;

    void play(String location = nullptr); // a file or an address; null: the one that is open
    void stop();
    void pause();
    void resume();
    void seek(double position); // 0..1
    virtual void dispose();     // for good, without any further call
    int getTime() const { return film ? film->time() : 0; }
    double getFPS() const { return film && initComplete ? film->picturesPerSecond() : 0; }
    double getVolume() const; // 0..100, once it can be heard
    void setVolume(double value);
    double getVideoWidth() const, getVideoHeight() const; // of the largest 16:9 picture in the window

    double get_volume() const { return volume_; }
    double set_volume(double value);
    double get_width() const override { return shownWidth; }
    double get_height() const override { return shownHeight; }
    double set_width(double value) override { return Bitmap::set_width(shownWidth = value); }
    double set_height(double value) override { return Bitmap::set_height(shownHeight = value); }
    void __enterFrame(int deltaTime) override;

  protected:
    bool wasOpened() const { return !place.isNull(); }

  private:
    void fitWindow();
    void showPicture();
    void stateChanged(platform::Film::State state);

    std::unique_ptr<platform::Film> film;
    platform::Film::State lastState = platform::Film::State::opening;
    String place;                // of the film, also after stop()
    bool hasBegun = false;       // to show pictures
    bool isMissing = false;      // told in the next frame, when its owner listens
    platform::Size window{0, 0}; // for which it was fitted
    double shownWidth = 0, shownHeight = 0, volume_ = 1;
};

} // namespace vlc::bitmap
