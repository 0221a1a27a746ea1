#pragma once

#include "prelude.h"

// A sprite that a Lua script has made.
class ModchartSprite : public FlxSprite {
  public:
    ModchartSprite(double x = 0, double y = 0);

    bool wasAdded = false; // it is in the scene
    Map<String, Array<double>> animOffsets;
};
