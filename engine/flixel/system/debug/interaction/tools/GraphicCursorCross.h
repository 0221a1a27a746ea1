#pragma once

#include "openfl/display/BitmapData.h"

namespace flixel::system::debug::interaction::tools {

// A white cross with a dark edge, for pointers.
class GraphicCursorCross : public openfl::display::BitmapData {
  public:
    GraphicCursorCross();
};

} // namespace flixel::system::debug::interaction::tools
