/*
 * Sends a speck upwards with random speed, drift and size, and once its lifetime has run out
 * lowers alpha and size together. Nothing here kills it, so that is left to its owner.
 */
#include "objects/props/PhillyGlowParticle.h"

#include "settings/ClientPrefs.h"
#include "settings/Paths.h"

static double between(double least, double most) { return FlxG::random->float_(least, most); }

PhillyGlowParticle::PhillyGlowParticle(double x, double y, FlxColor color)
    : FlxSprite(x, y, Paths::image("philly/particle")), lifeTime(between(0.6, 0.9)), decay(between(0.8, 1)) {
    this->color = color;
    antialiasing = ClientPrefs::globalAntialiasing;
    if (!ClientPrefs::flashing) {
        // Half the alpha at half the rate takes as long to fade: 0.5 / 0.45 equals 1 / 0.9.
        decay /= 2;
        alpha = 0.5;
    }
    originalScale = between(0.75, 1);
    scale.set(originalScale, originalScale);
    scrollFactor.set(between(0.3, 0.75), between(0.65, 0.75));
    velocity.set(between(-40, 40), between(-250, -175));
    acceleration.set(between(-10, 10), 25);
}

void PhillyGlowParticle::update(double elapsed) {
    lifeTime -= elapsed;
    if (lifeTime < 0) {
        lifeTime = 0;
        alpha -= decay * elapsed;
        // Stops at 0, as a negative scale would mirror the picture.
        if (alpha > 0) scale.set(originalScale * alpha, originalScale * alpha);
    }
    FlxSprite::update(elapsed);
}
