#pragma once

#include "prelude.h"

// A crowd that dances to the left and to the right in turn, in one of two moods.
class BackgroundGirls : public FlxSprite {
  public:
    BackgroundGirls(double x, double y);

    bool isPissed = true;
    bool danceDir = false; // last to the right

    void dance();
    void swapDanceType(); // to the other mood
};
