/*
 * Places a running soldier by the song clock rather than by a velocity, so that he is on his mark
 * at strumTime whatever the frame rate. After that time "shot" plays where he stands, and he is
 * killed when it has finished. resetShit leaves strumTime alone, so the caller has to set it.
 */
#include "objects/props/TankmenBG.h"

#include "settings/ClientPrefs.h"
#include "settings/Paths.h"
#include "song/Conductor.h"

TankmenBG::TankmenBG(double x, double y, bool facingRight) : FlxSprite(x, y), goingRight(facingRight) {
    frames = Paths::getSparrowAtlas("tankmanKilled1");
    animation->addByPrefix("run", "tankman running", 24, true);
    animation->addByPrefix("shot", "John Shot "_s + FlxG::random->int_(1, 2), 24, false);
    animation->play("run");
    if (const Ref<FlxAnimation> run = animation->curAnim) // out of step with the others
        run->curFrame = FlxG::random->int_(0, std::max(run->numFrames - 1, 0));
    antialiasing = ClientPrefs::globalAntialiasing;
    updateHitbox();
    setGraphicSize(int(width * 0.8));
    updateHitbox();
}

void TankmenBG::resetShit(double x, double y, bool goingRight) {
    setPosition(x, y);
    flipX = this->goingRight = goingRight;
    endingOffset = FlxG::random->float_(50, 200);
    tankSpeed = FlxG::random->float_(0.6, 1);
}

void TankmenBG::update(double elapsed) {
    FlxSprite::update(elapsed);
    visible = x > -0.5 * FlxG::width && x < 1.2 * FlxG::width;
    if (animation->name == "run") {
        const double way = (Conductor::songPosition - strumTime) * tankSpeed;
        // At strumTime way is 0. At speed 0.8 and 1000 ms earlier it is -800, which puts him 800
        // pixels short of his mark.
        x = goingRight ? 0.02 * FlxG::width - endingOffset + way : 0.74 * FlxG::width + endingOffset - way;
    } else if (animation->finished) {
        kill();
    }
    if (Conductor::songPosition <= strumTime) return;
    // Reached in each frame after the hit; without force a shot under way isn't restarted.
    animation->play("shot");
    if (goingRight) offset.set(300, 200);
}
