/*
 * Checks how text is broken into lines, measured, aligned and painted, and how fonts deal with
 * missing letters and broken files. Layouts come from layOut() with the built-in font at size 8,
 * whose fixed letter size allows the expected numbers to be worked out by hand; paint() then turns
 * a layout into a picture.
 */
#include "platform/log.h"
#include "platform/text/text_picture.h"

#include <gtest/gtest.h>

using namespace platform;

namespace {

// At size 8 each letter of the built-in font is 6 pixels wide and 12 high; 2 free pixels surround a text.
TextStyle small(double border = 0) { return {Font::builtIn(), 8, false, border}; }

// Turns each line of a layout back into text, with # for a character outside ASCII.
std::vector<std::string> linesOf(const TextLayout& layout) {
    std::vector<std::string> lines;
    for (const auto& line : layout.lines) {
        std::string text;
        for (const auto& letter : line.letters) text += letter.character < 128 ? char(letter.character) : '#';
        lines.push_back(text);
    }
    return lines;
}

} // namespace

TEST(TextLayout, BreaksAndMeasures) {
    struct Case {
        const char* text;
        double width;
        std::vector<std::string> lines;
        // The box includes the free pixels: "Misses: 0" takes 9 * 6 + 4 = 58 by 12 + 4 = 16.
        int boxWidth, boxHeight;
    };
    const Case cases[] = {
        {"", 0, {""}, 4, 16},
        {"Misses: 0", 0, {"Misses: 0"}, 58, 16},
        {"a\nbcd\n", 0, {"a", "bcd", ""}, 22, 40},
        {"a\r\tb", 0, {"ab"}, 16, 16},
        {"one two three", 46, {"one two", "three"}, 46, 28},
        {"one two  three", 50, {"one two", "three"}, 50, 28},
        {"a abcdefgh", 22, {"a", "abc", "def", "gh"}, 22, 52},
        {"a \u65e5\u672c\u8a9e\u3002", 28, {"a ##", "##"}, 28, 28}, // no blanks there
        {"wide", 1, {"w", "i", "d", "e"}, 5, 52},
        {"\u00e9\u20ac", 0, {"##"}, 16, 16},
        {"a\xC3", 0, {"a#"}, 16, 16}, // cut inside a character
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.text);
        // Width 0 sets no limit. A limit of 46 leaves 42 pixels, or 7 letters, so "one two" just
        // fits and the blank at the break is dropped. Longer words are cut, and at least one
        // letter goes on each line.
        const TextLayout layout = layOut(c.text, small(), Alignment::Left, c.width);
        EXPECT_EQ(linesOf(layout), c.lines);
        EXPECT_EQ(layout.width, c.boxWidth);
        EXPECT_EQ(layout.height, c.boxHeight);
    }
}

TEST(TextLayout, Aligns) {
    struct Case {
        const char* alignment;
        double width;
        // The lines are 30 and 6 pixels wide. Centred, the second starts at 2 + 24 / 2 = 14;
        // within 104 pixels they start at 2 + 70 / 2 = 37 and 2 + 94 / 2 = 49.
        float first, second;
    };
    for (const Case& c :
         {Case{"left", 0, 2, 2}, {"center", 0, 2, 14}, {"right", 0, 2, 26}, {"center", 104, 37, 49}}) {
        SCOPED_TRACE(c.alignment);
        const TextLayout layout = layOut("12345\n1", small(), alignmentNamed(c.alignment), c.width);
        EXPECT_EQ(layout.lines[0].x, c.first);
        EXPECT_EQ(layout.lines[1].x, c.second);
    }
}

TEST(TextPicture, ShowsLettersInsideTheirBorder) {
    const std::uint32_t red = 0xFFFF0000, blue = 0xFF0000FF;
    const TextLayout layout = layOut(" |", small(1), Alignment::Left);
    // The second call passes red without its alpha, yet the letter must come out opaque.
    const TextPicture bare = paint(layout, red), bordered = paint(layout, red & 0xFFFFFF, blue);
    ASSERT_EQ(bare.image.width(), 1);
    EXPECT_EQ(bare.image.pixel(0, 4), red);
    // The blank gets no pixels of its own but still moves the picture right, past the margin of 2
    // and its width of 6.
    EXPECT_GE(bare.x, 2 + 6);
    // The letter stays where it is, with a pixel of the other colour on each side.
    ASSERT_EQ(bordered.image.width(), 3);
    EXPECT_EQ(bordered.x, bare.x - 1);
    EXPECT_EQ(bordered.image.pixel(0, 4), blue);
    EXPECT_EQ(bordered.image.pixel(1, 4), red);
    EXPECT_EQ(bordered.image.pixel(2, 4), blue);

    // Enlarged, not stretched.
    EXPECT_EQ(paint(layout, red, 0, 3).image.width(), 3);
    // Blanks have nothing to put a border around.
    EXPECT_TRUE(paint(layOut("  ", small(1), Alignment::Left), red, blue).image.empty());
}

TEST(Font, BorrowsLettersThatItLacks) {
    const TypefaceRef typeface = Font::builtIn()->typeface(16);
    // From the engine's other font, and from the desktop's.
    for (const char32_t character : {U'\u03a9', U'\u2630'})
        EXPECT_NE(typeface->glyph(character).letter.cover, typeface->glyph(U'\u4e00').letter.cover);
    EXPECT_FALSE(Font::builtIn()->has(U'\u4e00'));
}

TEST(Font, RefusesWhatIsNoFont) {
    // Static, because the listener captures nothing; emptied for the case that the test is
    // repeated.
    static std::vector<std::string> lines;
    lines.clear();
    setLogListener([](std::string_view line) { lines.emplace_back(line); });
    EXPECT_EQ(Font::decode("no font at all", "mods/fonts/broken.ttf"), nullptr);
    // Removed before the assertion, which may leave the test early.
    setLogListener(nullptr);
    ASSERT_EQ(lines.size(), 1u);
    EXPECT_NE(lines[0].find("mods/fonts/broken.ttf"), std::string::npos);
}
