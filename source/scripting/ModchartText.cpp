/*
 * Gives script-made text its starting look, white and centred with a black outline, and ties it to
 * the HUD camera.
 */
#include "scripting/ModchartText.h"

#include "settings/Paths.h"
#include "song/PlaySession.h"

using flixel::text::FlxTextBorderStyle;

ModchartText::ModchartText(double x, double y, String text, double width) : FlxText(x, y, width, text, 16) {
    setFormat(Paths::font("vcr.ttf"), 16, FlxColor::WHITE, "center", FlxTextBorderStyle::OUTLINE,
              FlxColor::BLACK);
    // The camera is looked up by name in the play state.
    cameras = Array<Ref<FlxCamera>>{getProperty(PlaySession::instance, "camHUD").to<Ref<FlxCamera>>()};
    scrollFactor.set(0, 0);
    borderSize = 2;
}
