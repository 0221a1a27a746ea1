#pragma once
#include "platform/graphics/pixels.h"
#include <cstddef>
#include <cstdint>
#include <optional>
#include <span>
#include <string>

namespace platform {

// Pixels in memory. Colours go in and out as 0xAARRGGBB and are not premultiplied, so that what was written
// reads back exactly. Decoding and encoding may run on any thread.
class Image {
  public:
    // No side of a picture may be longer, nor may it hold more pixels than this: what lies beyond is a broken
    // or hostile file, not a sheet.
    static constexpr int maxSide = 65536;
    static constexpr std::int64_t maxPixels = std::int64_t(1) << 27;
    static bool sizeAllowed(std::int64_t width, std::int64_t height) {
        return width > 0 && height > 0 && width <= maxSide && height <= maxSide &&
               width * height <= maxPixels;
    }

    Image() = default;
    // A size that isn't allowed gives an empty image.
    Image(int width, int height, std::uint32_t argb = 0);
    // `pixels` holds width × height elements.
    Image(int width, int height, Pixels pixels);

    // Png or jpg, told apart by content. A file that can't be read or makes no sense gives nothing and one
    // log line that names it.
    static std::optional<Image> load(const std::string& path);
    static std::optional<Image> decode(std::span<const std::byte> file, const std::string& name);

    std::vector<std::byte> encodePng() const;
    // False, and a log line, when the file can't be written.
    bool savePng(const std::string& path) const;

    int width() const { return width_; }
    int height() const { return height_; }
    bool empty() const { return pixels_.empty(); }

    // Outside the picture: reads 0, writes nothing.
    std::uint32_t pixel(int x, int y) const;
    void setPixel(int x, int y, std::uint32_t argb);

    // Replaces pixels, alpha included. What lies outside either picture
    // is left out. A picture may be copied within itself.
    void fill(int x, int y, int width, int height, std::uint32_t argb);
    void copy(const Image& source, int sourceX, int sourceY, int width, int height, int x, int y);

    // Rows from the top without padding; red, green, blue, alpha one byte each, in this order.
    std::uint8_t* row(int y) {
        return reinterpret_cast<std::uint8_t*>(pixels_.data() + std::size_t(y) * width_);
    }
    const std::uint8_t* row(int y) const { return const_cast<Image*>(this)->row(y); }

  private:
    int width_ = 0, height_ = 0;
    Pixels pixels_;
};

} // namespace platform
