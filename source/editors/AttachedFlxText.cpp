/*
 * Makes a text copy place, angle and alpha from a tracked sprite in each update, until destroy()
 * drops the reference.
 */
#include "editors/AttachedFlxText.h"

namespace editors {

AttachedFlxText::AttachedFlxText(double x, double y, double fieldWidth, String text, int size,
                                 bool embeddedFont)
    : FlxText(x, y, fieldWidth, text, size, embeddedFont) {}

void AttachedFlxText::update(double elapsed) {
    FlxText::update(elapsed);
    if (!sprTracker) return;
    // After the base update, so that the sprite's place wins over the text's own motion.
    setPosition(sprTracker->x + xAdd, sprTracker->y + yAdd);
    angle = sprTracker->angle;
    alpha = sprTracker->alpha;
}

void AttachedFlxText::destroy() {
    sprTracker = nullptr;
    FlxText::destroy();
}

} // namespace editors
