#pragma once

#include "openfl/display/DisplayObject.h"
#include "openfl/text/TextField.h"

namespace flixel::system::ui {

// Shows the volume for a second after a volume key, above the game, and stores it.
class FlxSoundTray : public openfl::display::Sprite {
  public:
    FlxSoundTray();

    bool active = false; // shown or sliding away: updated only then
    double _timer = 0;   // seconds until it slides away
    Array<Ref<openfl::display::Bitmap>> _bars;
    int _width = 80;
    PROPERTY(double, _defaultScale);
    bool autoScale = true; // whether _defaultScale can be written
    Ref<openfl::text::TextField> text;

    void show(bool silent = false);
    void update(double milliseconds);
    void screenCenter(); // on every resize
    double get__defaultScale() const { return scale; }
    double set__defaultScale(double value);

    // The word for volume in the player's language.
    HIDDEN inline static String (*volumeText)() = nullptr;

  private:
    double scale = 2;
};

} // namespace flixel::system::ui
