#pragma once

#include "flixel/text/FlxText.h"
#include "prelude.h"

// A text that a Lua script has made, on the HUD.
class ModchartText : public flixel::text::FlxText {
  public:
    ModchartText(double x, double y, String text, double width);

    bool wasAdded = false; // it is in the scene
};
