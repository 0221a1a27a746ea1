#pragma once
#include "platform/graphics/image.h"

namespace platform {

// Reads the commonest kinds of sheets, with 8 bits a channel or 256 colours, not interlaced, several times as
// fast as the general decoder.
// Nothing for any other or damaged file: the general decoder is asked then and says what is wrong.
std::optional<Image> readSheetPng(std::span<const std::byte> file);

} // namespace platform
