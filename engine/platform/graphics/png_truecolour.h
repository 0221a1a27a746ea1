#pragma once
#include "platform/graphics/image.h"

namespace platform {

// Reads the commonest kind of sheet, 8 bits a channel, not interlaced, twice as fast as the general decoder.
// Nothing for any other or damaged file: the general decoder is asked then and says what is wrong.
std::optional<Image> readTruecolourPng(std::span<const std::byte> file);

} // namespace platform
