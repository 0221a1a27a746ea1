/*
 * Turns pointer events in window pixels into positions in the game, on a camera and in the world.
 * deliver() collects position, buttons and wheel as events arrive; update() then derives the
 * positions that the frame works with, and endFrame() ends the frame's button states and wheel
 * movement. overlaps() builds on the same conversions.
 */
#include "flixel/input/FlxMouse.h"

#include "flixel/FlxCamera.h"
#include "flixel/FlxG.h"
#include "flixel/FlxGame.h"
#include "platform/host.h"

namespace flixel::input::mouse {

bool FlxMouse::set_visible(bool value) {
    platform::host().setCursorVisible(value);
    return cursorVisible = value;
}

void FlxMouse::deliver(const platform::Event& event) {
    using platform::EventKind;
    // Button events carry a position too, so a click counts where it happened even without a move
    // before it.
    if (event.kind == EventKind::mouseMove || event.kind == EventKind::mouseDown ||
        event.kind == EventKind::mouseUp)
        windowX = event.x, windowY = event.y;
    // Several wheel events in one frame add up until endFrame().
    if (event.kind == EventKind::mouseWheel) wheel += event.y;
    if (event.code < 0 || event.code > 2) return;
    if (event.kind == EventKind::mouseDown) buttons[event.code].press(event.time);
    if (event.kind == EventKind::mouseUp) buttons[event.code].release(event.time);
}

void FlxMouse::update() {
    // Compares with the position at the last update, so a pointer that moved away and back in
    // between hasn't moved.
    justMoved = windowX != lastX || windowY != lastY;
    lastX = windowX, lastY = windowY;
    // With the game at 100 in the window and a scale of 2, window position 500 becomes 200. This
    // must precede getWorldPosition(), which starts from screenX and screenY.
    screenX = wholeNumber((windowX - FlxG::game->x) / FlxG::game->scale());
    screenY = wholeNumber((windowY - FlxG::game->y) / FlxG::game->scale());
    Ref<math::FlxPoint> world = getWorldPosition();
    set(world->x, world->y);
}

void FlxMouse::endFrame() {
    for (KeyState& button : buttons) button.endFrame();
    wheel = 0;
}

Ref<math::FlxPoint> FlxMouse::getScreenPosition(Ref<FlxCamera> camera, Ref<math::FlxPoint> point) const {
    if (!camera) camera = FlxG::camera;
    if (!point) point = math::FlxPoint::get();
    // Zoom works about the camera's centre. For a camera at 0, 640 wide, with zoom 2 and initial
    // zoom 1, screen position 320 stays 320 while 0 becomes (0 + 320) / 2 = 160.
    double grown = camera->zoom - camera->initialZoom;
    point->set((screenX - camera->x + camera->width * grown / 2) / camera->zoom,
               (screenY - camera->y + camera->height * grown / 2) / camera->zoom);
    return point;
}

Ref<math::FlxPoint> FlxMouse::getWorldPosition(Ref<FlxCamera> camera, Ref<math::FlxPoint> point) const {
    // Chosen here as well, because the scroll below is read from the same camera.
    if (!camera) camera = FlxG::camera;
    point = getScreenPosition(camera, point);
    point->set(point->x + camera->scroll.x, point->y + camera->scroll.y);
    return point;
}

Ref<math::FlxPoint> FlxMouse::getPosition(Ref<math::FlxPoint> point) const {
    if (!point) point = math::FlxPoint::get();
    point->set(x, y);
    return point;
}

// As the player sees it: what doesn't scroll with the camera stays under the pointer.
bool FlxMouse::overlaps(Ref<FlxBasic> objectOrGroup, Ref<FlxCamera> camera) const {
    if (Ref<group::FlxTypedGroup> group = cast<group::FlxTypedGroup>(objectOrGroup)) {
        // Goes through a copy of the list, skips members that don't exist and descends into nested
        // groups.
        for (const Ref<FlxBasic>& member : group->members.copy())
            if (member && member->exists && overlaps(member, camera)) return true;
        return false;
    }
    const Ref<FlxObject> object = cast<FlxObject>(objectOrGroup);
    if (!object) return false;
    if (!camera) camera = object->camera;
    const Ref<math::FlxPoint> pointer = getScreenPosition(camera),
                              place = object->getScreenPosition(nullptr, camera);
    // Moves the pointer into the object's own coordinates: for an object at 500 seen at 20, a
    // pointer at 25 becomes 505, still 5 inside.
    pointer->set(pointer->x - place->x + object->x, pointer->y - place->y + object->y);
    return object->overlapsPoint(pointer);
}

} // namespace flixel::input::mouse
