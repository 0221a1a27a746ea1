/*
 * Steps through a list of sheet positions over time. update() collects elapsed time and calls
 * advance() for each frame that is due. A new position goes through set_curFrame(), which has the
 * controller show it only while this animation is the current one. A run that doesn't loop
 * finishes in end(), which reports to the controller.
 */
#include "flixel/animation/FlxAnimation.h"

#include "flixel/animation/FlxAnimationController.h"

#include <algorithm>
#include <cmath>

namespace flixel::animation {

FlxAnimation::FlxAnimation(FlxAnimationController* parent, String name, Array<int> frames, double frameRate,
                           bool looped, bool flipX, bool flipY)
    : name(name), looped(looped), flipX(flipX), flipY(flipY), parent(parent), sequence(frames),
      rate(frameRate) {}

Array<int> FlxAnimation::get_frames() {
    // set_frames() clears isShared, so the copy is made once, before a caller can change an array
    // that others use too.
    if (isShared) set_frames(sequence.copy());
    return sequence;
}

Array<int> FlxAnimation::set_frames(Array<int> value) {
    isShared = false;
    return sequence = value;
}

int FlxAnimation::set_curFrame(int value) {
    currentFrame = std::clamp(value, 0, std::max(numFrames - 1, 0));
    if (parent && parent->current == this) parent->show(*this);
    return value;
}

void FlxAnimation::play(bool force, bool backwards, int frame) {
    // A run that goes on in the same direction is only unpaused; `frame` is ignored.
    if (!force && !finished && reversed == backwards) {
        paused = false;
        return;
    }
    reversed = backwards;
    paused = finished = false;
    timeInFrame = 0;
    int last = numFrames - 1;
    frame = std::clamp(frame, 0, std::max(last, 0));
    // `frame` counts from the start of the run: with 6 frames, 1 means position 1 forwards and 5 -
    // 1 = 4 backwards.
    curFrame = reversed ? last - frame : frame;
}

void FlxAnimation::restart() { play(true, reversed); }

void FlxAnimation::stop() { finished = paused = true; }

void FlxAnimation::reset() {
    stop();
    curFrame = reversed ? numFrames - 1 : 0;
}

void FlxAnimation::finish() {
    curFrame = reversed ? 0 : numFrames - 1;
    end();
}

void FlxAnimation::pause() { paused = true; }
void FlxAnimation::resume() { paused = false; }

void FlxAnimation::reverse() {
    reversed = !reversed;
    if (finished) play(false, reversed);
}

void FlxAnimation::end() {
    // The flags are set before the report, so a callback that plays this animation again gets a
    // fresh start.
    finished = paused = true;
    if (parent) parent->reportEnd(name);
}

// One frame on, in whichever direction.
void FlxAnimation::advance() {
    int last = numFrames - 1;
    bool atEnd = currentFrame == (reversed ? 0 : last);
    if (!atEnd) curFrame = currentFrame + (reversed ? -1 : 1);
    else if (looped) curFrame = reversed ? last : 0;
    else end();
}

void FlxAnimation::update(double elapsed) {
    // Written as !(rate > 0) so that NaN leaves here too.
    if (paused || finished || !(rate > 0) || numFrames == 0) return;
    if (looped && numFrames == 1) return; // as most notes
    timeInFrame += elapsed * FlxAnimationController::globalSpeed;
    // After a whole round the frames only repeat: an absurd rate costs no more than that.
    double round = numFrames / rate;
    if (looped && timeInFrame > round) timeInFrame = std::fmod(timeInFrame, round) + 1 / rate;
    // A callback may pause or stop the animation during advance(), so both flags are checked
    // before each step.
    while (timeInFrame >= 1 / rate && !finished && !paused) {
        timeInFrame -= 1 / rate;
        advance();
    }
}

void FlxAnimation::destroy() {
    parent = nullptr;
    stop();
}

} // namespace flixel::animation
