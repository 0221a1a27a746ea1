#pragma once

#include "flixel/FlxSprite.h"

namespace flixel::util {

// Pictures that go from colour to colour, alpha included. The first colour lies where the rotation starts
// from: 90 is the top, 0 the left, 180 the right. A `chunkSize` of n makes steps of n pixels.
class FlxGradient {
  public:
    static Ref<openfl::display::BitmapData> createGradientBitmapData(int width, int height, Array<int> colors,
                                                                     int chunkSize = 1, int rotation = 90,
                                                                     bool interpolate = true);
    static Ref<FlxSprite> createGradientFlxSprite(int width, int height, Array<int> colors, int chunkSize = 1,
                                                  int rotation = 90, bool interpolate = true);
    // Lays it over the picture at (x, y) and gives the picture.
    static Ref<openfl::display::BitmapData>
    overlayGradientOnBitmapData(Ref<openfl::display::BitmapData> target, int width, int height,
                                Array<int> colors, int x = 0, int y = 0, int chunkSize = 1, int rotation = 90,
                                bool interpolate = true);
};

} // namespace flixel::util
