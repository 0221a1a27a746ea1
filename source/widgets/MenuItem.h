#pragma once

#include "prelude.h"

// The title of a week in the story menu.
class MenuItem : public FlxSprite {
  public:
    MenuItem(double x, double y, String weekFile = "");

    double targetY = 0;  // its row, counted from the selected week
    int flashingInt = 0; // frames since it was chosen
    bool isFlashing = false;
    int fakeFramerate; // frames from one flash to the next

    void startFlashing(); // until its end
    void update(double elapsed) override;
};
