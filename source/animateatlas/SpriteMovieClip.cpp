/*
 * Turns elapsed time into whole steps of the symbol and keeps the rest: at 24 frames a second, 100
 * milliseconds make two steps and leave 16.7.
 */
#include "animateatlas/SpriteMovieClip.h"

namespace animateatlas::displayobject {

void SpriteMovieClip::update(int milliseconds) {
    if (framerate <= 0) return;
    const double duration = 1000 / framerate;
    frameElapsed += milliseconds;
    for (; frameElapsed > duration; frameElapsed -= duration) symbol->nextFrame();
    for (; frameElapsed < -duration; frameElapsed += duration) symbol->prevFrame();
}

} // namespace animateatlas::displayobject
