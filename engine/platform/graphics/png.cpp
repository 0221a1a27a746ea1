/*
 * Reads and writes png files by way of libspng. Reading tries the fast reader for common sheets
 * first and falls back to the general decoder, which also words the reason for a refusal. Both
 * directions use pixels of four bytes, red, green, blue, alpha, and an empty result means failure.
 */
#include "platform/graphics/png.h"
#include "platform/graphics/png_sheet.h"

#include <cstdlib>
#include <cstring>
#include <spng.h>

namespace platform {

// Frees the context on every way out of a function; a copy would free it twice.
struct Context {
    explicit Context(int flags) : spng(spng_ctx_new(flags)) {}
    ~Context() { spng_ctx_free(spng); }
    Context(const Context&) = delete;
    spng_ctx* spng;
};

bool isPng(std::span<const std::byte> file) {
    return file.size() >= 8 && std::memcmp(file.data(), "\x89PNG\r\n\x1a\n", 8) == 0;
}

// Copies first, as the bytes may lie at any address, then swaps for a little-endian processor: 00
// 00 01 00 gives 256.
std::uint32_t bigEndian(const std::byte* bytes) {
    std::uint32_t value;
    std::memcpy(&value, bytes, 4);
    return __builtin_bswap32(value);
}

std::optional<Image> readPng(std::span<const std::byte> file, std::string& problem) {
    if (std::optional<Image> image = readSheetPng(file)) return image;

    Context context(0);
    // Other programs read files with wrong check sums; the pixels behind them are checked by the decoder.
    spng_set_crc_action(context.spng, SPNG_CRC_USE, SPNG_CRC_USE);
    spng_set_png_buffer(context.spng, file.data(), file.size());
    spng_ihdr header;
    int error = spng_get_ihdr(context.spng, &header);
    // Checked before memory is set aside, as a few bytes of header can claim billions of pixels.
    if (!error && !Image::sizeAllowed(header.width, header.height)) {
        problem = "absurd size";
        return {};
    }
    if (!error) {
        Pixels pixels(std::size_t(header.width) * header.height);
        // The length is in bytes, four a pixel; SPNG_DECODE_TRNS applies the transparency of a
        // tRNS chunk.
        error = spng_decode_image(context.spng, pixels.data(), pixels.size() * 4, SPNG_FMT_RGBA8,
                                  SPNG_DECODE_TRNS);
        if (!error) return Image(int(header.width), int(header.height), std::move(pixels));
    }
    problem = spng_strerror(error);
    return {};
}

std::vector<std::byte> writePng(const Image& image) {
    Context context(SPNG_CTX_ENCODER);
    spng_set_option(context.spng, SPNG_ENCODE_TO_BUFFER, 1);
    // Screenshots are taken while the game runs: quick comes before small.
    spng_set_option(context.spng, SPNG_IMG_COMPRESSION_LEVEL, 2);
    spng_set_option(context.spng, SPNG_FILTER_CHOICE, SPNG_FILTER_CHOICE_UP);
    spng_ihdr header{};
    header.width = std::uint32_t(image.width());
    header.height = std::uint32_t(image.height());
    header.bit_depth = 8;
    header.color_type = SPNG_COLOR_TYPE_TRUECOLOR_ALPHA;
    spng_set_ihdr(context.spng, &header);
    std::vector<std::byte> result;
    if (image.empty()) return result;
    std::size_t length = std::size_t(image.width()) * image.height() * 4;
    if (spng_encode_image(context.spng, image.row(0), length, SPNG_FMT_PNG, SPNG_ENCODE_FINALIZE))
        return result;
    int error = 0;
    std::size_t size = 0;
    void* buffer = spng_get_png_buffer(context.spng, &size, &error);
    if (!buffer) return result;
    auto* bytes = static_cast<std::byte*>(buffer);
    result.assign(bytes, bytes + size);
    // The library hands this buffer over to its caller, who has to free it.
    std::free(buffer);
    return result;
}

} // namespace platform
