#pragma once

namespace openfl::display {

enum class BlendMode {
    ADD, ALPHA, DARKEN, DIFFERENCE, ERASE, HARDLIGHT, INVERT, LAYER, LIGHTEN, MULTIPLY, NORMAL, OVERLAY, SCREEN,
    SHADER, SUBTRACT,
};

} // namespace openfl::display
