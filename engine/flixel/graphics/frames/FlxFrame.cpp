/*
 * Works out where a rectangle stored on a sheet belongs in its untrimmed source rectangle, and
 * cuts, copies or draws it there. whole() turns angle, offset and flips into one matrix; part()
 * narrows that to a clip, and clipTo(), paint() and prepareMatrix() all take their geometry from
 * part(). The picture itself is shared through `parent`, and only paint() reads its pixels.
 */
#include "flixel/graphics/frames/FlxFrame.h"

#include "flixel/util/FlxColor.h"

#include <algorithm>
#include <cmath>

namespace flixel::graphics::frames {

FlxFrame::FlxFrame(Ref<FlxGraphic> parent, int angle, bool flipX, bool flipY, double)
    : parent(parent), angle(angle), flipX(flipX), flipY(flipY) {}

static FlxFrame::Part whole(const FlxFrame& frame) {
    float width = float(frame.frame.width), height = float(frame.frame.height);
    platform::Matrix place;
    // The shift brings the turned box back to start at 0, 0. Stored 30 x 20 with angle -90, a
    // point (x, y) goes to (y, 30 - x), so it shows 20 wide and 30 high.
    if (frame.angle == -90) place = {0, -1, 1, 0, 0, width};
    else if (frame.angle == 90) place = {0, 1, -1, 0, height, 0};
    place.tx += float(frame.offset.x), place.ty += float(frame.offset.y);
    // Mirrors across the whole source rectangle, trimmed margins included: with a source width of
    // 100, x 10 goes to 90. The offset must therefore be in the matrix already.
    if (frame.flipX) place = platform::combine(place, {-1, 0, 0, 1, float(frame.sourceSize.x), 0});
    if (frame.flipY) place = platform::combine(place, {1, 0, 0, -1, 0, float(frame.sourceSize.y)});
    return {{float(frame.frame.x), float(frame.frame.y), width, height}, place};
}

FlxFrame::Part FlxFrame::part(const math::FlxRect* clip) const {
    Part all = whole(*this);
    if (!clip) return all;
    // The matrix only turns by quarters and mirrors, so boxes stay boxes, and its transpose turns back.
    const platform::Matrix& m = all.place;
    float farX = m.a * all.stored.width + m.c * all.stored.height + m.tx;
    float farY = m.b * all.stored.width + m.d * all.stored.height + m.ty;
    float left = std::max(std::min(m.tx, farX), float(clip->x)),
          top = std::max(std::min(m.ty, farY), float(clip->y));
    float right = std::min(std::max(m.tx, farX), float(clip->x + clip->width));
    float bottom = std::min(std::max(m.ty, farY), float(clip->y + clip->height));
    // Boxes that merely touch count as empty. Written as a negation, the test also sends NaN this
    // way.
    if (!(left < right && top < bottom)) return {};
    // Both corners go back to stored coordinates. Stored 30 x 20 with angle -90 and no offset, the
    // top 10 rows shown give u from 20 to 30 and v from 0 to 20. The braces matter: that overload
    // of minmax returns values, while the one for two arguments would return references to dead
    // temporaries.
    auto [fromU, toU] =
        std::minmax({m.a * (left - m.tx) + m.b * (top - m.ty), m.a * (right - m.tx) + m.b * (bottom - m.ty)});
    auto [fromV, toV] =
        std::minmax({m.c * (left - m.tx) + m.d * (top - m.ty), m.c * (right - m.tx) + m.d * (bottom - m.ty)});
    Part cut{{all.stored.x + fromU, all.stored.y + fromV, toU - fromU, toV - fromV}, m};
    // The matrix starts from the corner of the cut, so that corner's own shift is added. In the
    // example above ty goes from 30 to 10.
    cut.place.tx += m.a * fromU + m.c * fromV;
    cut.place.ty += m.b * fromU + m.d * fromV;
    return cut;
}

Ref<FlxFrame> FlxFrame::copyTo(Ref<FlxFrame> clone) const {
    if (!clone) clone = make<FlxFrame>(parent);
    clone->parent = parent;
    clone->name = name;
    clone->sourceSize = sourceSize;
    clone->frame.set(frame.x, frame.y, frame.width, frame.height);
    clone->offset = offset;
    clone->angle = angle;
    clone->flipX = flipX, clone->flipY = flipY;
    clone->type = type;
    return clone;
}

Ref<FlxFrame> FlxFrame::clipTo(Ref<math::FlxRect> clip, Ref<FlxFrame> clipped) const {
    Part cut = part(clip.get()); // before the copy, which may go into this very frame
    clipped = copyTo(clipped);
    if (cut.stored.width <= 0) {
        // Name and source size stay, so an empty frame still takes up its full space; paint()
        // draws nothing for this type.
        clipped->type = FlxFrameType::EMPTY;
        clipped->frame.set(frame.x, frame.y, 0, 0);
        clipped->offset.set();
        return clipped;
    }
    const platform::Matrix& m = cut.place;
    float left = std::min(m.tx, m.a * cut.stored.width + m.c * cut.stored.height + m.tx);
    float top = std::min(m.ty, m.b * cut.stored.width + m.d * cut.stored.height + m.ty);
    float width = std::abs(m.a * cut.stored.width + m.c * cut.stored.height);
    float height = std::abs(m.b * cut.stored.width + m.d * cut.stored.height);
    clipped->frame.set(cut.stored.x, cut.stored.y, cut.stored.width, cut.stored.height);
    // whole() will mirror this offset again, so it is stored unmirrored. With source width 100 and
    // flipX, a part shown at 20 with width 30 gets offset 50, and 50 to 80 mirrors back to 20 to
    // 50.
    clipped->offset.set(flipX ? sourceSize.x - left - width : left,
                        flipY ? sourceSize.y - top - height : top);
    return clipped;
}

Ref<openfl::display::BitmapData> FlxFrame::paint(Ref<openfl::display::BitmapData> bitmap,
                                                 Ref<math::FlxPoint> point, bool mergeAlpha) const {
    using namespace openfl;
    if (!bitmap)
        bitmap = make<display::BitmapData>(wholeNumber(sourceSize.x), wholeNumber(sourceSize.y), true,
                                           util::FlxColor::TRANSPARENT);
    if (!parent || !parent->bitmap || type == FlxFrameType::EMPTY) return bitmap;
    Part all = part();
    const platform::Image& sheet = parent->bitmap->read();
    Ref<display::BitmapData> turned = make<display::BitmapData>(
        wholeNumber(sourceSize.x), wholeNumber(sourceSize.y), true, util::FlxColor::TRANSPARENT);
    platform::Image& image = turned->image();
    for (int v = 0; v < int(all.stored.height); ++v) {
        for (int u = 0; u < int(all.stored.width); ++u) {
            // Pixel centres are mapped, not corners: mirrored in a width of 10, column 0 lands at
            // 9.5 and so in column 9, where its corner would give 10, outside the picture.
            float x = float(u) + .5f, y = float(v) + .5f;
            image.setPixel(wholeNumber(std::floor(all.place.a * x + all.place.c * y + all.place.tx)),
                           wholeNumber(std::floor(all.place.b * x + all.place.d * y + all.place.ty)),
                           sheet.pixel(int(all.stored.x) + u, int(all.stored.y) + v));
        }
    }
    bitmap->copyPixels(turned, turned->rect, make<geom::Point>(point ? point->x : 0, point ? point->y : 0),
                       nullptr, nullptr, mergeAlpha);
    return bitmap;
}

Ref<openfl::geom::Matrix> FlxFrame::prepareMatrix(Ref<openfl::geom::Matrix> matrix) const {
    if (!matrix) matrix = make<openfl::geom::Matrix>();
    platform::Matrix m = part().place;
    matrix->setTo(m.a, m.b, m.c, m.d, m.tx, m.ty);
    return matrix;
}

// Lets go of the picture and leaves the numbers; paint() then returns its bitmap without drawing.
void FlxFrame::destroy() { parent = nullptr; }

} // namespace flixel::graphics::frames
