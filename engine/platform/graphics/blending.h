#pragma once
#include "platform/graphics/renderer.h"

namespace platform {

// Whether the card's own arithmetic can't do it.
inline bool needsCopy(Blend blend) { return blend >= Blend::Darken; }

// Sets the arithmetic for colours that come premultiplied.
void useBlending(Blend blend);

// The program that lays the picture `layer` over `below`, two
// pictures of `size` with the pixels of the target.
extern const char* const mixingVertex;
std::string mixingFragment(Blend blend);

} // namespace platform
