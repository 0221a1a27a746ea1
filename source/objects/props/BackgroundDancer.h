#pragma once

#include "prelude.h"

// Dances to the left and to the right in turn.
class BackgroundDancer : public FlxSprite {
  public:
    BackgroundDancer(double x, double y);

    bool danceDir = false; // last to the right

    void dance();
};
