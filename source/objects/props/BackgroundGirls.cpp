/*
 * Alternates between two sets of frames on each dance; a change of mood registers other frames
 * under the same two names, so dance needn't know the mood.
 */
#include "objects/props/BackgroundGirls.h"

#include "settings/CoolUtil.h"
#include "settings/Paths.h"

BackgroundGirls::BackgroundGirls(double x, double y) : FlxSprite(x, y) {
    frames = Paths::getSparrowAtlas("weeb/bgFreaks");
    // Flips isPissed from true to false, so the crowd starts as "BG girls group".
    swapDanceType();
    animation->play("danceLeft");
}

void BackgroundGirls::dance() {
    danceDir = !danceDir;
    animation->play(danceDir ? "danceRight" : "danceLeft", true);
}

void BackgroundGirls::swapDanceType() {
    isPissed = !isPissed;
    const String frameNames = isPissed ? "BG fangirls dissuaded" : "BG girls group";
    animation->addByIndices("danceLeft", frameNames, CoolUtil::numberArray(14), "", 24, false);
    animation->addByIndices("danceRight", frameNames, CoolUtil::numberArray(30, 15), "", 24, false);
    dance();
}
