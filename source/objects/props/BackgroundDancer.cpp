/*
 * Registers two sets of frames from one atlas animation as left and right, and switches between
 * them on each call of dance, so the caller sets the beat.
 */
#include "objects/props/BackgroundDancer.h"

#include "settings/ClientPrefs.h"
#include "settings/CoolUtil.h"
#include "settings/Paths.h"

BackgroundDancer::BackgroundDancer(double x, double y) : FlxSprite(x, y) {
    frames = Paths::getSparrowAtlas("limo/limoDancer");
    animation->addByIndices("danceLeft", "bg dancer sketch PINK", CoolUtil::numberArray(15), "", 24, false);
    animation->addByIndices("danceRight", "bg dancer sketch PINK", CoolUtil::numberArray(30, 15), "", 24,
                            false);
    // Agrees with danceDir being false, so the first dance goes to the right.
    animation->play("danceLeft");
    antialiasing = ClientPrefs::globalAntialiasing;
}

void BackgroundDancer::dance() {
    danceDir = !danceDir;
    animation->play(danceDir ? "danceRight" : "danceLeft", true);
}
