#pragma once

#include "flixel/addons/transition/FlxTransitionableState.h"

namespace flixel::addons::ui {

// A screen that hears what happens to its widgets.
class FlxUIState : public transition::FlxTransitionableState {
  public:
    virtual void getEvent(String id, Value sender, Value data, Array<> params = nullptr) {}
};

} // namespace flixel::addons::ui
