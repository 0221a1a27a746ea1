/*
 * Counts how long a sing pose has lasted, which the base update leaves out for players, and
 * follows up finished miss and death animations.
 */
#include "objects/Boyfriend.h"

void Boyfriend::update(double elapsed) {
    if (!debugMode && animation->curAnim) {
        if (animation->name.startsWith("sing")) holdTimer += elapsed;
        else holdTimer = 0;
        if (animation->finished && animation->name.endsWith("miss")) playAnim("idle", true, false, 10);
        if (animation->finished && animation->name == "firstDeath" && startedDeath) playAnim("deathLoop");
    }
    Character::update(elapsed);
}
