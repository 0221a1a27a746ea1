/*
 * Converts between plain colours and colours multiplied by their alpha. The way there takes four
 * pixels at once; the way back goes one by one and can't recover what rounding took.
 */
#include "platform/graphics/premultiply.h"

#include <algorithm>
#include <cstring>

namespace platform {

void premultiply(const std::uint8_t* from, std::uint8_t* to, std::size_t pixels) {
    // Four pixels at once, each channel in 16 bits.
    using Bytes = std::uint8_t __attribute__((vector_size(16)));
    using Shorts = std::uint16_t __attribute__((vector_size(32)));
    auto four = [](const std::uint8_t* source, std::uint8_t* target) {
        Bytes bytes;
        std::memcpy(&bytes, source, 16);
        Shorts colours = __builtin_convertvector(bytes, Shorts);
        Shorts factors =
            __builtin_shufflevector(colours, colours, 3, 3, 3, 3, 7, 7, 7, 7, 11, 11, 11, 11, 15, 15, 15, 15);
        // Alpha's own factor becomes 255, so it comes out of the division unchanged.
        factors |= Shorts{0, 0, 0, 255, 0, 0, 0, 255, 0, 0, 0, 255, 0, 0, 0, 255};
        // 200 at alpha 128: 25600 + 128 = 25728, plus its high byte 100 is 25828, shifted to 100.
        // The largest sum, 65153 + 254, still fits 16 bits.
        Shorts products = colours * factors + 128;
        bytes = __builtin_convertvector((products + (products >> 8)) >> 8, Bytes); // ÷ 255
        std::memcpy(target, &bytes, 16);
    };
    std::size_t whole = pixels / 4 * 16, rest = pixels * 4 - whole;
    for (std::size_t i = 0; i < whole; i += 16) four(from + i, to + i);
    // Up to three pixels are left; padding them to four keeps reads and writes within the given
    // memory.
    std::uint8_t last[16]{};
    std::memcpy(last, from + whole, rest);
    four(last, last);
    std::memcpy(to + whole, last, rest);
}

void unpremultiply(std::uint8_t* bytes, std::size_t pixels) {
    for (std::size_t i = 0; i < pixels * 4; i += 4) {
        unsigned alpha = bytes[i + 3];
        if (alpha == 0 || alpha == 255) continue;
        // 100 at alpha 128 gives (25500 + 64) / 128 = 199. A colour above its alpha would pass
        // 255, hence the limit.
        for (int channel = 0; channel < 3; ++channel)
            bytes[i + channel] = std::uint8_t(std::min(255u, (bytes[i + channel] * 255 + alpha / 2) / alpha));
    }
}

} // namespace platform
