#pragma once

#include "openfl/display/DisplayObject.h"

namespace flixel::system::ui {

// What shows the volume after a volume key, above the game. The game brings its own.
class FlxSoundTray : public openfl::display::Sprite {
  public:
    bool active = false; // updated only then
    virtual void show(bool silent = false) {}
    virtual void update(double milliseconds) {}
    virtual void screenCenter() {} // called on every resize
};

} // namespace flixel::system::ui
