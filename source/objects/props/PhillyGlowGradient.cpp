/*
 * Lets a glow shrink by 1000 pixels a second and hides it when no height is left; bop restores
 * height, place and alpha.
 */
#include "objects/props/PhillyGlowGradient.h"

#include "settings/ClientPrefs.h"
#include "settings/Paths.h"

#include <cmath>

PhillyGlowGradient::PhillyGlowGradient(double x, double y)
    : FlxSprite(x, y, Paths::image("philly/gradient")), originalY(y) {
    antialiasing = ClientPrefs::globalAntialiasing;
    scrollFactor.set(0, 0.75);
    stretch(originalHeight);
}

// Its lower edge stays where it is.
void PhillyGlowGradient::stretch(double newHeight) {
    setGraphicSize(2000, newHeight);
    updateHitbox();
    // At height 300 the upper edge lies 100 below originalY, which keeps the lower one at
    // originalY + 400.
    y = originalY + (originalHeight - height);
    alpha = intendedAlpha;
}

void PhillyGlowGradient::bop() { stretch(originalHeight); }

void PhillyGlowGradient::update(double elapsed) {
    // Rounds to whole pixels: 400 after 1/60 s is 383.33, so 383.
    const double left = std::floor(height - 1000 * elapsed + 0.5);
    if (left > 0) {
        stretch(left);
    } else {
        alpha = 0;
        y = -5000;
    }
    FlxSprite::update(elapsed);
}
