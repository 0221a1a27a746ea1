#include "platform/files/letter_case.h"

namespace platform::files {

// Letters of two bytes in UTF-8; their other forms have two bytes as well.
static int smallLetter(int letter) {
    auto within = [letter](int first, int last) { return letter >= first && letter <= last; };
    if (within(0xC0, 0xDE) && letter != 0xD7) return letter + 0x20;
    if (within(0x100, 0x137) && letter != 0x130) return letter | 1;
    if (within(0x139, 0x148) || within(0x179, 0x17E)) return letter + (letter & 1);
    if (within(0x14A, 0x177)) return letter | 1;
    if (letter == 0x178) return 0xFF;
    if (letter == 0x386) return 0x3AC; // Greek with accents has no order
    if (within(0x388, 0x38A)) return letter + 0x25;
    if (letter == 0x38C) return 0x3CC;
    if (within(0x38E, 0x38F)) return letter + 0x3F;
    if (within(0x391, 0x3AB) && letter != 0x3A2) return letter + 0x20;
    if (within(0x400, 0x40F)) return letter + 0x50;
    if (within(0x410, 0x42F)) return letter + 0x20;
    if (within(0x460, 0x481) || within(0x48A, 0x4BF) || within(0x4D0, 0x52F)) return letter | 1;
    return letter;
}

// The one before it, at one of these distances, whose small form it is.
static int capitalLetter(int letter) {
    if (letter == 0xFF) return 0x178;
    for (int distance : {0x20, 0x50, 1, 0x26, 0x25, 0x40, 0x3F})
        if (smallLetter(letter - distance) == letter) return letter - distance;
    return letter;
}

static std::string change(std::string_view original, char firstOfAscii, int (*change)(int)) {
    std::string text(original);
    for (size_t at = 0; at < text.size(); at++) {
        const unsigned char first = text[at];
        if (first >= firstOfAscii && first < firstOfAscii + 26) text[at] ^= 0x20;
        const bool isPair =
            first >= 0xC3 && first <= 0xDF && at + 1 < text.size() && (text[at + 1] & 0xC0) == 0x80;
        if (!isPair) continue;
        const int letter = change((first & 0x1F) << 6 | (text[at + 1] & 0x3F));
        text[at] = char(0xC0 | letter >> 6);
        text[++at] = char(0x80 | (letter & 0x3F));
    }
    return text;
}

std::string ignoringCase(std::string_view text) { return change(text, 'A', smallLetter); }
std::string inCapitals(std::string_view text) { return change(text, 'a', capitalLetter); }

} // namespace platform::files
