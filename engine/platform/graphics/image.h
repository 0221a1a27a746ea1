#pragma once
#include <cstddef>
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <vector>

namespace platform {

// Pixels in memory. Colours go in and out as 0xAARRGGBB and are not premultiplied, so that what was written
// reads back exactly. Decoding and encoding may run on any thread.
class Image {
  public:
    // No side of a picture may be longer, nor may it hold more pixels than this: what lies beyond is a broken
    // or hostile file, not a sheet.
    static constexpr int maxSide = 65536;
    static constexpr std::int64_t maxPixels = std::int64_t(1) << 28;

    Image() = default;
    // Sizes out of bounds give an empty image.
    Image(int width, int height, std::uint32_t argb = 0);

    // Png or jpg, told apart by content. A file that can't be read or makes no sense gives nothing and one
    // log line with `name`.
    static std::optional<Image> load(const std::string& path);
    static std::optional<Image> decode(std::span<const std::byte> file, const std::string& name);

    std::vector<std::byte> encodePng() const;
    // False, and a log line, when the file can't be written.
    bool savePng(const std::string& path) const;

    int width() const { return width_; }
    int height() const { return height_; }
    bool empty() const { return !width_; }

    // Outside the picture: reads 0, writes nothing.
    std::uint32_t pixel(int x, int y) const;
    void setPixel(int x, int y, std::uint32_t argb);

    // Replaces pixels, alpha included. What lies outside either picture is left out.
    void fill(int x, int y, int width, int height, std::uint32_t argb);
    void copy(const Image& source, int sourceX, int sourceY, int width, int height, int x, int y);

    // Rows from the top without padding; in each pixel red, green, blue, alpha one byte each, in this order.
    std::uint8_t* bytes() { return reinterpret_cast<std::uint8_t*>(pixels_.data()); }
    const std::uint8_t* bytes() const { return reinterpret_cast<const std::uint8_t*>(pixels_.data()); }
    std::uint8_t* row(int y) { return bytes() + std::size_t(y) * width_ * 4; }
    const std::uint8_t* row(int y) const { return bytes() + std::size_t(y) * width_ * 4; }

  private:
    // Leaves memory as it comes: clearing 64 MB that a decoder fills anyway takes as long as reading a sheet.
    template <class T> struct Uninitialised : std::allocator<T> {
        template <class U> struct rebind { using other = Uninitialised<U>; };
        template <class U> void construct(U* place) noexcept { ::new (static_cast<void*>(place)) U; }
        template <class U, class... Args> void construct(U* place, Args&&... args) {
            ::new (static_cast<void*>(place)) U(std::forward<Args>(args)...);
        }
    };

    bool allocate(std::int64_t width, std::int64_t height);

    int width_ = 0, height_ = 0;
    std::vector<std::uint32_t, Uninitialised<std::uint32_t>> pixels_;
};

} // namespace platform
