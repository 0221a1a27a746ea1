/*
 * Makes a group behave as one sprite: an inner FlxTypedGroup holds the members, and the setters
 * here hand changes on to them. Members store final positions and angles, not ones relative to the
 * group. So prepare() adds the group's values on entry, remove() takes them off, and the setters
 * pass on differences. Alpha and flips work otherwise: draw() applies them to each member for
 * every frame.
 */
#include "flixel/group/FlxTypedSpriteGroup.h"

#include "flixel/FlxCamera.h"
#include "runtime/script_call.h"

#include <algorithm>

namespace flixel::group {

FlxTypedSpriteGroup::FlxTypedSpriteGroup(double x, double y, int maxSize)
    : FlxSprite(x, y), group(make<FlxTypedGroup>(maxSize)) {}

template <class F> void FlxTypedSpriteGroup::eachSprite(F action) const {
    // Slots that are empty or hold no sprite are skipped, but `exists` is not looked at, so
    // members waiting to be recycled move along with the group.
    const Level level;
    for (const Value& member : ListWalk(group->members))
        if (FlxSprite* sprite = objectAs<FlxSprite>(member)) action(*sprite);
}

// ---- members ----

void FlxTypedSpriteGroup::prepare(FlxSprite& sprite) {
    // The sprite comes with a position relative to the group: at 10 in a group at 100 it goes to
    // 110.
    sprite.setPosition(sprite.x + x, sprite.y + y);
    sprite.angle += angle;
    // Handed on only if it was set on the group; otherwise the sprite keeps its own value, and the
    // same goes for the colour and blend below.
    if (scrollFactorWasSet) sprite.scrollFactor = scrollFactor;
    if (colourWasSet) sprite.color = color;
    if (blendWasSet) sprite.blend = blend;
    if (!cameras_.isNull()) sprite.cameras = cameras_;
}

Ref<FlxSprite> FlxTypedSpriteGroup::add(Ref<FlxSprite> sprite) {
    // The inner group refuses duplicates as well, but by then prepare() would have shifted the
    // sprite a second time.
    if (!sprite || group->members.contains(sprite)) return sprite;
    prepare(*sprite);
    group->add(Ref<FlxBasic>(sprite));
    return sprite;
}

Ref<FlxSprite> FlxTypedSpriteGroup::insert(int position, Ref<FlxSprite> sprite) {
    if (!sprite || group->members.contains(sprite)) return sprite;
    prepare(*sprite);
    group->insert(position, Ref<FlxBasic>(sprite));
    return sprite;
}

Ref<FlxSprite> FlxTypedSpriteGroup::remove(Ref<FlxSprite> sprite, bool splice) {
    if (!sprite || !group->members.contains(sprite)) return sprite;
    sprite->setPosition(sprite->x - x, sprite->y - y); // so that it may be added again
    sprite->angle -= angle;
    // draw() left the group's alpha here; without this the sprite would stay faded outside the
    // group.
    sprite->groupAlpha = 1;
    group->remove(sprite, splice);
    return sprite;
}

// Unlike remove(), this leaves positions and angles as they are, with the group's share still in
// them.
void FlxTypedSpriteGroup::clear() { group->clear(); }

Ref<FlxBasic> FlxTypedSpriteGroup::recycle(const Class* type, Function factory, bool, bool revive) {
    if (Ref<FlxBasic> found = group->getFirstAvailable(type)) {
        if (revive) found->revive();
        // It never left the group, so it isn't prepared again and keeps its last position. New
        // sprites below go through add() and are shifted.
        return found;
    }
    if (factory) return add(factory().to<Ref<FlxSprite>>());
    return type && type->create ? add(cast<FlxSprite>(type->create(nullptr, 0))) : nullptr;
}

// ---- every frame ----

void FlxTypedSpriteGroup::update(double elapsed) {
    group->update(elapsed);
    FlxObject::update(elapsed);
}

void FlxTypedSpriteGroup::draw() {
    // Nested groups multiply: 0.5 inside 0.5 gives the members 0.25.
    double shownAlpha = alpha_ * groupAlpha;
    if (shownAlpha <= 0) return;
    DrawingOn narrowed(cameras_);
    eachSprite([this, shownAlpha](FlxSprite& sprite) {
        if (!sprite.exists || !sprite.visible) return;
        sprite.groupAlpha = shownAlpha;
        const bool ownX = sprite.flipX, ownY = sprite.flipY;
        // Two flips cancel out: a flipped sprite in a flipped group shows unflipped. Each sprite
        // is mirrored in its place, its position is not. The own values are put back after
        // drawing, or the flip would alternate from frame to frame.
        sprite.flipX = ownX != flipX;
        sprite.flipY = ownY != flipY;
        sprite.draw();
        sprite.flipX = ownX;
        sprite.flipY = ownY;
    });
}

void FlxTypedSpriteGroup::destroy() {
    group->destroy();
    FlxSprite::destroy();
}

// ---- what it hands on ----

double FlxTypedSpriteGroup::set_x(double value) {
    // Only the difference is passed on, so members keep their distances: from 100 to 130, one at
    // 110 goes to 140. `x_` must keep the old value until that is worked out.
    if (double way = value - x_; way != 0) eachSprite([way](FlxSprite& sprite) { sprite.x += way; });
    return x_ = value;
}

double FlxTypedSpriteGroup::set_y(double value) {
    if (double way = value - y_; way != 0) eachSprite([way](FlxSprite& sprite) { sprite.y += way; });
    return y_ = value;
}

double FlxTypedSpriteGroup::set_angle(double value) {
    // Each member turns by the difference about itself; positions don't change.
    if (double way = value - angle_; way != 0) eachSprite([way](FlxSprite& sprite) { sprite.angle += way; });
    return angle_ = value;
}

void FlxTypedSpriteGroup::pointChanged(math::FlxPoint& point) {
    FlxSprite::pointChanged(point);
    // The address tells which point has changed. Scale is copied, not multiplied, so it replaces
    // what the members had.
    if (&point == &scale) eachSprite([this](FlxSprite& sprite) { sprite.scale = scale; });
    if (&point != &scrollFactor) return;
    scrollFactorWasSet = true;
    eachSprite([this](FlxSprite& sprite) { sprite.scrollFactor = scrollFactor; });
}

util::FlxColor FlxTypedSpriteGroup::set_color(util::FlxColor value) {
    // Makes prepare() colour sprites that join later, whatever the value set.
    colourWasSet = true;
    eachSprite([value](FlxSprite& sprite) { sprite.color = value; });
    return color_ = value;
}

bool FlxTypedSpriteGroup::set_antialiasing(bool value) {
    eachSprite([value](FlxSprite& sprite) { sprite.antialiasing = value; });
    return antialiasing_ = value;
}

openfl::display::BlendMode FlxTypedSpriteGroup::set_blend(openfl::display::BlendMode value) {
    blendWasSet = true;
    eachSprite([value](FlxSprite& sprite) { sprite.blend = value; });
    return blend_ = value;
}

Array<Ref<FlxCamera>> FlxTypedSpriteGroup::set_cameras(Array<Ref<FlxCamera>> value) {
    eachSprite([&value](FlxSprite& sprite) { sprite.cameras = value; });
    return cameras_ = value;
}

// ---- extent ----

// Over all members that exist, those of inner groups included; `start` and `size` choose the axis.
bool FlxTypedSpriteGroup::extent(Extent& extent, double (FlxObject::*start)() const,
                                 double (FlxObject::*size)() const) const {
    eachSprite([&](FlxSprite& sprite) {
        if (!sprite.exists) return;
        // An inner group adds its members, not its own box, so an empty one doesn't stretch the
        // result.
        if (FlxTypedSpriteGroup* inner = dynamic_cast<FlxTypedSpriteGroup*>(&sprite)) {
            inner->extent(extent, start, size);
            return;
        }
        extent.from = std::min(extent.from, (sprite.*start)());
        extent.to = std::max(extent.to, (sprite.*start)() + (sprite.*size)());
    });
    // False when no sprite was counted, and the width or height is then 0.
    return extent.from <= extent.to;
}

double FlxTypedSpriteGroup::get_width() const {
    Extent sides;
    // Sprites at 10 with width 20 and at 50 with width 5 span 10 to 55, so 45. The group's own x
    // plays no part.
    return extent(sides, &FlxObject::get_x, &FlxObject::get_width) ? sides.to - sides.from : 0;
}

double FlxTypedSpriteGroup::get_height() const {
    Extent sides;
    return extent(sides, &FlxObject::get_y, &FlxObject::get_height) ? sides.to - sides.from : 0;
}

bool FlxTypedSpriteGroup::isOnScreen(Ref<FlxCamera> camera) const {
    bool any = false;
    // One existing member on screen is enough; `visible` is not asked here.
    eachSprite([&](FlxSprite& sprite) { any |= sprite.exists && sprite.isOnScreen(camera); });
    return any;
}

} // namespace flixel::group
