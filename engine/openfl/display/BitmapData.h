#pragma once

#include "openfl/display/BlendMode.h"
#include "openfl/geom/Geometry.h"
#include "platform/graphics/pending_image.h"
#include "platform/graphics/texture.h"

namespace openfl::display {

class DisplayObject;

// A picture that code can read, paint and draw. Its pixels live in memory, on the card, or both, and move
// only when somebody asks for them. A plain one is just a colour and a size until it is painted on.
class BitmapData : public Object {
  public:
    BitmapData(int width, int height, bool transparent = true, int fillColor = 0xFFFFFFFF);
    HIDDEN explicit BitmapData(platform::Image image);
    HIDDEN explicit BitmapData(platform::PendingImage image);
    HIDDEN explicit BitmapData(platform::TextureRef texture);

    static Ref<BitmapData> fromFile(String path); // null when it can't be decoded

    READ_PROPERTY(int, width);
    READ_PROPERTY(int, height);
    READ_PROPERTY(Ref<geom::Rectangle>, rect);
    int get_width() const { return width_; }
    int get_height() const { return height_; }
    Ref<geom::Rectangle> get_rect() const { return make<geom::Rectangle>(0, 0, width_, height_); }

    void fillRect(Ref<geom::Rectangle> rect, int colour); // replaces, alpha included
    int getPixel32(int x, int y);                         // 0 outside
    void setPixel32(int x, int y, int colour);
    void copyPixels(Ref<BitmapData> source, Ref<geom::Rectangle> rect, Ref<geom::Point> point,
                    Ref<BitmapData> alphaSource = nullptr, Ref<geom::Point> alphaPoint = nullptr,
                    bool mergeAlpha = false);
    // `source`: a BitmapData or a display object, drawn in its own coordinates.
    void draw(Ref<Object> source, Ref<geom::Matrix> matrix = nullptr,
              Ref<geom::ColorTransform> colorTransform = nullptr, BlendMode blendMode = BlendMode::NORMAL,
              Ref<geom::Rectangle> clipRect = nullptr, bool smoothing = false);
    // Rows of 32-bit pixels, alpha first.
    HIDDEN void setPixels(const geom::Rectangle& rect, const uint8_t* bytes, size_t size);
    Ref<BitmapData> clone();
    void dispose();

    // Gives the quad this picture, or its plain colour. `source` is in pixels of the picture.
    HIDDEN void dress(platform::Quad& quad);
    HIDDEN const platform::TextureRef& texture(); // uploads what was painted
    // Uploads as much as fits into a frame, ahead of need. False when there is nothing left, or nothing yet.
    HIDDEN bool sendPart();
    HIDDEN const platform::Image& read();
    HIDDEN platform::Image& image(); // to paint on; call changed() afterwards
    HIDDEN void changed() { changed(0, 0, width_, height_); }
    HIDDEN void changed(int x, int y, int width, int height);

    // A picture that looks like `original` for as long as nobody paints on it, and costs nothing until then.
    HIDDEN static Ref<BitmapData> lazyCopy(Ref<BitmapData> original);
    HIDDEN bool isPaintedCopy() const { return !original; }

  private:
    bool isPlain() const {
        return !original && !texture_ && pixels.empty() && !decoding.valid() && width_ > 0;
    }

    void makeTexture();
    void send(int rows);
    void takeRoom() { room.take(size_t(width_) * size_t(height_) * 4); }

    int width_ = 0, height_ = 0;
    Room::Media room;
    int plainColour = 0;
    platform::Image pixels;                // empty while the picture is plain, or only on the card
    std::future<platform::Image> decoding; // of the pixels, until somebody needs them
    platform::TextureRef texture_;
    platform::Area unsent; // the part that was painted since the last upload
    bool painted = false;  // by code, which will want to go on
    Ref<BitmapData> original;
};

} // namespace openfl::display
