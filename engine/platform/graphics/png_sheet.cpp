#include "platform/graphics/png_sheet.h"
#include "platform/graphics/png.h"

#include <algorithm>
#include <array>
#include <cstring>
#include <libdeflate.h>

namespace platform {

namespace {

// What the numbers in a picture of 256 colours stand for, as they lie in memory.
struct Palette {
    std::array<std::uint8_t[4], 256> colours{};

    Palette() {
        for (auto& colour : colours) colour[3] = 255;
    }
    void readColours(std::span<const std::byte> data) {
        for (std::size_t i = 0; i < std::min<std::size_t>(data.size() / 3, 256); ++i)
            std::memcpy(colours[i], &data[i * 3], 3);
    }
    void readAlphas(std::span<const std::byte> data) {
        for (std::size_t i = 0; i < std::min<std::size_t>(data.size(), 256); ++i)
            colours[i][3] = std::uint8_t(data[i]);
    }
};

struct Header {
    std::uint32_t width = 0, height = 0;
    int channels = 0; // 1: a number in the palette
    Palette palette;
    std::vector<std::byte> joined; // the compressed pixels when they lie in several chunks
    std::span<const std::byte> compressed;
};

} // namespace

static bool readHeader(std::span<const std::byte> data, Header& header) {
    if (data.size() != 13) return false;
    header.width = bigEndian(&data[0]);
    header.height = bigEndian(&data[4]);
    int depth = int(data[8]), type = int(data[9]), interlaced = int(data[12]);
    header.channels = type == 6 ? 4 : type == 2 ? 3 : type == 3 ? 1 : 0;
    return depth == 8 && !interlaced && header.channels && Image::sizeAllowed(header.width, header.height);
}

static bool readChunks(std::span<const std::byte> file, Header& header) {
    std::vector<std::span<const std::byte>> parts;
    std::size_t total = 0;
    for (std::size_t position = 8; position + 12 <= file.size();) {
        std::size_t length = bigEndian(&file[position]);
        if (length > file.size() - position - 12) return false;
        const std::byte* type = &file[position + 4];
        std::span<const std::byte> data = file.subspan(position + 8, length);
        auto is = [type](const char* name) { return std::memcmp(type, name, 4) == 0; };
        if (is("IHDR") && !readHeader(data, header)) return false;
        if (is("PLTE")) header.palette.readColours(data);
        if (is("tRNS")) {
            // One colour of an opaque picture can stand for "transparent".
            if (header.channels != 1) return false;
            header.palette.readAlphas(data);
        }
        if (is("IDAT")) {
            parts.push_back(data);
            total += length;
        }
        if (is("IEND")) break;
        position += length + 12;
    }
    if (!header.channels || parts.empty()) return false;
    if (parts.size() == 1) {
        header.compressed = parts[0];
        return true;
    }
    header.joined.reserve(total);
    for (auto part : parts) header.joined.insert(header.joined.end(), part.begin(), part.end());
    header.compressed = header.joined;
    return true;
}

// The four channels of one pixel, worked on at once.
using Bytes = std::uint8_t __attribute__((vector_size(4)));
using Shorts = std::int16_t __attribute__((vector_size(8)));

template <int channels> static Bytes fetch(const std::uint8_t* from) {
    Bytes pixel{};
    std::memcpy(&pixel, from, channels);
    return pixel;
}

static Shorts widen(Bytes pixel) { return __builtin_convertvector(pixel, Shorts); }
static Shorts absolute(Shorts value) {
    Shorts sign = value >> 15;
    return (value ^ sign) - sign;
}

// Whichever of left, above and corner is nearest to left + above - corner, in this order of preference.
static Bytes paeth(Bytes left, Bytes above, Bytes corner) {
    Shorts a = widen(left), b = widen(above), c = widen(corner);
    Shorts toLeft = absolute(b - c), toAbove = absolute(a - c), toCorner = absolute(a + b - c - c);
    Shorts useLeft = (toLeft <= toAbove) & (toLeft <= toCorner);
    Shorts useAbove = ~useLeft & (toAbove <= toCorner);
    Shorts chosen = (a & useLeft) | (b & useAbove) | (c & ~(useLeft | useAbove));
    return __builtin_convertvector(chosen, Bytes);
}

static Bytes average(Bytes left, Bytes above) {
    return __builtin_convertvector((widen(left) + widen(above)) >> 1, Bytes);
}

// Each pixel is stored as the difference to a guess from its neighbours. `from` may lie in the same buffer,
// ahead of `to`: every pixel is read before its place is written.
template <int channels, class Guess> static void restore(const std::uint8_t* from, std::uint8_t* to,
                                                         const std::uint8_t* above, int width, Guess guess) {
    Bytes left{}, corner{};
    for (int x = 0; x < width; ++x) {
        Bytes up = fetch<4>(above + x * 4);
        Bytes pixel = fetch<channels>(from + x * channels) + guess(left, up, corner);
        left = pixel;
        corner = up;
        if (channels == 3) pixel[3] = 255;
        std::memcpy(to + x * 4, &pixel, 4);
    }
}

template <int channels> static bool restoreRow(int filter, const std::uint8_t* from, std::uint8_t* to,
                                               const std::uint8_t* above, int width) {
    switch (filter) {
    case 0:
        restore<channels>(from, to, above, width, [](Bytes, Bytes, Bytes) { return Bytes{}; });
        return true;
    case 1:
        restore<channels>(from, to, above, width, [](Bytes left, Bytes, Bytes) { return left; });
        return true;
    case 2: restore<channels>(from, to, above, width, [](Bytes, Bytes up, Bytes) { return up; }); return true;
    case 3:
        restore<channels>(from, to, above, width,
                          [](Bytes left, Bytes up, Bytes) { return average(left, up); });
        return true;
    case 4: restore<channels>(from, to, above, width, paeth); return true;
    }
    return false;
}

// A row of numbers that stand for colours. `above` is the row before it.
static bool restoreNumbers(int filter, const std::uint8_t* from, std::uint8_t* to, const std::uint8_t* above,
                           int width) {
    std::uint8_t left = 0, corner = 0;
    switch (filter) {
    case 0: std::memcpy(to, from, std::size_t(width)); return true;
    case 1:
        for (int x = 0; x < width; ++x) to[x] = left = std::uint8_t(from[x] + left);
        return true;
    case 2:
        for (int x = 0; x < width; ++x) to[x] = std::uint8_t(from[x] + above[x]);
        return true;
    case 3:
        for (int x = 0; x < width; ++x) to[x] = left = std::uint8_t(from[x] + (left + above[x]) / 2);
        return true;
    case 4:
        for (int x = 0; x < width; ++x) {
            std::uint8_t guess = paeth(Bytes{left}, Bytes{above[x]}, Bytes{corner})[0];
            to[x] = left = std::uint8_t(from[x] + guess);
            corner = above[x];
        }
        return true;
    }
    return false;
}

// `packed` lies at the end of the picture's own memory: each row is read before its place is written.
static bool restoreFromPalette(const Header& header, const std::uint8_t* packed, std::uint8_t* picture) {
    std::size_t width = header.width;
    std::vector<std::uint8_t> row(width), above(width);
    for (std::size_t y = 0; y < header.height; ++y, packed += width + 1) {
        if (!restoreNumbers(*packed, packed + 1, row.data(), above.data(), int(width))) return false;
        for (std::uint8_t number : row) {
            std::memcpy(picture, header.palette.colours[number], 4);
            picture += 4;
        }
        row.swap(above);
    }
    return true;
}

template <int channels>
static bool restoreChannels(const Header& header, const std::uint8_t* packed, std::uint8_t* picture) {
    std::size_t width = header.width;
    std::vector<std::uint8_t> nothing(width * 4);
    const std::uint8_t* above = nothing.data();
    for (std::size_t y = 0; y < header.height; ++y, packed += width * channels + 1) {
        if (!restoreRow<channels>(*packed, packed + 1, picture, above, int(width))) return false;
        above = picture;
        picture += width * 4;
    }
    return true;
}

std::optional<Image> readSheetPng(std::span<const std::byte> file) {
    Header header;
    if (!readChunks(file, header)) return {};

    // Rows are unpacked to the end of the picture's own memory and restored from there to their places: a
    // second buffer would cost more than the restoring. Each row brings one byte for its filter.
    std::size_t width = header.width, height = header.height;
    std::size_t rowSize = width * header.channels + 1;
    Pixels pixels(width * height + (height + 3) / 4);
    auto* bytes = reinterpret_cast<std::uint8_t*>(pixels.data());
    std::uint8_t* packed = bytes + pixels.size() * 4 - rowSize * height;

    libdeflate_decompressor* decompressor = libdeflate_alloc_decompressor();
    if (!decompressor) return {};
    libdeflate_result result = libdeflate_zlib_decompress(
        decompressor, header.compressed.data(), header.compressed.size(), packed, rowSize * height, nullptr);
    libdeflate_free_decompressor(decompressor);
    if (result != LIBDEFLATE_SUCCESS) return {};

    auto restore = header.channels == 4   ? restoreChannels<4>
                   : header.channels == 3 ? restoreChannels<3>
                                          : restoreFromPalette;
    if (!restore(header, packed, bytes)) return {};
    pixels.resize(width * height);
    return Image(int(width), int(height), std::move(pixels));
}

} // namespace platform
