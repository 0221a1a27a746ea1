#pragma once

#include "flixel/text/FlxText.h"
#include "prelude.h"

// A line that scripts put on the screen. It fades after five seconds.
class DebugLuaText : public flixel::text::FlxText {
  public:
    DebugLuaText(String text, Ref<FlxTypedGroup> parentGroup, FlxColor color);

    double disableTime = 6; // seconds until nothing is left of it
    Ref<FlxTypedGroup> parentGroup;

    void update(double elapsed) override;
    void destroy() override;
};
