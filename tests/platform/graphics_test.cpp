/*
 * Draws small scenes with Renderer, reads them back and compares single pixels with colours worked
 * out by hand. The suite shares one WindowedHost, while each test gets its own renderer and an
 * emptied list of log lines. Tests queue quads, perhaps after choosing a target, view or clip, and
 * then call read(). The last test does without the fixture, as it needs a process that has no
 * renderer.
 */
#include "platform/graphics/renderer.h"
#include "platform/log.h"
#include "support/windowed_host.h"

#include <functional>
#include <gtest/gtest.h>

using namespace platform;

namespace {

// Colours are written as 0xAARRGGBB, the order that toColour() takes apart.
constexpr std::uint32_t red = 0xFFFF0000, green = 0xFF00FF00, blue = 0xFF0000FF, white = 0xFFFFFFFF;
constexpr std::uint32_t black = 0xFF000000;

// Whether no channel is further off than rounding can explain.
testing::AssertionResult near(std::uint32_t seen, std::uint32_t wanted, int tolerance = 2) {
    // Takes one byte per round. The bytes become int before the subtraction, as unsigned ones
    // would wrap: 0x7F against 0x80 has to be 1 off.
    for (int shift = 0; shift < 32; shift += 8)
        if (std::abs(int(seen >> shift & 255) - int(wanted >> shift & 255)) > tolerance) {
            char text[40];
            std::snprintf(text, sizeof text, "0x%08X instead of 0x%08X", seen, wanted);
            return testing::AssertionFailure() << text;
        }
    return testing::AssertionSuccess();
}

std::vector<std::string> lines;

class Graphics : public testing::Test {
  protected:
    // The listener is set before the renderer is made, so lines logged during its creation are
    // caught as well. The list outlives a test and has to be emptied here.
    Graphics() {
        lines.clear();
        setLogListener([](std::string_view line) { lines.emplace_back(line); });
        renderer = Renderer::create();
        renderer->begin(40, 30);
    }
    // This body runs before the members are destroyed, so the renderer goes when the listener is
    // already off.
    ~Graphics() override { setLogListener(nullptr); }

    static void SetUpTestSuite() { host = new WindowedHost(40, 30); }
    static void TearDownTestSuite() { delete host; }

    // Without a texture the multiplier itself is the colour. The current view and clip still
    // apply.
    void fill(std::uint32_t colour, Blend blend = Blend::Normal) {
        renderer->draw({.source = {0, 0, 40, 30}, .multiplier = toColour(colour), .blend = blend});
    }
    static Colour toColour(std::uint32_t argb) {
        auto channel = [argb](int shift) { return float(argb >> shift & 255) / 255; };
        return {channel(16), channel(8), channel(0), channel(24)};
    }

    static WindowedHost* host;
    std::unique_ptr<Renderer> renderer;
};
WindowedHost* Graphics::host;

// red   green
// blue  white
Image fourColours() {
    Image image(2, 2, white);
    image.setPixel(0, 0, red);
    image.setPixel(1, 0, green);
    image.setPixel(0, 1, blue);
    return image;
}

} // namespace

TEST_F(Graphics, QuadsArePlacedByTheirMatrixAndTheView) {
    TextureRef texture = Texture::create(fourColours());
    struct Case {
        const char* name;
        Matrix matrix;
        // The colours expected in the corners of the picture as seen, not in those of the texture.
        // In the quarter turn x becomes 24 - 10y and y becomes 6 + 10x, so the red texel at (0, 0)
        // lands at the top right.
        std::uint32_t topLeft, topRight, bottomLeft, bottomRight;
    } cases[] = {
        {"upright", {10, 0, 0, 10, 4, 6}, red, green, blue, white},
        {"mirrored", {-10, 0, 0, 10, 24, 6}, green, red, white, blue},
        {"a quarter turn clockwise", {0, 10, -10, 0, 24, 6}, blue, red, white, green},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.name);
        renderer->begin(40, 30);
        // Moves the square from (4, 6) to (6, 3). It then covers columns 6 to 25 and rows 3 to 22,
        // and the black pixels checked below lie just outside.
        renderer->setView({1, 0, 0, 1, 2, -3});
        renderer->draw({.texture = texture.get(), .source = {0, 0, 2, 2}, .matrix = each.matrix});
        Image seen = renderer->read();
        EXPECT_EQ(seen.pixel(5, 3), black);
        EXPECT_EQ(seen.pixel(6, 2), black);
        EXPECT_EQ(seen.pixel(6, 3), each.topLeft);
        EXPECT_EQ(seen.pixel(25, 3), each.topRight);
        EXPECT_EQ(seen.pixel(6, 22), each.bottomLeft);
        EXPECT_EQ(seen.pixel(25, 22), each.bottomRight);
        EXPECT_EQ(seen.pixel(26, 22), black);
    }
}

TEST_F(Graphics, ColoursAreTintedShiftedAndLaidOver) {
    Image half(1, 1, 0x80FF8000);
    TextureRef texture = Texture::create(half), solid = Texture::create(Image(1, 1, 0xFFFF4000)),
               empty = Texture::create(1, 1);
    // One texel stretched over the whole frame, so the pixel in the middle shows nothing but the
    // blend with the white beneath.
    Quad quad{.source = {0, 0, 1, 1}, .matrix = {40, 0, 0, 30, 0, 0}};
    struct Case {
        const char* name;
        // The first case has alpha 0x80, about a half, and no red: red is 0 + 127 = 7F, green 64 +
        // 127 = BF and blue 0 + 127 = 7F. Offsets count in steps of 1/255: FF - 127 = 80. Taking
        // the saturation away keeps the largest channel, so FF4000 turns white and not grey.
        std::uint32_t wanted;
        std::function<void(Quad&)> change;
    } cases[] = {
        {"half transparent", 0xFF7FBF7F,
         [&](Quad& q) {
             q.texture = texture.get(), q.multiplier = {0, 1, 1, 1};
         }},
        {"transparent by its tint", 0xFFFF9F7F,
         [&](Quad& q) { q.texture = solid.get(), q.multiplier.alpha = .5f; }},
        {"offset", 0xFF804080,
         [&](Quad& q) {
             q.texture = solid.get(), q.offset = {-127, 0, 128, 0};
         }},
        {"offset leaves transparent pixels alone", white,
         [&](Quad& q) {
             q.texture = empty.get(), q.offset = {0, 255, 0, 255};
         }},
        {"hue turned by half", 0xFF00BFFF, [&](Quad& q) { q.texture = solid.get(), q.hue = -.5f; }},
        {"no saturation", 0xFFFFFFFF, [&](Quad& q) { q.texture = solid.get(), q.saturation = -1; }},
        {"half as bright", 0xFF802000, [&](Quad& q) { q.texture = solid.get(), q.brightness = -.5f; }},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.name);
        // Each case changes a fresh copy, or its tint and offset would leak into the next.
        Quad changed = quad;
        each.change(changed);
        renderer->begin(40, 30);
        fill(white);
        renderer->draw(changed);
        EXPECT_TRUE(near(renderer->read().pixel(20, 15), each.wanted));
    }
}

TEST_F(Graphics, BlendModes) {
    constexpr std::uint32_t above = 0xFF4080C0, below = 0xFF804020, faint = 0x804080C0;
    struct Case {
        Blend blend;
        // Opaque Add gives 80 + 40 = C0 in red. The half transparent result mostly lies midway
        // between the colour below and the opaque result, here A0. Subtract differs, as it halves
        // what is taken away and then stops at 0: green is 40 - 40 = 0, not the 20 midway between
        // 40 and 0.
        std::uint32_t opaque, halfTransparent;
    } cases[] = {
        {Blend::Normal, above, 0xFF606070},          {Blend::Add, 0xFFC0C0E0, 0xFFA08080},
        {Blend::Multiply, 0xFF202018, 0xFF50301C},   {Blend::Screen, 0xFFA0A0C8, 0xFF907074},
        {Blend::Subtract, 0xFF400000, 0xFF600000},   {Blend::Erase, 0xFF000000, 0xFF402010},
        {Blend::Darken, 0xFF404020, 0xFF604020},     {Blend::Lighten, 0xFF8080C0, 0xFF806070},
        {Blend::Difference, 0xFF4040A0, 0xFF604060}, {Blend::HardLight, 0xFF404090, 0xFF604058},
        {Blend::Invert, 0xFF7FBFDF, 0xFF7F7F7F},     {Blend::Overlay, 0xFF404030, 0xFF604028},
    };
    // Once on the screen and once on a texture, whose rows run the other way.
    TextureRef texture = Texture::create(40, 30);
    for (const TextureRef& target : {TextureRef(), texture}) {
        for (const Case& each : cases) {
            SCOPED_TRACE(int(each.blend));
            // An empty reference stands for the screen.
            renderer->setTarget(target);
            renderer->clear(toColour(below));
            renderer->draw({.source = {0, 0, 10, 10},
                            .matrix = {1, 0, 0, 1, 5, 2},
                            .multiplier = toColour(above),
                            .blend = each.blend});
            renderer->draw({.source = {0, 0, 10, 10},
                            .matrix = {1, 0, 0, 1, 20, 2},
                            .multiplier = toColour(faint),
                            .blend = each.blend});
            Image seen = renderer->read();
            // In a texture, Erase takes away alpha and read() still gives the colour undimmed:
            // 0x7F804020. The screen stays opaque, so there the same quad darkens the colour to
            // 402010.
            if (target && each.blend == Blend::Erase) {
                EXPECT_EQ(seen.pixel(6, 3), 0u);
                EXPECT_TRUE(near(seen.pixel(21, 3), 0x7F804020));
            } else {
                EXPECT_TRUE(near(seen.pixel(6, 3), each.opaque));
                EXPECT_TRUE(near(seen.pixel(21, 3), each.halfTransparent));
            }
            // Both quads end at row 11, so row 13 must be untouched, also by modes that depend on
            // what lies below.
            EXPECT_EQ(seen.pixel(6, 13), below);
        }
    }
}

TEST_F(Graphics, OnlyRealChangesBreakARun) {
    TextureRef texture = Texture::create(fourColours());
    Quad quad{.texture = texture.get(), .source = {0, 0, 2, 2}, .matrix = {5, 0, 0, 5, 3, 3}};
    // The tint changes from quad to quad, the blend mode alternates and in the second half the hue
    // changes too. If any of these broke the run, there would be thousands of draw calls.
    for (int i = 0; i < 20000; ++i) {
        quad.multiplier.red = float(i % 7) / 7;
        quad.blend = i % 2 ? Blend::Add : Blend::Normal;
        quad.hue = i < 10000 ? 0 : float(i % 3);
        renderer->draw(quad);
    }
    quad.matrix.tx = 50;
    quad.smooth = true;
    renderer->draw(quad); // beyond the edge
    renderer->end();
    EXPECT_EQ(renderer->drawCalls(), 2);
}

TEST_F(Graphics, ClipStaysPutUnderTheView) {
    renderer->setClip({10, 5, 10, 10});
    // Were the clip subject to this view, it would start at 10 * 2 - 7 = 13 instead of 10. The
    // filled quad still covers the whole frame, so black pixels are the work of the clip alone.
    renderer->setView({2, 0, 0, 2, -7, -7});
    fill(red);
    renderer->clearClip();
    Image seen = renderer->read();
    EXPECT_EQ(seen.pixel(10, 5), red);
    EXPECT_EQ(seen.pixel(19, 14), red);
    // One pixel just outside each edge: left, top, right and bottom.
    for (auto [x, y] : {std::pair(9, 5), {10, 4}, {20, 14}, {19, 15}}) EXPECT_EQ(seen.pixel(x, y), black);
}

// A picture of the game's own programs: position by matrix, pixels by the sheet's coordinates.
static const char* const vertexText = R"(#version 120
attribute vec4 openfl_Position;
attribute vec2 openfl_TextureCoord;
attribute float openfl_Alpha, alpha;
attribute vec4 colorMultiplier;
uniform mat4 openfl_Matrix;
varying vec2 at;
varying vec4 tint;
void main() {
    at = openfl_TextureCoord;
    tint = colorMultiplier * openfl_Alpha * alpha;
    gl_Position = openfl_Matrix * openfl_Position;
})";

TEST_F(Graphics, ProgramsGetTheirValues) {
    // Each value shows up in the picture. The last line of the program blanks it unless the
    // renderer itself has set hasTransform and the texture's size of 2 by 2.
    const Program* program = renderer->program(vertexText, R"(#version 120
uniform sampler2D bitmap, other, missing;
uniform vec2 openfl_TextureSize;
uniform vec3 colour, tooShort;
uniform bool hasTransform;
uniform int whole;
varying vec2 at;
varying vec4 tint;
void main() {
    vec4 texel = texture2D(bitmap, at);
    gl_FragColor = vec4(texel.r * tint.r, texture2D(other, at).g * float(whole) / 4.0, colour.b, 1.0) * tint.a
        + vec4(tooShort, 0.0) + texture2D(missing, at);
    if (!hasTransform || openfl_TextureSize != vec2(2.0)) gl_FragColor = vec4(0.0);
})");
    TextureRef texture = Texture::create(fourColours()), other = Texture::create(Image(1, 1, green));
    // Two numbers do not fill the vec3 tooShort, so it has to stay zero, or red and green would be
    // 1 too high. The name unknown does not occur in the program and is passed over. The sampler
    // missing gets no texture and must add nothing.
    Effect effect{program,
                  {{"colour", {0, 0, .5}},
                   {"tooShort", {1, 1}},
                   {"whole", {2}},
                   {"unknown", {1}},
                   {"other", {}, other},
                   {"missing", {}}}};
    Quad quad{
        .texture = texture.get(), .source = {0, 0, 2, 2}, .matrix = {10, 0, 0, 10, 0, 0}, .effect = &effect};
    quad.multiplier = {.5f, 1, 1, 1};
    renderer->draw(quad);
    quad.matrix.tx = 20;
    // Changed after the first draw() but before anything is read: the first quad must keep its
    // blue of .5 and just the second one gets 1.
    effect.uniforms[0].numbers = {0, 0, 1};
    renderer->draw(quad);
    Image seen = renderer->read();
    // Red is 1 * .5 by the tint, green 1 * 2 / 4 by the whole number and blue .5, hence 808080.
    // Ten pixels further on the texel is green and has no red, hence 008080.
    EXPECT_TRUE(near(seen.pixel(2, 2), 0xFF808080));
    EXPECT_TRUE(near(seen.pixel(12, 2), 0xFF008080));
    EXPECT_TRUE(near(seen.pixel(22, 2), 0xFF8080FF));
    // Unsuitable and unknown values are no reason for a line in the log.
    EXPECT_TRUE(lines.empty());
}

TEST_F(Graphics, BrokenProgramIsReportedOnceAndReplaced) {
    TextureRef texture = Texture::create(fourColours());
    for (int i = 0; i < 3; ++i) {
        // The same texts are asked for three times, yet one line is logged. The quads must still
        // appear, with their texture as it is.
        Effect effect{renderer->program(vertexText, "void main() { gl_FragColor = nonsense; }"), {}};
        renderer->draw({.texture = texture.get(),
                        .source = {0, 0, 2, 2},
                        .matrix = {10, 0, 0, 10, 0, 0},
                        .effect = &effect});
    }
    EXPECT_EQ(renderer->read().pixel(2, 2), red);
    ASSERT_EQ(lines.size(), 1u);
    EXPECT_NE(lines[0].find("nonsense"), std::string::npos);
}

// Through two pictures and a program, as a camera with filters goes: nothing may end up upside down.
TEST_F(Graphics, FiltersKeepTheTopRowOnTop) {
    // Row 2 has to end up half red over white, row 12 empty and row 20 blue. A picture turned over
    // on the way would swap the first and the last.
    TextureRef camera = Texture::create(40, 30), filtered = Texture::create(40, 30);
    ASSERT_TRUE(renderer->setTarget(camera));
    renderer->clear({0, 0, 0, 0});
    renderer->draw({.source = {0, 0, 40, 10}, .multiplier = {1, 0, 0, .5f}});
    Effect halves{renderer->program(vertexText, R"(#version 120
uniform sampler2D bitmap;
uniform bool hasTransform;
varying vec2 at;
varying vec4 tint;
void main() {
    gl_FragColor = texture2D(bitmap, at) * tint.a;
    if (at.y > 0.5) gl_FragColor = vec4(0.0, 0.0, hasTransform ? 0.0 : 1.0, 1.0);
})"),
                  {}};
    ASSERT_TRUE(renderer->setTarget(filtered));
    // The lower half becomes blue only if hasTransform is false, so this also checks that
    // drawPicture() leaves it unset, unlike draw() with a texture.
    renderer->drawPicture(camera, &halves);
    renderer->setTarget(nullptr);
    fill(white);
    renderer->drawPicture(filtered);
    Image seen = renderer->read();
    EXPECT_TRUE(near(seen.pixel(3, 2), 0xFFFF7F7F));
    EXPECT_EQ(seen.pixel(3, 12), white);
    EXPECT_EQ(seen.pixel(3, 20), blue);
    EXPECT_TRUE(near(camera->read().pixel(3, 2), 0x80FF0000));
}

TEST_F(Graphics, LargePicturesLieOnTilesWithoutSeams) {
    Image image(30, 20);
    // Neighbouring texels differ by 8 in red or 12 in green, so a tolerance of 12 allows for one
    // texel's difference in either direction. The largest values, 29 * 8 = 232 and 19 * 12 = 228,
    // still fit into a byte.
    for (int y = 0; y < 20; ++y)
        for (int x = 0; x < 30; ++x)
            image.setPixel(x, y, 0xFF000000u + std::uint32_t(x * 8 << 16 | y * 12 << 8));
    // The same picture twice, the second time with a limit of 8, which its 30 by 20 pixels exceed.
    TextureRef whole = Texture::create(image), tiled = Texture::create(image, 8);
    Image pictures[2];
    for (bool smooth : {false, true}) {
        // Unsmoothed, a place between two texels may show either.
        int tolerance = smooth ? 2 : 12;
        for (int i : {0, 1}) {
            renderer->begin(40, 30);
            // The source starts and ends within texels and the matrix turns it slightly, so seams
            // would not hide behind whole pixels.
            renderer->draw({.texture = (i ? tiled : whole).get(),
                            .source = {2.5f, 1, 26, 18.5f},
                            .matrix = {3, .4f, -.4f, 3, -10, -15},
                            .smooth = smooth});
            pictures[i] = renderer->read();
        }
        for (int y = 0; y < 30; ++y)
            for (int x = 0; x < 40; ++x)
                EXPECT_TRUE(near(pictures[1].pixel(x, y), pictures[0].pixel(x, y), tolerance))
                    << x << ", " << y;
    }
    image.fill(5, 5, 10, 10, white);
    // An area 10 pixels wide cannot fit into one tile of 8, so the update has to be spread over
    // several. The pixels at 4 and 15 lie just outside it.
    tiled->update(image, 5, 5, 10, 10);
    Image read = tiled->read();
    for (auto [x, y] : {std::pair(4, 5), {5, 5}, {14, 14}, {15, 14}})
        EXPECT_EQ(read.pixel(x, y), image.pixel(x, y));
    // A tiled texture cannot be drawn into, which setTarget() tells by its result.
    EXPECT_FALSE(renderer->setTarget(tiled));
}

TEST_F(Graphics, TexturesLiveAsLongAsTheyAreNeeded) {
    int before = Texture::living();
    {
        TextureRef texture = Texture::create(Image(1, 1, red));
        renderer->draw({.texture = texture.get(), .source = {0, 0, 1, 1}, .matrix = {40, 0, 0, 30, 0, 0}});
        // The first quad may not have reached the screen yet, but it must show the red of the time
        // it was drawn. The quad holds a plain pointer and the last reference here goes before
        // read(), so the renderer has to see to it that waiting quads keep what they need.
        texture->update(Image(1, 1, green));
        renderer->draw({.texture = texture.get(), .source = {0, 0, 1, 1}, .matrix = {20, 0, 0, 30, 0, 0}});
    }
    Image seen = renderer->read();
    EXPECT_EQ(seen.pixel(10, 10), green);
    EXPECT_EQ(seen.pixel(30, 10), red);
    // Once the frame is read, nothing may hold on to the texture any longer.
    EXPECT_EQ(Texture::living(), before);
}

TEST(GraphicsDeathTest, WithoutARendererTexturesHaveASize) {
    // Starts a new process, in which nobody has made a renderer.
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    auto hasSize = [] {
        EXPECT_THROW(Renderer::create(), std::runtime_error);
        TextureRef texture = Texture::create(fourColours());
        // A failed EXPECT_THROW does not end the new process, so HasFailure() carries it into the
        // exit code. The texture keeps its size, but its pixels read as 0 although it was made
        // from an image.
        return !HasFailure() && texture->width() == 2 && texture->read().pixel(0, 0) == 0;
    };
    EXPECT_EXIT(std::exit(hasSize() ? 0 : 1), testing::ExitedWithCode(0), "");
}
