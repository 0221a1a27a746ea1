/*
 * Opens a picture so that its size is known at once while the pixels may come later. An intact png
 * gives its size from fixed places in its header and is decoded in the background; anything else
 * goes through Image::load on the calling thread and comes back in a future that is already
 * filled.
 */
#include "platform/graphics/pending_image.h"
#include "platform/background.h"
#include "platform/files/files.h"
#include "platform/graphics/png.h"

#include <algorithm>
#include <cstring>
#include <libdeflate.h>

namespace platform {

// Whether every part arrived as it was written: whoever has the pixels decoded later can't turn back.
static bool isWhole(std::span<const std::byte> file) {
    // Length, type and check sum take 12 bytes besides the data; the condition keeps the
    // subtraction below from wrapping around.
    for (std::size_t position = 8; position + 12 <= file.size();) {
        std::size_t length = bigEndian(&file[position]);
        if (length > file.size() - position - 12) return false;
        const std::byte* type = &file[position + 4];
        if (libdeflate_crc32(0, type, length + 4) != bigEndian(type + 4 + length)) return false;
        // Signature 8 and header chunk 25 make 33: an earlier end would leave no size to read.
        if (std::memcmp(type, "IEND", 4) == 0) return position >= 33; // behind the size
        position += length + 12;
    }
    return false;
}

static Image decode(const std::string& file, const std::string& name, int width, int height) {
    std::optional<Image> image;
    try {
        image = Image::decode(std::as_bytes(std::span(file)), name);
    } catch (const std::bad_alloc&) {
    }
    // The size was promised already, so a failed decode gives a picture of that size instead.
    return image ? std::move(*image) : Image(width, height);
}

std::optional<PendingImage> PendingImage::load(const std::string& path, int longestSide) {
    std::string file;
    try {
        file = files::read(path);
    } catch (const std::exception&) {
        // Image::load says what is wrong.
    }
    std::span<const std::byte> bytes = std::as_bytes(std::span(file));
    if (isPng(bytes) && isWhole(bytes)) {
        std::uint32_t width = bigEndian(&bytes[16]), height = bigEndian(&bytes[20]);
        if (Image::sizeAllowed(width, height)) {
            if (std::max(width, height) > std::uint32_t(longestSide)) return {};
            // The closure takes the file over, since decoding may outlast this call; `bytes` must
            // not be used afterwards.
            return PendingImage{int(width), int(height), inBackground([=, file = std::move(file)] {
                                    return decode(file, path, int(width), int(height));
                                })};
        }
    }
    std::optional<Image> image = Image::load(path);
    if (!image || std::max(image->width(), image->height()) > longestSide) return {};
    std::promise<Image> done;
    PendingImage result{image->width(), image->height(), done.get_future()};
    done.set_value(std::move(*image));
    return result;
}

} // namespace platform
