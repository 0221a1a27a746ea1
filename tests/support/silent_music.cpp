/*
 * Builds a WAV file in memory whose samples all have the same value.
 */
#include "support/silent_music.h"

// Writes the lowest byte first, as WAV wants it.
static std::string number(size_t value, int bytes) {
    std::string text;
    for (; bytes; --bytes, value >>= 8) text += char(value & 255);
    return text;
}

std::string silentMusic(int seconds) { // a WAV file of 8 bits
    constexpr int rate = 8000;
    size_t size = size_t(rate) * seconds;
    // 36 is the header's 44 bytes without the first 8.
    return "RIFF" + number(36 + size, 4) + "WAVEfmt " + number(16, 4) + number(1, 2) + number(1, 2) +
           number(rate, 4) + number(rate, 4) + number(1, 2) + number(8, 2) + "data" + number(size, 4) +
           std::string(size, char(128));
}
