#pragma once

#include "openfl/text/TextField.h"
#include "prelude.h"

namespace kavo {

// The info display in a corner of the window: frame rate, memory, engine version. It lies beside the game, so
// no filter touches it, and it outlives every screen.
class FPS : public openfl::text::TextField {
  public:
    explicit FPS(double x = 3, double y = 3, FlxColor color = FlxColor::WHITE); // y follows the preferences

    HIDDEN inline static Ref<FPS> shown; // the one of the game

    int currentFPS = 0;
    int cacheCount = 0;     // frames of the last second, as they were in the frame before
    double currentTime = 0; // milliseconds of all frames
    Array<double> times;    // of the frames of the last second
    PROPERTY(bool, visibility);
    Array<Ref<openfl::text::TextField>> borders; // black copies around the text
    int borderSize = 2;
    PROPERTY(bool, rainbowEnabled);
    String templateText = "";
    double hue = 0; // degrees

    void updateFromPrefs();
    void updatePosition();
    void doRainbowThing();
    void __enterFrame(int deltaTime) override;

    bool get_visibility() const { return visible; }
    bool set_visibility(bool value);
    bool get_rainbowEnabled() const { return rainbowEnabled_; }
    bool set_rainbowEnabled(bool value);

  private:
    void showNumbers();
    double shownTime = 0; // when the numbers were written
    bool rainbowEnabled_ = false;
};

} // namespace kavo
