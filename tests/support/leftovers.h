#pragma once

#include "platform/graphics/texture.h"
#include "runtime/object.h"

#include <functional>
#include <utility>

using Leftovers = std::pair<int, int>; // objects, textures

// What something leaves behind that happens again and again. The first two times don't count: they may leave what
// serves the others.
inline Leftovers leftoversOf(const std::function<void()>& happen, int times = 2) {
    happen(), happen();
    const int objects = Object::living, textures = platform::Texture::living();
    while (times-- > 0) happen();
    return {Object::living - objects, platform::Texture::living() - textures};
}
