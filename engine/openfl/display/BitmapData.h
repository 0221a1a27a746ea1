#pragma once

#include "flixel/util/FlxColor.h"
#include "openfl/display/BlendMode.h"
#include "openfl/geom/Geometry.h"
#include "platform/graphics/texture.h"

namespace openfl::display {

class DisplayObject;

// A picture that code can read, paint and draw. Its pixels live in memory, on the card, or both, and move only
// when somebody asks for them.
class BitmapData : public Object {
  public:
    BitmapData(int width, int height, bool transparent = true, flixel::util::FlxColor fillColor = flixel::util::FlxColor::WHITE);
    HIDDEN explicit BitmapData(platform::Image image);
    HIDDEN explicit BitmapData(platform::TextureRef texture);

    static Ref<BitmapData> fromFile(String path); // null when it can't be decoded

    READ_PROPERTY(int, width);
    READ_PROPERTY(int, height);
    int get_width() const { return width_; }
    int get_height() const { return height_; }

    void fillRect(Ref<geom::Rectangle> rect, flixel::util::FlxColor colour); // replaces, alpha included
    flixel::util::FlxColor getPixel32(int x, int y);                         // 0 outside
    void setPixel32(int x, int y, flixel::util::FlxColor colour);
    void copyPixels(Ref<BitmapData> source, Ref<geom::Rectangle> rect, Ref<geom::Point> point,
                    Ref<BitmapData> alphaSource = nullptr, Ref<geom::Point> alphaPoint = nullptr, bool mergeAlpha = false);
    // `source`: a BitmapData or a display object, drawn in its own coordinates.
    void draw(Ref<Object> source, Ref<geom::Matrix> matrix = nullptr, Ref<geom::ColorTransform> colorTransform = nullptr,
              BlendMode blendMode = BlendMode::NORMAL, Ref<geom::Rectangle> clipRect = nullptr, bool smoothing = false);
    HIDDEN void setPixels(const geom::Rectangle& rect, const uint8_t* bytes, size_t size);
    Ref<BitmapData> clone();
    void dispose();

    HIDDEN const platform::TextureRef& texture(); // uploads what was painted
    HIDDEN platform::Image& image();              // reads it back when need be; call changed() after painting
    HIDDEN void changed() { uploaded = false; }

  protected:
    int width_ = 0, height_ = 0;
    platform::Image pixels;
    platform::TextureRef texture_;
    bool uploaded = false;
};

} // namespace openfl::display
