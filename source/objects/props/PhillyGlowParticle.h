#pragma once

#include "prelude.h"

// A speck of light that rises, fades and shrinks.
class PhillyGlowParticle : public FlxSprite {
  public:
    PhillyGlowParticle(double x, double y, FlxColor color);

    double lifeTime; // seconds until it fades
    double decay;    // alpha a second
    double originalScale;

    void update(double elapsed) override;
};
