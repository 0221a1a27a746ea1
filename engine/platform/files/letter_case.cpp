#include "platform/files/letter_case.h"

namespace platform::files {

// Letters of two bytes in UTF-8; their small forms have two bytes as well.
static int smallLetter(int letter) {
    auto within = [letter](int first, int last) { return letter >= first && letter <= last; };
    if (within(0xC0, 0xDE) && letter != 0xD7) return letter + 0x20;
    if (within(0x100, 0x137) && letter != 0x130) return letter | 1;
    if (within(0x139, 0x148) || within(0x179, 0x17E)) return letter + (letter & 1);
    if (within(0x14A, 0x177)) return letter | 1;
    if (letter == 0x178) return 0xFF;
    if (within(0x391, 0x3A9)) return letter + 0x20;
    if (within(0x400, 0x40F)) return letter + 0x50;
    if (within(0x410, 0x42F)) return letter + 0x20;
    if (within(0x460, 0x481) || within(0x48A, 0x4BF) || within(0x4D0, 0x52F)) return letter | 1;
    return letter;
}

std::string ignoringCase(std::string_view name) {
    std::string text(name);
    for (size_t at = 0; at < text.size(); at++) {
        unsigned char first = text[at];
        if (first >= 'A' && first <= 'Z') text[at] += 'a' - 'A';
        if (first < 0xC0 || first > 0xDF || at + 1 == text.size()) continue;
        int letter = smallLetter((first & 0x1F) << 6 | (text[at + 1] & 0x3F));
        text[at] = char(0xC0 | letter >> 6);
        text[++at] = char(0x80 | (letter & 0x3F));
    }
    return text;
}

} // namespace platform::files
