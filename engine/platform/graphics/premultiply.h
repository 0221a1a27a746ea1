#pragma once
#include <cstddef>
#include <cstdint>

namespace platform {

// Pixels of four bytes, alpha last. Rounded to the nearest value, so that opaque colours stay exact.
void premultiply(const std::uint8_t* from, std::uint8_t* to, std::size_t pixels);
void unpremultiply(std::uint8_t* bytes, std::size_t pixels);

} // namespace platform
