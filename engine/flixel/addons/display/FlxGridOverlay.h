#pragma once

#include "flixel/FlxSprite.h"

namespace flixel::addons::display {

class FlxGridOverlay {
  public:
    // A checkerboard. Each row starts with the colour that the row above does not start with.
    static Ref<FlxSprite> create(int cellWidth, int cellHeight, int width = -1, int height = -1,
                                 bool alternate = true, util::FlxColor first = 0xFFE7E6E6,
                                 util::FlxColor second = 0xFFD9D5D5);
};

} // namespace flixel::addons::display
