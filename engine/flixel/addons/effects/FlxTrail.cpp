/*
 * Keeps a fixed set of sprites as a trail and reuses them in a ring. The members are ordered from
 * oldest to newest; when the countdown ends, update moves the first to the end, has record copy
 * the target into it and spreads the alphas anew.
 */
#include "flixel/addons/effects/FlxTrail.h"

#include "runtime/script_call.h"

namespace flixel::addons::effects {

FlxTrail::FlxTrail(Ref<FlxSprite> target, Value graphic, int length, int delay, double alpha, double diff)
    : target(target), delay(delay), hasOwnPicture(!graphic.isNull()), framesLeft(delay), newestAlpha(alpha),
      step(diff) {
    for (int i = 0; i < length; ++i) {
        ScriptCall::attend();
        add(make<FlxSprite>(0, 0, graphic));
    }
    resetTrail();
}

// Hides the copies without removing them; record shows each again when its turn comes.
void FlxTrail::resetTrail() {
    for (const Ref<FlxBasic>& copy : members) copy->exists = false;
}

void FlxTrail::record(FlxSprite& copy) const {
    if (!hasOwnPicture) {
        const animation::FlxAnimation* playing = target->animation->curAnim.get();
        copy.frame = target->frame;
        // Two flips cancel out: a flipped target playing a flipped animation is recorded
        // unflipped.
        copy.flipX = target->flipX != (playing && playing->flipX);
        copy.flipY = target->flipY != (playing && playing->flipY);
    }
    copy.setPosition(target->x, target->y);
    copy.angle = target->angle;
    copy.scale = target->scale;
    copy.offset = target->offset;
    copy.origin = target->origin;
    copy.scrollFactor = target->scrollFactor;
    copy.antialiasing = target->antialiasing;
    copy.exists = true;
}

void FlxTrail::update(double elapsed) {
    FlxSpriteGroup::update(elapsed);
    // With a delay of 3, every third update records.
    if (!target || --framesLeft > 0 || length == 0) return;
    framesLeft = delay;
    // The oldest record becomes the newest, on top of the others.
    Ref<FlxSprite> newest = cast<FlxSprite>(members.shift());
    record(*newest);
    members.push(newest);
    // With 10 copies, alpha 0.4 and step 0.05, index 9 gets 0.4 and index 8 gets 0.35.
    for (int i = 0; i < length; ++i)
        cast<FlxSprite>(members[i])->alpha = newestAlpha - step * (length - 1 - i);
}

void FlxTrail::destroy() {
    FlxSpriteGroup::destroy();
    target = nullptr;
}

} // namespace flixel::addons::effects
