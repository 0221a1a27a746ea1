#pragma once
#include "platform/graphics/image.h"

namespace platform {

// Nothing, and the reason in `problem`, when it can't be decoded.
std::optional<Image> readJpg(std::span<const std::byte> file, std::string& problem);

} // namespace platform
