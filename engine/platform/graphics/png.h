#pragma once
#include "platform/graphics/image.h"

namespace platform {

bool isPng(std::span<const std::byte> file);
std::uint32_t bigEndian(const std::byte* bytes); // how its numbers lie there
// Nothing, and the reason in `problem`, when it can't be decoded.
std::optional<Image> readPng(std::span<const std::byte> file, std::string& problem);
// Empty when memory runs out.
std::vector<std::byte> writePng(const Image& image);

} // namespace platform
