/*
 * Shows a line that stays put when the camera scrolls and, in its last second, takes the seconds
 * left as its opacity.
 */
#include "scripting/DebugLuaText.h"

#include "settings/Paths.h"

using flixel::text::FlxTextBorderStyle;

DebugLuaText::DebugLuaText(String text, Ref<FlxTypedGroup> parentGroup, FlxColor color)
    : FlxText(10, 10, 0, text, 16), parentGroup(parentGroup) {
    setFormat(Paths::font("vcr.ttf"), 16, color, "left", FlxTextBorderStyle::OUTLINE, FlxColor::BLACK);
    scrollFactor.set(0, 0);
    borderSize = 1;
}

void DebugLuaText::update(double elapsed) {
    FlxText::update(elapsed);
    disableTime = std::max(disableTime - elapsed, 0.0);
    // With 0.25 seconds left alpha is 0.25; above one second it stays untouched.
    if (disableTime < 1) alpha = disableTime;
}

void DebugLuaText::destroy() {
    parentGroup = nullptr;
    FlxText::destroy();
}
