/*
 * Holds the pointer's position, its three buttons and the wheel for the current frame. Events
 * change the raw window position and buttons at once, while x, y, screenX, screenY and justMoved
 * change only in update(). So deliver() comes first, then update(), then the game's own code, and
 * endFrame() last.
 */
#pragma once

#include "flixel/input/FlxKeyboard.h"
#include "flixel/math/FlxPoint.h"

namespace platform {
struct Event;
}

namespace flixel {
class FlxBasic;
class FlxCamera;
} // namespace flixel

namespace flixel::input::mouse {

class FlxMouse : public math::FlxPoint { // x, y: in the world of the main camera, scroll added
  public:
    // Worked out from the window position by taking off the game's offset and dividing by its
    // scale.
    int screenX = 0, screenY = 0; // game pixels
    int wheel = 0;                // up positive, 0 without movement
    bool justMoved = false;
    PROPERTY(bool, visible); // the cursor
    READ_PROPERTY(bool, pressed);
    READ_PROPERTY(bool, justPressed);
    READ_PROPERTY(bool, justReleased);
    READ_PROPERTY(bool, pressedMiddle);
    READ_PROPERTY(bool, justPressedMiddle);
    READ_PROPERTY(bool, justReleasedMiddle);
    READ_PROPERTY(bool, pressedRight);
    READ_PROPERTY(bool, justPressedRight);
    READ_PROPERTY(bool, justReleasedRight);
    // The getters read the button table by index: 0 is the main button, 1 the middle and 2 the
    // right one.
    bool get_pressed() const { return buttons[0].is(PRESSED); }
    bool get_justPressed() const { return buttons[0].is(JUST_PRESSED); }
    bool get_justReleased() const { return buttons[0].is(JUST_RELEASED); }
    bool get_pressedMiddle() const { return buttons[1].is(PRESSED); }
    bool get_justPressedMiddle() const { return buttons[1].is(JUST_PRESSED); }
    bool get_justReleasedMiddle() const { return buttons[1].is(JUST_RELEASED); }
    bool get_pressedRight() const { return buttons[2].is(PRESSED); }
    bool get_justPressedRight() const { return buttons[2].is(JUST_PRESSED); }
    bool get_justReleasedRight() const { return buttons[2].is(JUST_RELEASED); }
    bool get_visible() const { return cursorVisible; }
    bool set_visible(bool value);

    // Without a camera the main one is used. A point passed in is overwritten and returned,
    // otherwise a new one is fetched.
    Ref<math::FlxPoint> getScreenPosition(Ref<FlxCamera> camera = nullptr,
                                          Ref<math::FlxPoint> point = nullptr) const;
    Ref<math::FlxPoint> getWorldPosition(Ref<FlxCamera> camera = nullptr,
                                         Ref<math::FlxPoint> point = nullptr) const;
    Ref<math::FlxPoint> getPosition(Ref<math::FlxPoint> point = nullptr) const;
    // Without a camera, each object is tested on its own camera.
    bool overlaps(Ref<FlxBasic> objectOrGroup, Ref<FlxCamera> camera = nullptr) const;

    HIDDEN void deliver(const platform::Event& event);
    HIDDEN void update(); // once a frame, before the screen
    HIDDEN void endFrame();

  private:
    // Indexed by the event's button code; deliver() drops codes outside 0 to 2.
    KeyState buttons[3];
    // Window pixels; lastX and lastY hold the position at the previous update.
    int windowX = 0, windowY = 0, lastX = 0, lastY = 0;
    bool cursorVisible = true;
};

} // namespace flixel::input::mouse
