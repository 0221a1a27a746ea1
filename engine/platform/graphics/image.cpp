/*
 * Keeps a picture in memory, loads and saves it, and edits its pixels. Colours pass through
 * swapRedBlue on the way in and again on the way out. load reads a file and hands it to decode,
 * which picks the png or jpg reader; savePng goes through encodePng. fill and copy first cut their
 * boxes with clip and then work row by row without further checks.
 */
#include "platform/graphics/image.h"
#include "platform/files/files.h"
#include "platform/graphics/jpg.h"
#include "platform/graphics/png.h"
#include "platform/log.h"

#include <algorithm>
#include <cstring>

namespace platform {

// 0xAARRGGBB to the order in memory (as one little-endian number) and back: red and blue change places.
static std::uint32_t swapRedBlue(std::uint32_t colour) {
    // Alpha and green stay where they are: 0xFF112233 becomes 0xFF332211, and the same step leads
    // back.
    return (colour & 0xFF00FF00) | (colour & 0xFF) << 16 | (colour >> 16 & 0xFF);
}

Image::Image(int width, int height, std::uint32_t argb) {
    // Leaving here keeps both sides 0 and the pixels empty, so that size and contents agree.
    if (!sizeAllowed(width, height)) return;
    width_ = width;
    height_ = height;
    pixels_.resize(std::size_t(width) * height, swapRedBlue(argb));
}

Image::Image(int width, int height, Pixels pixels)
    : width_(width), height_(height), pixels_(std::move(pixels)) {}

std::optional<Image> Image::load(const std::string& path) {
    try {
        std::string file = files::read(path);
        return decode(std::as_bytes(std::span(file)), path);
    } catch (const std::exception& error) {
        log("Can't read picture " + path + ": " + error.what());
        return {};
    }
}

std::optional<Image> Image::decode(std::span<const std::byte> file, const std::string& name) {
    std::string problem;
    std::optional<Image> image = isPng(file) ? readPng(file, problem) : readJpg(file, problem);
    if (!image) log("Can't read picture " + name + ": " + problem);
    return image;
}

std::vector<std::byte> Image::encodePng() const { return writePng(*this); }

bool Image::savePng(const std::string& path) const {
    try {
        std::vector<std::byte> bytes = encodePng();
        // Thrown so that an encoder that gives nothing and a failed write end in the same log
        // line.
        if (bytes.empty()) throw std::runtime_error("nothing to write");
        files::write(path, {reinterpret_cast<const char*>(bytes.data()), bytes.size()});
        return true;
    } catch (const std::exception& error) {
        log("Can't write picture " + path + ": " + error.what());
        return false;
    }
}

std::uint32_t Image::pixel(int x, int y) const {
    if (x < 0 || y < 0 || x >= width_ || y >= height_) return 0;
    return swapRedBlue(pixels_[std::size_t(y) * width_ + x]);
}

void Image::setPixel(int x, int y, std::uint32_t argb) {
    if (x < 0 || y < 0 || x >= width_ || y >= height_) return;
    pixels_[std::size_t(y) * width_ + x] = swapRedBlue(argb);
}

// Cuts start and length of a stretch that begins at `start` in one picture and at `other` in another one.
static void clip(std::int64_t& start, std::int64_t& other, std::int64_t& length, int size) {
    // With start -3, other 5, length 10 and size 4, `before` is 3: start becomes 0, other 8 and
    // length the smaller of 7 and 4. Nothing in common leaves a length of 0 or less.
    std::int64_t before = std::max<std::int64_t>(0, -start);
    start += before;
    other += before;
    length = std::min(length - before, size - start);
}

void Image::fill(int x, int y, int width, int height, std::uint32_t argb) {
    // In 64 bits the sums and differences in clip can't overflow, whatever ints come in.
    std::int64_t left = x, top = y, columns = width, rows = height, unused = 0;
    clip(left, unused, columns, width_);
    clip(top, unused, rows, height_);
    // Too few rows just end the loop, but without columns the index below could lie outside the
    // pixels.
    if (columns <= 0) return;
    for (std::int64_t i = 0; i < rows; ++i)
        std::fill_n(&pixels_[std::size_t(top + i) * width_ + left], columns, swapRedBlue(argb));
}

void Image::copy(const Image& source, int sourceX, int sourceY, int width, int height, int x, int y) {
    std::int64_t fromX = sourceX, fromY = sourceY, toX = x, toY = y, columns = width, rows = height;
    clip(fromX, toX, columns, source.width_);
    // Each cut moves the start in the other picture along. From -2 to -5 with 10 columns, the
    // source's cut gives 0, -3 and 8, this one 3, 0 and 5, if both pictures are wide enough.
    clip(toX, fromX, columns, width_);
    clip(fromY, toY, rows, source.height_);
    clip(toY, fromY, rows, height_);
    // A negative count would become a huge size for memmove.
    if (columns <= 0) return;
    // Downwards within one picture the last row goes first, or it would be overwritten before it is read.
    bool backwards = &source == this && toY > fromY;
    for (std::int64_t i = 0; i < rows; ++i) {
        std::int64_t line = backwards ? rows - 1 - i : i;
        // Within one picture a row may overlap itself when it moves sideways, which memmove allows
        // and memcpy doesn't.
        std::memmove(&pixels_[std::size_t(toY + line) * width_ + toX],
                     &source.pixels_[std::size_t(fromY + line) * source.width_ + fromX],
                     std::size_t(columns) * 4);
    }
}

} // namespace platform
