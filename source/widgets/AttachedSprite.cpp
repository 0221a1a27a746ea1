/*
 * Shows a picture or an animation that follows another sprite, copying its place and scroll factor
 * and, by choice, its angle, alpha and visibility.
 */
#include "widgets/AttachedSprite.h"

#include "settings/ClientPrefs.h"
#include "settings/Paths.h"

AttachedSprite::AttachedSprite(String file, String anim, String library, bool loop) {
    if (!anim.isNull()) {
        frames = Paths::getSparrowAtlas(file, library);
        animation->addByPrefix("idle", anim, 24, loop);
        animation->play("idle");
    } else if (!file.isNull()) {
        loadGraphic(Paths::image(file));
    }
    antialiasing = ClientPrefs::globalAntialiasing;
    // Without arguments both factors become 0, so the picture ignores the camera until a tracked
    // sprite lends it its own.
    scrollFactor.set();
}

void AttachedSprite::update(double elapsed) {
    FlxSprite::update(elapsed);
    if (!sprTracker) return;
    setPosition(sprTracker->x + xAdd, sprTracker->y + yAdd);
    scrollFactor = sprTracker->scrollFactor;
    if (copyAngle) angle = sprTracker->angle + angleAdd;
    if (copyAlpha) alpha = sprTracker->alpha * alphaMult;
    if (copyVisible) visible = sprTracker->visible;
}

void AttachedSprite::destroy() {
    sprTracker = nullptr;
    FlxSprite::destroy();
}
