#pragma once
#include "platform/area.h"
#include "platform/graphics/image.h"

#include <memory>
#include <vector>

namespace platform {

// A part of a texture that fits on the card. At inner edges it also holds the next column or row of its
// neighbour, so that smoothing shows no seam.
struct Tile {
    unsigned name = 0; // in OpenGL
    Area shown, stored;
    bool smooth = false;
};

class Texture;
using TextureRef = std::shared_ptr<Texture>;

// A picture on the graphics card, premultiplied. Shared by everybody who draws it; gone with the last
// reference. Use it on the thread of the renderer only.
//
// A picture longer than the card allows lies on several tiles behind one handle; the renderer cuts quads
// accordingly. Without a renderer a texture has a size and draws nothing, so that game logic runs anywhere.
class Texture : public std::enable_shared_from_this<Texture> {
  public:
    // Never null; an empty image gives a texture of size 0, which draws nothing. `longestTile` 0: whatever
    // the card allows.
    static TextureRef create(const Image& image, int longestTile = 0);
    // Transparent; can be drawn into when it fits on one tile.
    static TextureRef create(int width, int height, int longestTile = 0);
    // Holds whatever was in its memory before, until every part has been updated.
    static TextureRef reserve(int width, int height);
    ~Texture();
    Texture(const Texture&) = delete;

    int width() const { return width_; }
    int height() const { return height_; }

    // Takes over the given part of `image`, a picture of the texture's own size. Quads handed to the renderer
    // before are drawn with the old pixels.
    void update(const Image& image, int x, int y, int width, int height);
    void update(const Image& image) { update(image, 0, 0, width_, height_); }

    // Whether the card holds the pixels, or nobody does.
    bool onCard() const { return !tiles_.empty(); }

    // Colours are as exact as premultiplied ones can be: coarse where alpha is low.
    Image read() const;

    // How many exist: shows whether a screen leaves anything behind.
    static int living();

    // For the renderer. Null when there are several tiles, or none.
    Tile* onlyTile() { return tiles_.size() == 1 ? &tiles_[0] : nullptr; }

  private:
    friend class Batch;
    friend class Renderer;

    Texture(int width, int height, int longestTile);
    // In OpenGL, for drawing into the texture; 0 when that isn't possible.
    unsigned framebuffer();
    void upload(const Tile& tile, const Image& image, const Area& part);

    int width_ = 0, height_ = 0;
    std::vector<Tile> tiles_;
    unsigned framebuffer_ = 0; // made when the texture is first drawn into
    unsigned renderer_ = 0;    // number of the renderer whose context holds the tiles
};

} // namespace platform
