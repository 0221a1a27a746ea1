#pragma once

#include "prelude.h"

// A glow from below the city that leaps up on a bop and sinks again.
class PhillyGlowGradient : public FlxSprite {
  public:
    PhillyGlowGradient(double x, double y);

    double originalY; // of its upper edge when it has leapt up
    int originalHeight = 400;
    double intendedAlpha = 1;

    void bop();
    void update(double elapsed) override;

  private:
    void stretch(double height);
};
