/*
 * Moves a text along with another sprite: the tracked place plus an offset, and by choice
 * visibility and alpha, are copied before the text itself is updated.
 */
#include "widgets/AttachedText.h"

AttachedText::AttachedText(String text, double offsetX, double offsetY, bool bold, double scale)
    : Alphabet(0, 0, text, bold), offsetX(offsetX), offsetY(offsetY) {
    scaleX = scale;
    scaleY = scale;
}

void AttachedText::update(double elapsed) {
    if (sprTracker) {
        setPosition(sprTracker->x + offsetX, sprTracker->y + offsetY);
        if (copyVisible) visible = sprTracker->visible;
        if (copyAlpha) alpha = sprTracker->alpha;
    }
    Alphabet::update(elapsed);
}

void AttachedText::destroy() {
    sprTracker = nullptr;
    Alphabet::destroy();
}
