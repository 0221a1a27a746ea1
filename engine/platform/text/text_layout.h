#pragma once
#include "platform/text/font.h"

#include <string_view>

namespace platform {

enum class Alignment { Left, Center, Right };
Alignment alignmentNamed(std::string_view name); // "left", "center", "right"; anything else is left

struct TextStyle {
    FontRef font;
    double size = 8; // pixels
    bool italic = false;
    double border = 0; // width in pixels of what surrounds each letter
    TypefaceRef typeface(double scale = 1) const {
        return font->typeface(size * scale, italic, border * scale);
    }
};

// A text in lines: where each letter stands.
struct TextLayout {
    struct Letter {
        char32_t character;
        float x; // of the pen
    };
    struct Line {
        float x = 0, width = 0; // without the blanks where it was broken
        int baseLine = 0;
        std::vector<Letter> letters;
    };
    TextStyle style;
    std::vector<Line> lines;
    int width = 0, height = 0; // of the box around it, 2 free pixels on each side included
};

// Kana and Han letters: no blanks divide their words, so a line may begin with any of them.
constexpr bool mayBeginLine(char32_t character) { return character > 0x3040 && character < 0xA000; }

// "\n" starts a line; "\r" and "\t" draw nothing and take no width. `width`: of the box; 0 makes it as wide
// as the longest line. In a given width lines break between words,
// and inside a word that is longer than a line.
TextLayout layOut(std::string_view text, const TextStyle& style, Alignment alignment, double width = 0,
                  bool breaksLines = true);

} // namespace platform
