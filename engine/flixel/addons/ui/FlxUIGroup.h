#pragma once

#include "flixel/group/FlxTypedSpriteGroup.h"

namespace flixel::addons::ui {

// Widgets that belong together.
class FlxUIGroup : public group::FlxTypedSpriteGroup {
  public:
    using FlxTypedSpriteGroup::FlxTypedSpriteGroup;
    String name;                  // free for its owner
    bool broadcastToFlxUI = true; // tell the screen of changes
};

} // namespace flixel::addons::ui
