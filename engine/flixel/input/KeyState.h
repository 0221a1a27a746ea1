#pragma once

#include "runtime/reflect.h"

namespace flixel::input {

enum FlxInputState { JUST_RELEASED = -1, RELEASED = 0, PRESSED = 1, JUST_PRESSED = 2 };

// A key or button in this frame. One that goes down and up between two frames is just pressed in the first and
// just released in the second. Times are those of the player's finger, on the host's clock.
class HIDDEN KeyState {
  public:
    void press(int64_t time) {
        if (!isHeld()) state = JUST_PRESSED, releaseFollows = false, pressTime = time;
    }
    bool release(int64_t time) { // false when it wasn't held
        if (!isHeld()) return false;
        if (state == JUST_PRESSED) releaseFollows = true;
        else state = JUST_RELEASED;
        releaseTime = time;
        return true;
    }
    void endFrame() {
        if (state == JUST_PRESSED) state = releaseFollows ? JUST_RELEASED : PRESSED;
        else if (state == JUST_RELEASED) state = RELEASED;
        releaseFollows = false;
    }

    // `PRESSED` holds in the frame of the press too.
    bool is(int wanted) const { return wanted == PRESSED ? state > 0 : state == wanted; }
    // When it last came into a state: the press for those of a held key, else the release.
    int64_t cameInto(int wanted) const { return wanted > 0 ? pressTime : releaseTime; }

  private:
    bool isHeld() const { return state > 0 && !releaseFollows; }

    signed char state = RELEASED;
    bool releaseFollows = false; // went up in the frame in which it went down
    int64_t pressTime = 0, releaseTime = 0;
};

} // namespace flixel::input
