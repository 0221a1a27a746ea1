/*
 * Keeps pictures as premultiplied OpenGL textures, cut into overlapping tiles where the card's
 * limit demands it. The constructor lays out the tiles and reserves their memory, and `update` and
 * `read` then work tile by tile in coordinates of the whole picture. Both flush the renderer
 * first, so that collected quads are drawn before pixels are replaced or fetched. OpenGL names
 * mean something only in the context that made them, so `update`, `read` and the destructor leave
 * the card alone unless the texture's own renderer is the current one.
 */
#include "platform/graphics/texture.h"
#include "platform/graphics/premultiply.h"
#include "platform/graphics/renderer.h"
#include "platform/log.h"

#include <algorithm>
#include <atomic>
#include <epoxy/gl.h>

namespace platform {

// Counts objects, not memory on the card: textures without tiles are included.
static std::atomic<int> count;

int Texture::living() { return count; }

// Start and length of the tiles along one side. All but the last are two pixels shorter than the card allows,
// which leaves room for the neighbours' pixels.
static std::vector<std::pair<int, int>> cut(int length, int longest) {
    // With a limit of 1000, a length of 2500 gives starts 0, 998 and 1996 with lengths 998, 998
    // and 504, while a length of 1000 stays whole. When cutting, `longest` has to be above 2, or
    // the start would not advance.
    if (length <= longest) return {{0, length}};
    std::vector<std::pair<int, int>> parts;
    for (int start = 0; start < length; start += longest - 2)
        parts.emplace_back(start, std::min(longest - 2, length - start));
    return parts;
}

Texture::Texture(int width, int height, int longestTile) {
    // Stands before the early returns, because the destructor takes one off in those cases too.
    ++count;
    if (!Image::sizeAllowed(width, height)) return;
    width_ = width;
    height_ = height;
    const Renderer* renderer = Renderer::current_;
    // The size is kept without a renderer, but there are no tiles, so the loops over them do
    // nothing.
    if (!renderer) return;
    renderer_ = renderer->number_;
    // `longestTile` can only lower the card's limit, not raise it.
    int longest = longestTile ? std::min(longestTile, renderer->longestTexture_) : renderer->longestTexture_;
    for (auto [y, rows] : cut(height, longest)) {
        for (auto [x, columns] : cut(width, longest)) {
            Tile tile;
            tile.shown = {x, y, columns, rows};
            // One more pixel on each side, except at the picture's outer edges. In a picture 2500
            // wide cut at 1000, the first tile stores columns 0 to 998 and the second 997 to 1996,
            // which is exactly 1000.
            int left = std::max(0, x - 1), top = std::max(0, y - 1);
            int right = std::min(width, x + columns + 1), bottom = std::min(height, y + rows + 1);
            tile.stored = {left, top, right - left, bottom - top};
            glGenTextures(1, &tile.name);
            glBindTexture(GL_TEXTURE_2D, tile.name);
            // OpenGL's default filter for shrinking wants mipmaps, and without them the texture
            // would count as incomplete. Nearest also agrees with `smooth` being false in a new
            // tile.
            glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
            glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_NEAREST);
            // Keeps smoothing at an edge from mixing in pixels of the opposite side.
            glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
            glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
            glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, tile.stored.width, tile.stored.height, 0, GL_RGBA,
                         GL_UNSIGNED_BYTE, nullptr);
            tiles_.push_back(tile);
        }
    }
}

Texture::~Texture() {
    --count;
    // Compares numbers rather than addresses, since a later renderer may lie where an earlier one
    // was.
    if (!Renderer::current_ || Renderer::current_->number_ != renderer_) return;
    for (const Tile& tile : tiles_) glDeleteTextures(1, &tile.name);
    if (framebuffer_) glDeleteFramebuffers(1, &framebuffer_);
}

// The constructor is private, which rules out std::make_shared.
TextureRef Texture::reserve(int width, int height) { return TextureRef(new Texture(width, height, 0)); }

TextureRef Texture::create(const Image& image, int longestTile) {
    TextureRef texture(new Texture(image.width(), image.height(), longestTile));
    texture->update(image);
    return texture;
}

TextureRef Texture::create(int width, int height, int longestTile) {
    TextureRef texture(new Texture(width, height, longestTile));
    // The memory comes with whatever was there before.
    Image nothing(width, std::min(height, 256));
    // Sends the same strip of at most 256 rows again and again rather than holding a whole empty
    // picture: a tile of 600 rows takes 256, 256 and 88. The strip is as wide as the whole
    // texture, so it has enough pixels for each tile.
    for (const Tile& tile : texture->tiles_) {
        for (int y = 0; y < tile.stored.height; y += nothing.height()) {
            glBindTexture(GL_TEXTURE_2D, tile.name);
            glTexSubImage2D(GL_TEXTURE_2D, 0, 0, y, tile.stored.width,
                            std::min(nothing.height(), tile.stored.height - y), GL_RGBA, GL_UNSIGNED_BYTE,
                            nothing.row(0));
        }
    }
    return texture;
}

unsigned Texture::framebuffer() {
    // Gives the framebuffer made earlier, or 0 when there isn't exactly one tile to attach.
    if (framebuffer_ || tiles_.size() != 1) return framebuffer_;
    glGenFramebuffers(1, &framebuffer_);
    // The first call leaves the new framebuffer bound, so whoever draws next has to bind the one
    // it wants.
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer_);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, tiles_[0].name, 0);
    return framebuffer_;
}

void Texture::update(const Image& image, int x, int y, int width, int height) {
    if (image.width() != width_ || image.height() != height_)
        return log("A texture takes only pictures of its own size");
    if (!Renderer::current_ || Renderer::current_->number_ != renderer_) return;
    Renderer::current_->flush();
    for (const Tile& tile : tiles_) {
        // Cuts the part against what the tile stores, not what it shows, so a pixel near a seam
        // reaches both tiles that hold it. This also drops whatever lies outside the picture.
        int left = std::max(x, tile.stored.x), top = std::max(y, tile.stored.y);
        int right = std::min(x + width, tile.stored.x + tile.stored.width);
        int bottom = std::min(y + height, tile.stored.y + tile.stored.height);
        if (left < right && top < bottom) upload(tile, image, {left, top, right - left, bottom - top});
    }
}

// In strips that stay in the processor's cache between premultiplying and the driver's own copy.
void Texture::upload(const Tile& tile, const Image& image, const Area& part) {
    // A strip holds up to 65536 pixels, or 256 KiB: a part of 1000 by 200 goes in strips of 65,
    // 65, 65 and 5 rows. Wider parts still get one row at a time. The part must not be empty,
    // which `update` makes sure of.
    int rows = std::clamp(65536 / part.width, 1, part.height);
    std::vector<std::uint8_t, UninitialisedAllocator<std::uint8_t>> strip(std::size_t(rows) * part.width * 4);
    glBindTexture(GL_TEXTURE_2D, tile.name);
    for (int y = 0; y < part.height; y += rows) {
        rows = std::min(rows, part.height - y);
        for (int i = 0; i < rows; ++i)
            premultiply(image.row(part.y + y + i) + std::size_t(part.x) * 4,
                        &strip[std::size_t(i) * part.width * 4], std::size_t(part.width));
        // `part` counts from the corner of the picture, OpenGL from the corner of the tile.
        glTexSubImage2D(GL_TEXTURE_2D, 0, part.x - tile.stored.x, part.y - tile.stored.y + y, part.width,
                        rows, GL_RGBA, GL_UNSIGNED_BYTE, strip.data());
    }
}

Image Texture::read() const {
    Image image(width_, height_);
    if (!Renderer::current_ || Renderer::current_->number_ != renderer_) return image;
    Renderer::current_->flush();
    for (const Tile& tile : tiles_) {
        Image part(tile.stored.width, tile.stored.height);
        glBindTexture(GL_TEXTURE_2D, tile.name);
        // OpenGL 2.1 hands out only whole textures, so the tile is fetched with its borders. Where
        // tiles overlap, the later one writes over the earlier.
        glGetTexImage(GL_TEXTURE_2D, 0, GL_RGBA, GL_UNSIGNED_BYTE, part.row(0));
        image.copy(part, 0, 0, part.width(), part.height(), tile.stored.x, tile.stored.y);
    }
    // Done once, after the tiles are put together.
    if (!image.empty()) unpremultiply(image.row(0), std::size_t(width_) * height_);
    return image;
}

} // namespace platform
