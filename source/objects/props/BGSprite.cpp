/*
 * Shows a still image, or an atlas when animation names are given, the first of which becomes the
 * one that dance plays.
 */
#include "objects/props/BGSprite.h"

#include "settings/ClientPrefs.h"
#include "settings/Paths.h"

BGSprite::BGSprite(String image, double x, double y, double scrollX, double scrollY, Array<String> animations,
                   bool loop)
    : FlxSprite(x, y) {
    if (animations.isNull()) {
        if (!image.isNull()) loadGraphic(Paths::image(image));
        // A still needs no updates; a velocity given to it does nothing until active is set again.
        active = false;
    } else {
        frames = Paths::getSparrowAtlas(image);
        for (int i = 0; i < animations.length; ++i)
            animation->addByPrefix(animations[i], animations[i], 24, loop);
        if (animations.length) {
            idleAnim = animations[0];
            animation->play(idleAnim);
        }
    }
    scrollFactor.set(scrollX, scrollY);
    antialiasing = ClientPrefs::globalAntialiasing;
}

void BGSprite::dance(bool force) {
    // Without force, an animation that is still running carries on.
    if (!idleAnim.isNull()) animation->play(idleAnim, force);
}
