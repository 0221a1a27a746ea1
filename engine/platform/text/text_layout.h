#pragma once
#include "platform/graphics/image.h"
#include "platform/text/font.h"

#include <string_view>

namespace platform {

enum class Alignment { Left, Center, Right };

// A text in lines: where each letter stands.
struct TextLayout {
    struct Letter {
        char32_t character;
        float x; // of the pen
    };
    struct Line {
        float x, width; // without the blanks at its end
        std::vector<Letter> letters;
    };
    TypefaceRef typeface;
    std::vector<Line> lines;
    int width = 0, height = 0; // width: of the longest line, or the given one
};

// "\n" starts a line; "\r" and "\t" draw nothing and take no width. `width` above 0: lines break between words,
// and inside a word that is longer than a line.
TextLayout layOut(std::string_view text, const TypefaceRef& typeface, Alignment alignment, double width = 0);

// The part of a text's box that holds anything.
struct TextPicture {
    Image image;
    int x = 0, y = 0; // of its top left corner in the box
};
// Colours are 0xAARRGGBB; a transparent border colour draws none.
TextPicture paint(const TextLayout& layout, std::uint32_t colour, std::uint32_t borderColour = 0);

} // namespace platform
