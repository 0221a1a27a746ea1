/*
 * Gives world objects their movement, their place on the screen and their overlap tests. Changes
 * to the watched points update two flags, so that an object at rest costs update() almost nothing.
 * Tests use upright boxes made of position and size.
 */
#include "flixel/FlxObject.h"

#include "flixel/FlxCamera.h"
#include "flixel/FlxG.h"
#include "flixel/group/FlxTypedSpriteGroup.h"

namespace flixel {

using math::FlxPoint;

// Two doubles take 16 bytes, so both bases together must have 48; a field added to either stops
// the build here.
static_assert(sizeof(FlxBasic) + sizeof(math::PointWatcher) + 2 * sizeof(double) == 64);

FlxObject::FlxObject(double x, double y, double width, double height)
    : x_(x), y_(y), width_(width), height_(height) {
    // From here on, changes to these points arrive in pointChanged.
    scrollFactor.watcher = velocity.watcher = acceleration.watcher = this;
}

void FlxObject::pointChanged(FlxPoint& point) {
    if (&point == &scrollFactor) scrollsFully = point.x == 1 && point.y == 1;
    else moves = velocity.x != 0 || velocity.y != 0 || acceleration.x != 0 || acceleration.y != 0;
}

void FlxObject::update(double elapsed) {
    if (!moves || !active) return;
    // Velocity changes first and the move uses the new value: from rest, acceleration 100 over 0.1
    // s gives velocity 10 and a move of 1.
    velocity.set(velocity.x + acceleration.x * elapsed, velocity.y + acceleration.y * elapsed);
    setPosition(x + velocity.x * elapsed, y + velocity.y * elapsed);
}

// Fills the caller's point if there is one, which saves making a new object.
static Ref<FlxPoint> give(const Ref<FlxPoint>& point, double x, double y) {
    if (!point) return make<FlxPoint>(x, y);
    point->set(x, y);
    return point;
}

Ref<FlxPoint> FlxObject::getMidpoint(Ref<FlxPoint> point) const {
    return give(point, x + width / 2, y + height / 2);
}
Ref<FlxPoint> FlxObject::getPosition(Ref<FlxPoint> point) const { return give(point, x, y); }

Ref<FlxPoint> FlxObject::getScreenPosition(Ref<FlxPoint> point, Ref<FlxCamera> camera) const {
    if (!camera) camera = FlxG::camera;
    // With x 500, scroll 200 and factor 0.5 the result is 400. Zoom isn't included.
    return give(point, x - camera->scroll.x * scrollFactor.x, y - camera->scroll.y * scrollFactor.y);
}

bool FlxObject::isOnScreen(Ref<FlxCamera> camera) const {
    if (!camera) camera = FlxG::camera;
    Ref<FlxPoint> place = getScreenPosition(nullptr, camera);
    return camera->area().meets(place->x, place->y, place->x + width, place->y + height);
}

FlxObject* FlxObject::screenCenter(int axes) {
    if (axes & FlxAxes::X) x = (FlxG::width - width) * 0.5;
    if (axes & FlxAxes::Y) y = (FlxG::height - height) * 0.5;
    return this;
}

bool FlxObject::overlaps(Ref<FlxBasic> other) const {
    if (!other) return false;
    Ref<group::FlxTypedGroup> members = cast<group::FlxTypedGroup>(other);
    if (Ref<group::FlxTypedSpriteGroup> sprites = cast<group::FlxTypedSpriteGroup>(other))
        members = sprites->group;
    if (members) {
        for (const Ref<FlxBasic>& member : members->members)
            if (member && member->exists && overlaps(member)) return true;
        return false;
    }
    Ref<FlxObject> box = cast<FlxObject>(other);
    // Strict comparisons: boxes that only touch don't overlap.
    return box && x < box->x + box->width && box->x < x + width && y < box->y + box->height &&
           box->y < y + height;
}

bool FlxObject::overlapsPoint(Ref<FlxPoint> point) const {
    // The left and top edges belong to the box, the right and bottom ones don't, so neighbours
    // never share a point.
    return point->x >= x && point->x < x + width && point->y >= y && point->y < y + height;
}

} // namespace flixel
