#pragma once

#include "flixel/FlxState.h"

namespace flixel::addons::transition {

// The engine plays no transition of its own: what stands here is for the game's fades.
class FlxTransitionableState : public FlxState {
  public:
    // One-shot wishes: the next switch doesn't cover the old screen, doesn't uncover the new one.
    inline static bool skipNextTransIn = false, skipNextTransOut = false;

    inline static Value defaultTransIn, defaultTransOut;
    Value transIn = defaultTransIn, transOut = defaultTransOut;
};

} // namespace flixel::addons::transition
