/*
 * Paints a finished layout into the smallest image that holds its letters and borders. The glyphs
 * are walked twice with the same scale: first to measure the box, then to gather letters and
 * borders in two coverage layers of that size. The layers are coloured and blended only at the
 * end, so overlapping glyphs of one kind merge into a single shape.
 */
#include "platform/text/text_picture.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace platform {

namespace {

struct Box {
    // Reversed limits make the box empty until the first mask arrives, whose edges then replace
    // all four.
    int left = INT32_MAX, top = INT32_MAX, right = INT32_MIN, bottom = INT32_MIN;
    bool empty() const { return left >= right || top >= bottom; }
    int width() const { return right - left; }
    int height() const { return bottom - top; }
    void add(const Mask& mask, int x, int y) {
        // Blanks have nothing to show and must not stretch the box.
        if (mask.cover.empty()) return;
        left = std::min(left, x + mask.x);
        top = std::min(top, y + mask.y);
        right = std::max(right, x + mask.x + mask.width);
        bottom = std::max(bottom, y + mask.y + mask.height);
    }
};

// How much of each pixel all letters, or all borders, cover together.
class Layer {
  public:
    explicit Layer(const Box& box) : box(box), cover(std::size_t(box.width()) * box.height()) {}

    void add(const Mask& mask, int x, int y) {
        for (int row = 0; row < mask.height; ++row) {
            const std::uint8_t* from = &mask.cover[std::size_t(row) * mask.width];
            // There is no clipping: each mask must lie inside the box, which holds because the
            // same masks were measured before.
            std::uint8_t* to =
                &cover[std::size_t(y + mask.y + row - box.top) * box.width() + (x + mask.x - box.left)];
            // The maximum, not the sum, keeps places where neighbours overlap from growing darker
            // than either.
            for (int i = 0; i < mask.width; ++i) to[i] = std::max(to[i], from[i]);
        }
    }
    const std::uint8_t* row(int y) const { return &cover[std::size_t(y) * box.width()]; }

  private:
    // Only a reference, so the box must outlive the layer and keep its size.
    const Box& box;
    std::vector<std::uint8_t> cover;
};

} // namespace

// Calls `visit(glyph, x, y)` for each letter with the pen's whole pixel.
template <class F> static void forEachGlyph(const TextLayout& layout, double scale, F visit) {
    const TypefaceRef typeface = layout.style.typeface(scale);
    for (const auto& line : layout.lines)
        for (const auto& letter : line.letters) {
            // Positions are rounded to quarter pixels: 10.3 gives 41, which is pixel 10 and
            // fraction 1. It works left of zero as well: -1.25 gives -5, which is pixel -2 and
            // fraction 3.
            const int quarters = int(std::lround((line.x + letter.x) * scale * 4));
            visit(typeface->glyph(letter.character, quarters & 3), quarters >> 2,
                  int(std::lround(line.baseLine * scale)));
        }
}

// The letter's colour over the border's.
static void mix(std::uint8_t* pixel, const std::uint8_t* letterColour, int letter,
                const std::uint8_t* borderColour, int border) {
    // The border shows only through what the letter leaves free: letter 128 over border 255 leaves
    // 127, and alpha is 255. The sum can't exceed 255. Dividing by alpha below keeps the colour
    // itself undimmed at soft edges, and alpha / 2 rounds it.
    const int below = border * (255 - letter) / 255;
    const int alpha = letter + below;
    if (!alpha) return;
    for (int i = 0; i < 3; ++i)
        pixel[i] = std::uint8_t((letterColour[i] * letter + borderColour[i] * below + alpha / 2) / alpha);
    pixel[3] = std::uint8_t(alpha);
}

TextPicture paint(const TextLayout& layout, std::uint32_t colour, std::uint32_t borderColour, double scale) {
    const int borderAlpha = int(borderColour >> 24);
    Box box;
    forEachGlyph(layout, scale, [&](const Glyph& glyph, int x, int y) {
        box.add(glyph.letter, x, y);
        if (borderAlpha) box.add(glyph.border, x, y);
    });
    // Must come before the layers, which allocate a byte for each pixel of the box.
    if (box.empty() || !Image::sizeAllowed(box.width(), box.height())) return {};

    Layer letters(box), borders(box);
    forEachGlyph(layout, scale, [&](const Glyph& glyph, int x, int y) {
        letters.add(glyph.letter, x, y);
        if (borderAlpha) borders.add(glyph.border, x, y);
    });

    const auto channels = [](std::uint32_t argb) {
        return std::array{std::uint8_t(argb >> 16), std::uint8_t(argb >> 8), std::uint8_t(argb)};
    };
    const auto letterColour = channels(colour), edgeColour = channels(borderColour);
    // The box's corner goes along, so that the caller can put the trimmed image where the text
    // belongs.
    TextPicture picture{Image(box.width(), box.height()), box.left, box.top};
    for (int y = 0; y < box.height(); ++y) {
        std::uint8_t* pixel = picture.image.row(y);
        const std::uint8_t *letter = letters.row(y), *border = borders.row(y);
        for (int x = 0; x < box.width(); ++x, pixel += 4)
            mix(pixel, letterColour.data(), letter[x], edgeColour.data(), border[x] * borderAlpha / 255);
    }
    return picture;
}

} // namespace platform
