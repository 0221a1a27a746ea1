#pragma once

#include "platform/graphics/renderer.h"

namespace openfl::display {

enum class BlendMode {
    ADD, ALPHA, DARKEN, DIFFERENCE, ERASE, HARDLIGHT, INVERT, LAYER, LIGHTEN, MULTIPLY, NORMAL, OVERLAY, SCREEN,
    SHADER, SUBTRACT,
};

// What the renderer does for a mode; those that make no sense for single pictures draw normally.
inline platform::Blend blendFor(BlendMode mode) {
    using enum platform::Blend;
    constexpr platform::Blend blends[] = {Add,    Normal,   Darken, Difference, Erase,  HardLight, Invert,  Normal,
                                          Lighten, Multiply, Normal, Overlay,    Screen, Normal,    Subtract};
    return blends[int(mode)];
}

} // namespace openfl::display
