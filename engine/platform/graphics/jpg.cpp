/*
 * Decodes a jpg with stb_image and copies the result into an Image; the size is checked between
 * reading the header and decoding.
 */
#include "platform/graphics/jpg.h"

#include <cstring>

#define STB_IMAGE_IMPLEMENTATION
#define STB_IMAGE_STATIC
#define STBI_ONLY_JPEG
#define STBI_NO_STDIO
#pragma clang diagnostic push
#pragma clang diagnostic ignored "-Wunused-function"
#include <stb/stb_image.h>
#pragma clang diagnostic pop

namespace platform {

std::optional<Image> readJpg(std::span<const std::byte> file, std::string& problem) {
    auto* data = reinterpret_cast<const stbi_uc*>(file.data());
    // stb_image counts bytes in an int, so a longer file is cut to what that can hold.
    int size = int(std::min<std::size_t>(file.size(), INT32_MAX));
    int width = 0, height = 0, channels = 0;
    if (!stbi_info_from_memory(data, size, &width, &height, &channels)) {
        problem = "neither png nor jpg";
        return {};
    }
    // Refused before decoding, so that a header can't demand memory for an absurd size.
    if (!Image::sizeAllowed(width, height)) {
        problem = "absurd size";
        return {};
    }
    // The 4 asks for red, green, blue and alpha whatever the file holds, which is the layout of
    // Pixels.
    stbi_uc* decoded = stbi_load_from_memory(data, size, &width, &height, &channels, 4);
    if (!decoded) {
        problem = stbi_failure_reason();
        return {};
    }
    Pixels pixels(std::size_t(width) * height);
    std::memcpy(pixels.data(), decoded, pixels.size() * 4);
    stbi_image_free(decoded);
    return Image(width, height, std::move(pixels));
}

} // namespace platform
