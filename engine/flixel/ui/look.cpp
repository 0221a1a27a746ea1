/*
 * Paints the boxes and signs of widgets pixel by pixel and keeps the textures, so that asking
 * again for the same key costs only a search. `paintedPart` picks a row of LOOKS and hands it to
 * the first `paint`, which measures how deep each pixel centre lies in a round-cornered box and
 * layers ground, shine, rim and alpha by that depth. `paintedSign` takes strokes from SIGNS to the
 * second `paint`, which works from the distance to the nearest line. Both turn distances into soft
 * edges with `covered`, so distances must be in pixels by then.
 */
#include "flixel/ui/look.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <tuple>
#include <vector>

namespace flixel::ui {

using platform::Image;
using platform::Texture;
using platform::TextureRef;

namespace {

// One ARGB colour. `channel` takes 24 for alpha, 16 for red, 8 for green and 0 for blue, and gives
// a double so that differences in `mix` may go below zero.
struct Tone {
    std::uint32_t argb;
    double channel(int shift) const { return argb >> shift & 255; }
};

struct PartLook {
    Part part;
    // In pixels at scale 1; `paint` multiplies both by the scale.
    double radius, rim;
    Tone rimColour, top, bottom;
    Tone shine;             // a line below the upper rim
    bool openBelow = false; // runs on into what stands below it
};

constexpr Tone RIM{INK}, NIGHT{0xF21E2F5C}, NIGHT_DARK{0xF2141F42}, PAPER{0xFFFFF1D8},
    PAPER_LIGHT{0xFFFFFBF2}, PAPER_DARK{0xFFE9D3B4}, AMBER{0xFFFFB545}, AMBER_LIGHT{0xFFFFE2A3}, CLEAR{0};

// A part needs a row here before `paintedPart` may be asked for it; None has no row. The radius of
// 99 for Groove is cut to half the shorter side in `paint`, which makes its ends half circles.
constexpr PartLook LOOKS[] = {
    {Part::Panel, 6, 2, RIM, NIGHT, NIGHT_DARK, {0xFF3A5590}},
    {Part::Tab, 5, 2, RIM, NIGHT_DARK, NIGHT_DARK, CLEAR, true},
    {Part::OpenTab, 5, 2, RIM, {0xF2304A82}, NIGHT, {0xFF5B78B8}, true},
    {Part::Button, 5, 1.5, RIM, PAPER_LIGHT, PAPER_DARK, {0xFFFFFFFF}},
    {Part::ButtonOver, 5, 1.5, RIM, {0xFFFFFFFF}, AMBER_LIGHT, {0xFFFFFFFF}},
    {Part::ButtonPressed, 5, 1.5, RIM, {0xFFD9BFA6}, PAPER_DARK, {0xFFB89C83}},
    {Part::Field, 3, 1, RIM, PAPER, PAPER_LIGHT, PAPER_DARK},
    {Part::ActiveField, 3, 1.5, {0xFFD97B2B}, {0xFFFFFFFF}, {0xFFFFFFFF}, CLEAR},
    {Part::List, 3, 1.5, RIM, PAPER_LIGHT, PAPER_LIGHT, CLEAR},
    {Part::RowOver, 2, 0, CLEAR, {0xFF3A5590}, {0xFF2C4478}, CLEAR},
    {Part::Groove, 99, 1, RIM, {0xFFFFFFFF}, {0xFFFFFFFF}, CLEAR},
    {Part::Knob, 3, 1.5, RIM, {0xFFFFFFFF}, {0xFFFFFFFF}, CLEAR},
    {Part::Selection, 1, 0, CLEAR, AMBER, AMBER, CLEAR},
    {Part::Caret, 0, 0, CLEAR, RIM, RIM, CLEAR},
};

struct Point {
    double x, y;
};
using Stroke = std::vector<Point>; // in a square from 0 to 1

// Coordinates run right and down. None has no entry, and `at` throws for a sign that is absent
// here.
const std::map<Sign, std::vector<Stroke>> SIGNS = {
    {Sign::Down, {{{0.2, 0.35}, {0.5, 0.68}, {0.8, 0.35}}}},
    {Sign::Plus, {{{0.2, 0.5}, {0.8, 0.5}}, {{0.5, 0.2}, {0.5, 0.8}}}},
    {Sign::Minus, {{{0.2, 0.5}, {0.8, 0.5}}}},
    {Sign::Tick, {{{0.18, 0.52}, {0.42, 0.78}, {0.84, 0.22}}}},
};

// Blends the four channels separately, alpha included: 0x20 and 0x40 at a share of 0.5 give 0x30.
// The share has to stay within 0 to 1, or a channel could spill into its neighbour's bits.
Tone mix(Tone from, Tone to, double share) {
    std::uint32_t mixed = 0;
    for (int shift = 0; shift < 32; shift += 8)
        mixed |= std::uint32_t(
                     std::lround(from.channel(shift) + (to.channel(shift) - from.channel(shift)) * share))
                 << shift;
    return {mixed};
}

// How far a point lies inside a box with round corners, in pixels.
double depthInBox(double x, double y, double width, double height, double radius) {
    // Symmetry folds the box into one quarter, with the centre of the corner circle as zero. In a
    // box of 20 by 10 with radius 4, the point (10, 1) gives -6 and 3, so its depth is 4 - 3 = 1.
    // Where both are negative, the last term adds the way beyond that centre: (10, 5) gives -6 and
    // -1, hence 4 + 1 = 5. Outside the box the result is negative.
    const double fromMiddleX = std::abs(x - width / 2) - width / 2 + radius;
    const double fromMiddleY = std::abs(y - height / 2) - height / 2 + radius;
    const double corner = std::hypot(std::max(fromMiddleX, 0.0), std::max(fromMiddleY, 0.0));
    return radius - corner - std::min(std::max(fromMiddleX, fromMiddleY), 0.0);
}

double distanceToLine(Point point, Point from, Point to) {
    const Point way{to.x - from.x, to.y - from.y}, start{point.x - from.x, point.y - from.y};
    // Where the point falls on the line, as a share of its length. The clamp holds it between the
    // ends, which makes the ends of a stroke round. `from` and `to` must differ, as the squared
    // length is the divisor.
    const double share =
        std::clamp((start.x * way.x + start.y * way.y) / (way.x * way.x + way.y * way.y), 0.0, 1.0);
    return std::hypot(start.x - way.x * share, start.y - way.y * share);
}

// The share of a pixel that is filled when its centre lies this deep: 0 at -0.5, half on the edge
// itself, 1 from 0.5 on.
double covered(double depth) { return std::clamp(depth + 0.5, 0.0, 1.0); }

Image paint(const PartLook& look, int width, int height, double scale) {
    Image image(width, height);
    // The box goes on below the image, so its lower rim and corners fall outside and the sides run
    // straight down to the last row.
    const double boxHeight = look.openBelow ? height + 20 * scale : height;
    // Corners can't be larger than half the shorter side, or opposite ones would overlap.
    const double radius = std::min(look.radius * scale, std::min<double>(width, boxHeight) / 2);
    const double rim = look.rim * scale;
    for (int y = 0; y < height; ++y) {
        // The first row gets `top` and the last one `bottom`; a single row would divide by zero
        // and takes `top`.
        const Tone ground = mix(look.top, look.bottom, height > 1 ? double(y) / (height - 1) : 0);
        for (int x = 0; x < width; ++x) {
            const double depth = depthInBox(x + 0.5, y + 0.5, width, boxHeight, radius);
            Tone tone = ground;
            // Depth alone would also match along the sides and the bottom, so the shine is held to
            // the rows near the upper rim.
            const bool isUpper = y + 0.5 < radius + rim + scale;
            // A band one scaled pixel thick just inside the rim. The product of the two coverages
            // fades it on both sides.
            if (look.shine.argb && isUpper && depth > rim - 0.5 && depth < rim + scale)
                tone = mix(ground, look.shine, covered(depth - rim) * covered(rim + scale - depth));
            // Laid on after the shine, so the rim covers it where they meet. Without the test, a
            // part with no rim would blend its edge towards the clear rim colour and then lose
            // alpha a second time below.
            if (rim > 0) tone = mix(look.rimColour, tone, covered(depth - rim));
            // Only alpha shrinks at the edge; the colour stays whole, as alpha isn't multiplied
            // into it.
            const auto alpha = std::uint32_t(std::lround((tone.argb >> 24) * covered(depth)));
            image.setPixel(x, y, alpha << 24 | (tone.argb & 0xFFFFFF));
        }
    }
    return image;
}

Image paint(const std::vector<Stroke>& strokes, int size) {
    constexpr double THICKNESS = 0.2;
    Image image(size, size);
    for (int y = 0; y < size; ++y)
        for (int x = 0; x < size; ++x) {
            // More than any distance within the unit square, so the first line always replaces it.
            double nearest = 9;
            for (const Stroke& stroke : strokes)
                for (std::size_t i = 0; i + 1 < stroke.size(); ++i)
                    nearest = std::min(nearest, distanceToLine({(x + 0.5) / size, (y + 0.5) / size},
                                                               stroke[i], stroke[i + 1]));
            // Scaled to pixels before `covered`, so the edge is one pixel soft at every size.
            const double cover = covered((THICKNESS / 2 - nearest) * size);
            image.setPixel(x, y, std::uint32_t(std::lround(255 * cover)) << 24 | 0xFFFFFF);
        }
    return image;
}

} // namespace

TextureRef paintedPart(Part part, int width, int height, double scale) {
    static std::map<std::tuple<Part, int, int, double>, TextureRef> painted;
    // Sizes that nobody uses any more pile up when the window is resized, or a widget grows.
    static std::int64_t pixels = 0;
    constexpr std::int64_t MANY = 50'000'000;
    // Has to come before the reference below is taken, since clearing destroys the entry it would
    // refer to.
    if (pixels > MANY) painted.clear(), pixels = 0;
    // Adds an empty entry when the key is new, and the assignment below fills it in place.
    TextureRef& picture = painted[{part, width, height, scale}];
    if (picture) return picture;
    const auto look = std::ranges::find(LOOKS, part, &PartLook::part);
    // A size of zero still paints one pixel.
    picture = Texture::create(paint(*look, std::max(1, width), std::max(1, height), scale));
    pixels += std::int64_t(width) * height;
    return picture;
}

TextureRef paintedSign(Sign sign, int size) {
    static std::map<std::tuple<Sign, int>, TextureRef> painted;
    TextureRef& picture = painted[{sign, size}];
    if (!picture) picture = Texture::create(paint(SIGNS.at(sign), std::max(1, size)));
    return picture;
}

} // namespace flixel::ui
