#pragma once

#include "flixel/graphics/FlxGraphic.h"
#include "flixel/math/FlxPoint.h"
#include "flixel/math/FlxRect.h"

namespace flixel::graphics::frames {

enum class FlxFrameType { REGULAR, EMPTY };

// A rectangle of a picture and its place in the untrimmed source rectangle.
class FlxFrame : public util::IFlxDestroyable {
  public:
    explicit FlxFrame(Ref<FlxGraphic> parent, int angle = 0, bool flipX = false, bool flipY = false,
                      double duration = 0);

    Ref<FlxGraphic> parent;
    String name;
    math::FlxPoint sourceSize; // untrimmed
    math::FlxRect frame;       // on the picture, as stored
    math::FlxPoint offset;     // of the trimmed picture in the source rectangle
    int angle = 0;             // -90: stored a quarter turn clockwise; 90: the other way
    bool flipX = false, flipY = false;
    FlxFrameType type = FlxFrameType::REGULAR;

    Ref<FlxFrame> copyTo(Ref<FlxFrame> clone = nullptr) const;
    // The part inside `clip` (pixels of the source rectangle), at its old place.
    Ref<FlxFrame> clipTo(Ref<math::FlxRect> clip, Ref<FlxFrame> clipped = nullptr) const;
    Ref<openfl::display::BitmapData> paint(Ref<openfl::display::BitmapData> bitmap = nullptr,
                                           Ref<math::FlxPoint> point = nullptr,
                                           bool mergeAlpha = false) const;
    // Takes the stored rectangle to its place in the source rectangle.
    Ref<openfl::geom::Matrix> prepareMatrix(Ref<openfl::geom::Matrix> matrix = nullptr) const;
    void destroy() override;

    // A stored rectangle, and the matrix that takes it (from 0, 0) to its place in the source rectangle.
    struct Part {
        platform::Rect stored;
        platform::Matrix place;
    };
    // All of it, or what lies inside `clip`; of width 0 when nothing is left.
    HIDDEN Part part(const math::FlxRect* clip = nullptr) const;
};

} // namespace flixel::graphics::frames
