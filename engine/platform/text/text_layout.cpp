/*
 * Turns UTF-8 text into lines of placed letters without drawing anything. Characters are taken off
 * the text one by one and handed to a breaker, which appends them to the last line of the shared
 * layout and moves its pen. Lines are aligned and stacked only after all are filled, because
 * without a given width the longest one sets the size of the box.
 */
#include "platform/text/text_layout.h"

#include <algorithm>
#include <cmath>

namespace platform {

static constexpr int margin = 2;
static constexpr double widestLine = 1e6;

Alignment alignmentNamed(std::string_view name) {
    return name == "center" ? Alignment::Center : name == "right" ? Alignment::Right : Alignment::Left;
}

// The character at the start of `text`, which moves on behind it. Broken bytes stand for themselves.
static char32_t takeCharacter(std::string_view& text) {
    const auto first = static_cast<unsigned char>(text[0]);
    const std::size_t size = first >= 0xF0 ? 4 : first >= 0xE0 ? 3 : first >= 0xC0 ? 2 : 1;
    // The mask strips the length bits of the lead byte: for C3 A9, C3 & 1F leaves 3, and 3 << 6 |
    // 29 gives E9, "é".
    char32_t character = size == 1 ? first : first & (0x7F >> size);
    for (std::size_t i = 1; i < size; ++i) {
        if (i == text.size() || (text[i] & 0xC0) != 0x80) {
            // Only the lead byte is dropped, so the byte that broke the sequence is read again as
            // a start of its own.
            text.remove_prefix(1);
            return first;
        }
        character = character << 6 | (text[i] & 0x3F);
    }
    text.remove_prefix(size);
    return character;
}

static bool hasNoWidth(char32_t character) {
    return character < ' ' || (character >= 0x7F && character < 0xA0) ||
           (character >= 0x200B && character <= 0x200F) || character == 0x2060 || character == 0xFEFF;
}

namespace {

// Fills one line after the other.
class LineBreaker {
  public:
    LineBreaker(TextLayout& layout, Typeface& typeface, double width)
        : layout(layout), typeface(typeface), width(width) {
        startLine();
    }

    void startLine() {
        layout.lines.emplace_back();
        pen = 0;
        wordStart = 0;
    }

    void add(char32_t character) {
        if (mayBeginLine(character)) wordStart = layout.lines.back().letters.size();
        const double advance = typeface.glyph(character).advance;
        // Repeats because a word taken along may still leave too little room and must then be cut
        // itself. An empty line ends it, so a letter wider than the whole line still gets placed.
        // Blanks never wrap; they may hang over the edge.
        while (width > 0 && character != ' ' && pen + advance > width && !layout.lines.back().letters.empty())
            wrap();
        TextLayout::Line& line = layout.lines.back();
        line.letters.push_back({character, float(pen)});
        pen += advance;
        line.width = float(pen);
        if (character == ' ') wordStart = line.letters.size();
    }

  private:
    // Takes the word that has begun to the next line; a word that fills the line alone is cut.
    void wrap() {
        TextLayout::Line& full = layout.lines.back();
        // With width 50 and letters 10 wide, "ab cdef" wraps at "e": the cut is 3, "cd" moves down
        // with a shift of 30, the blank goes and leaves width 20, and the pen resumes at 20. Zero
        // means that no break was found, so everything stays and the next line starts empty.
        const std::size_t cut = wordStart ? wordStart : full.letters.size();
        std::vector<TextLayout::Letter> word(full.letters.begin() + std::ptrdiff_t(cut), full.letters.end());
        const double shift = word.empty() ? pen : word.front().x;
        full.letters.resize(cut);
        while (!full.letters.empty() && full.letters.back().character == ' ') {
            full.width = full.letters.back().x;
            full.letters.pop_back();
        }
        const double reached = pen - shift;
        // Adding a line may move all lines in memory, so `full` must not be used from here on.
        startLine();
        for (auto& letter : word) letter.x -= float(shift);
        layout.lines.back().letters = std::move(word);
        pen = reached;
    }

    TextLayout& layout;
    Typeface& typeface;
    const double width;
    double pen = 0;
    std::size_t wordStart = 0; // letters of this line that stand before its last word
};

} // namespace

TextLayout layOut(std::string_view text, const TextStyle& style, Alignment alignment, double width,
                  bool breaksLines) {
    const TypefaceRef typeface = style.typeface();
    TextLayout layout{style, {}, 0, 0};
    // A box of 100 leaves 96 for letters. Zero stays zero and means that the width is still open.
    const double room = width > 0 ? std::clamp(width - 2 * margin, 1.0, widestLine) : 0;
    LineBreaker breaker(layout, *typeface, breaksLines ? room : 0);
    while (!text.empty()) {
        const char32_t character = takeCharacter(text);
        if (character == '\n') breaker.startLine();
        else if (!hasNoWidth(character)) breaker.add(character);
    }

    double longest = room;
    if (room == 0)
        for (const auto& line : layout.lines) longest = std::max(longest, double(line.width));
    const double share = alignment == Alignment::Left ? 0 : alignment == Alignment::Center ? 0.5 : 1;
    constexpr double MOST_HEIGHT = 1e9;
    double top = margin;
    for (auto& line : layout.lines) {
        // Whole pixels keep small letters crisp.
        line.x = float(margin + std::floor((longest - line.width) * share));
        line.baseLine = int(top) + typeface->ascent;
        // The cap keeps the conversions to int in range however many lines there are.
        top = std::min(top + typeface->lineHeight, MOST_HEIGHT);
    }
    layout.width = int(std::ceil(longest)) + 2 * margin;
    layout.height = int(top) + margin;
    return layout;
}

} // namespace platform
