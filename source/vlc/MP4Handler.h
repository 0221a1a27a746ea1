#pragma once

#include "vlc/VlcBitmap.h"

namespace vlc {

// Shows a film over the game until it is over or the player skips it with Enter or Space. It belongs to the
// screen on which it began, and goes with it.
class MP4Handler : public bitmap::VlcBitmap {
  public:
    MP4Handler(double width = 320, double height = 240, bool autoScale = true);

    Function readyCallback, finishCallback;
    bool pauseMusic = false; // while the film runs

    void playVideo(String path, bool repeat = false, bool pauseMusic = false);
    String checkFile(String name) const; // as an address, which play() takes too
    void finishVideo();
    void dispose() override; // it leaves the game, too

    void __enterFrame(int deltaTime) override;
    void render(platform::Renderer& renderer, const openfl::geom::Matrix& world,
                const openfl::geom::ColorTransform& colours) override;

  private:
    Ref<FlxState> screen = FlxG::state;
    Function focusLost, focusGained;
    int waited = 0; // milliseconds for the first picture
};

} // namespace vlc
