/*
 * Paints an 11 by 11 pointer picture on a transparent ground, as two crossing bars drawn twice.
 */
#include "flixel/system/debug/interaction/tools/GraphicCursorCross.h"

#include "flixel/util/FlxColor.h"

namespace flixel::system::debug::interaction::tools {

GraphicCursorCross::GraphicCursorCross() : BitmapData(11, 11, true, util::FlxColor::TRANSPARENT) {
    platform::Image& picture = image();
    for (auto [edge, colour] : {std::pair(0, util::FlxColor::BLACK), std::pair(1, util::FlxColor::WHITE)}) {
        // Black bars measure 11 by 3; white ones, inset by 1, measure 9 by 1 and leave a black
        // rim.
        int length = 11 - 2 * edge, width = 3 - 2 * edge;
        picture.fill(edge, 4 + edge, length, width, colour);
        picture.fill(4 + edge, edge, width, length, colour);
    }
}

} // namespace flixel::system::debug::interaction::tools
