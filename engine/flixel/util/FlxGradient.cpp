/*
 * Paints gradients in two steps: `along` works out a single line of colours, then each pixel takes
 * the colour at the place where it falls on the direction of the rotation. The sprite and the
 * overlay both get their picture from `createGradientBitmapData`.
 */
#include "flixel/util/FlxGradient.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <vector>

namespace flixel::util {

using openfl::display::BitmapData;

// The colours along a way of `length` pixels.
static std::vector<FlxColor> along(int length, const Array<int>& colors, int chunkSize) {
    // No colours give a transparent way, one gives an even one. The early return also keeps
    // `length - 1` from being zero below.
    std::vector<FlxColor> way(size_t(length), colors.length ? colors[0] : 0);
    if (colors.length < 2 || length < 2) return way;
    for (int i = 0; i < length; ++i) {
        // The whole division takes each pixel back to the start of its chunk. With chunks of 4, 9
        // pixels and 3 colours, pixel 6 counts as 4, so its place is 4 / 8 * 2 = 1, the second
        // colour.
        const double place = double(i / chunkSize * chunkSize) / (length - 1) * (colors.length - 1);
        // At the very end the place equals the last index; staying one below it gives a factor of
        // 1 instead of reading past the list.
        const int before = std::min(wholeNumber(place), colors.length - 2);
        way[size_t(i)] = FlxColor::interpolate(colors[before], colors[before + 1], place - before);
    }
    return way;
}

Ref<BitmapData> FlxGradient::createGradientBitmapData(int width, int height, Array<int> colors, int chunkSize,
                                                      int rotation, bool interpolate) {
    platform::Image image(std::max(width, 1), std::max(height, 1));
    const int right = image.width() - 1, bottom = image.height() - 1;
    // Rows count downwards, so 90 degrees leads from top to bottom.
    const double angle = rotation * std::numbers::pi / 180, stepX = std::cos(angle), stepY = std::sin(angle);
    // The corner where the way begins, and its length through the picture.
    const double start = std::min(stepX, 0.0) * right + std::min(stepY, 0.0) * bottom;
    // For 180 degrees and a width of 11, the start is -10 and the length 10: the rightmost pixel
    // gets place -10 + 10 = 0, the first colour.
    const double length = std::abs(stepX) * right + std::abs(stepY) * bottom;
    // One more than the distance, because the pixels at both ends count.
    const std::vector<FlxColor> way = along(int(std::lround(length)) + 1, colors, std::max(chunkSize, 1));
    for (int y = 0; y < image.height(); ++y)
        for (int x = 0; x < image.width(); ++x) {
            const long place = std::lround(x * stepX + y * stepY - start);
            // Rounding may put a corner one step outside the way, hence the clamp.
            image.setPixel(x, y, unsigned(int(way[size_t(std::clamp(place, 0l, long(way.size()) - 1))])));
        }
    return make<BitmapData>(std::move(image));
}

Ref<FlxSprite> FlxGradient::createGradientFlxSprite(int width, int height, Array<int> colors, int chunkSize,
                                                    int rotation, bool interpolate) {
    Ref<FlxSprite> sprite = make<FlxSprite>();
    sprite->pixels = createGradientBitmapData(width, height, colors, chunkSize, rotation, interpolate);
    return sprite;
}

Ref<BitmapData> FlxGradient::overlayGradientOnBitmapData(Ref<BitmapData> target, int width, int height,
                                                         Array<int> colors, int x, int y, int chunkSize,
                                                         int rotation, bool interpolate) {
    Ref<BitmapData> gradient =
        createGradientBitmapData(width, height, colors, chunkSize, rotation, interpolate);
    // The final `true` blends by alpha instead of replacing pixels; `target` itself is changed.
    target->copyPixels(gradient, make<openfl::geom::Rectangle>(0, 0, width, height),
                       make<openfl::geom::Point>(x, y), nullptr, nullptr, true);
    return target;
}

} // namespace flixel::util
