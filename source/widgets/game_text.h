#pragma once

#include "flixel/text/FlxText.h"
#include "prelude.h"

struct HIDDEN TextLook {
    int size = 16;
    const char* alignment = "center";
    double border = 0; // width of the black outline
    FlxColor colour = FlxColor::WHITE;
};

// Letters of the game's font that stay in their place when the
// camera moves. `width`: 0 for as wide as the text is.
Ref<text::FlxText> makeText(double x, double y, double width, const String& text, const TextLook& look);
