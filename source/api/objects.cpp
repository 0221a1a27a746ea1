/*
 * Lets scripts place, scale, blend and query what is on the screen. A function turns a name into
 * an object and acts on it; where it uses findOrReport, a miss ends in a message to the script.
 * Names are resolved in different ways: by tag or path, by single word, by path alone, or, in the
 * deprecated functions, by sprite tag alone. The two string converters belong to TembraLua, so
 * other code can share the names of cameras and blend modes.
 */
#include "api/lookup.h"

// Where objects are, how large, on which camera, and how they are drawn.

using namespace api;
using openfl::display::BlendMode;

// Case doesn't matter, so "camHUD", "camhud" and "HUD" are the same. An unknown or misspelt name
// gives the game camera, not an error; without a running song play() raises one.
Ref<FlxCamera> TembraLua::cameraFromString(String name) {
    name = name.toLowerCase();
    if (name == "camhud" || name == "hud") return play()->camHUD;
    if (name == "camother" || name == "other") return play()->camOther;
    return play()->camGame;
}

BlendMode TembraLua::blendModeFromString(String name) { return Value(name).to<BlendMode>(); }

namespace {

// Builds its message from the parts around the name, as in "screenCenter: Object logo doesn't
// exist!". The result may be null, so callers must test it.
Ref<FlxSprite> findOrReport(TembraLua& script, const char* function, const char* before, const String& name,
                            const char* after = "") {
    Ref<FlxSprite> sprite = findByTagOrPath(name);
    if (!sprite) report(script, String(function) + before + name + after);
    return sprite;
}
constexpr char COULDNT_FIND[] = ": Couldnt find object: ", OBJECT[] = ": Object ",
               IS_MISSING[] = " doesn't exist!";

// A missing name is passed over without a message. Texts are left out of the search by tag, as
// withTexts stays false.
void setScrollFactor(String name, double x, double y) {
    if (const Ref<FlxObject> object = findByName<FlxObject>(name)) object->scrollFactor.set(x, y);
}

void setGraphicSize(TembraLua& script, String name, int width, int height, std::optional<bool> updateHitbox) {
    const Ref<FlxSprite> sprite = findOrReport(script, "setGraphicSize", COULDNT_FIND, name);
    if (!sprite) return;
    sprite->setGraphicSize(width, height);
    if (updateHitbox.value_or(true)) sprite->updateHitbox();
}

void scaleObject(TembraLua& script, String name, double x, double y, std::optional<bool> updateHitbox) {
    const Ref<FlxSprite> sprite = findOrReport(script, "scaleObject", COULDNT_FIND, name);
    if (!sprite) return;
    // Replaces the scale rather than multiplying it: two calls with 2 leave the sprite at 2, not
    // 4.
    sprite->scale.set(x, y);
    if (updateHitbox.value_or(true)) sprite->updateHitbox();
}

void updateHitbox(TembraLua& script, String name) {
    if (const Ref<FlxSprite> sprite = findByName(name, true)) sprite->updateHitbox();
    else report(script, "updateHitbox: Couldnt find object: " + name);
}

void updateHitboxFromGroup(String name, int index) {
    // The property may be a sprite group or a plain array, and both are indexed from 0. The method
    // is called by its name because the element's type isn't known here.
    const Value group = getProperty(currentScreen(), name);
    auto* members = objectAs<FlxTypedGroup>(group);
    callMethod(members ? Value(members->members[index]) : group.to<Array<>>()[index], "updateHitbox");
}

bool setObjectCamera(TembraLua& script, String name, String camera) {
    const Ref<FlxSprite> sprite = findOrReport(script, "setObjectCamera", OBJECT, name, IS_MISSING);
    // An unknown camera name still counts as success, since it falls back to the game camera.
    if (sprite) sprite->camera = TembraLua::cameraFromString(camera);
    return bool(sprite);
}

bool setBlendMode(TembraLua& script, String name, String blend) {
    const Ref<FlxSprite> sprite = findOrReport(script, "setBlendMode", OBJECT, name, IS_MISSING);
    if (sprite) sprite->blend = TembraLua::blendModeFromString(blend);
    return bool(sprite);
}

void screenCenter(TembraLua& script, String name, String axes) {
    const Ref<FlxSprite> sprite = findOrReport(script, "screenCenter", OBJECT, name, IS_MISSING);
    if (!sprite) return;
    axes = axes.trim().toLowerCase();
    // Anything but "x" or "y" centres on both axes, an empty text included; " X " has become "x"
    // by now.
    sprite->screenCenter(axes == "x" ? FlxAxes::X : axes == "y" ? FlxAxes::Y : FlxAxes::XY);
}

bool objectsOverlap(String first, String second) {
    const Ref<FlxBasic> a = findByName<FlxBasic>(first, true), b = findByName<FlxBasic>(second, true);
    return a && b && FlxG::overlap(a, b);
}

int getPixelColor(String path, int x, int y) {
    const Ref<FlxSprite> sprite = findByPath(path);
    // The value includes alpha, so opaque white, 0xFFFFFFFF, arrives as -1. A missing sprite gives
    // 0, which a fully transparent pixel can give too.
    return sprite && sprite->pixels ? FlxColor(sprite->pixels->getPixel32(x, y)) : FlxColor(0);
}

enum class Point { Midpoint, GraphicMidpoint, OnScreen };

// One template serves six functions, the point and the axis being fixed at compile time. A missing
// sprite gives 0, which a script can't tell from a real coordinate of 0.
template <Point point, bool isX> double coordinate(String path) {
    const Ref<FlxSprite> sprite = findByPath(path);
    if (!sprite) return 0;
    const Ref<FlxPoint> place = point == Point::Midpoint          ? sprite->getMidpoint()
                                : point == Point::GraphicMidpoint ? sprite->getGraphicMidpoint()
                                                                  : sprite->getScreenPosition();
    return isX ? place->x : place->y;
}

// ---- Deprecated: script-made sprites only ----

bool setLuaSpriteCamera(TembraLua& script, String tag, String camera) {
    reportDeprecated(script, "setLuaSpriteCamera", "setObjectCamera");
    // Asks the map of sprite tags directly, so texts, paths and members of the screen aren't
    // found, unlike in setObjectCamera.
    const Ref<ModchartSprite> sprite = play()->modchartSprites[tag];
    if (sprite) sprite->camera = TembraLua::cameraFromString(camera);
    else script.luaTrace("Lua sprite with tag: " + tag + " doesn't exist!");
    return bool(sprite);
}

bool setLuaSpriteScrollFactor(TembraLua& script, String tag, double x, double y) {
    reportDeprecated(script, "setLuaSpriteScrollFactor", "setScrollFactor");
    const Ref<ModchartSprite> sprite = play()->modchartSprites[tag];
    if (sprite) sprite->scrollFactor.set(x, y);
    return bool(sprite);
}

bool scaleLuaSprite(TembraLua& script, String tag, double x, double y) {
    reportDeprecated(script, "scaleLuaSprite", "scaleObject");
    const Ref<ModchartSprite> sprite = play()->modchartSprites[tag];
    if (!sprite) return false;
    sprite->scale.set(x, y);
    // Not optional here, unlike in scaleObject.
    sprite->updateHitbox();
    return true;
}

const LuaFunctions functions = {
    {"setScrollFactor", lua::bind<setScrollFactor>},
    {"setGraphicSize", lua::bind<setGraphicSize>},
    {"scaleObject", lua::bind<scaleObject>},
    {"updateHitbox", lua::bind<updateHitbox>},
    {"updateHitboxFromGroup", lua::bind<updateHitboxFromGroup>},
    {"setObjectCamera", lua::bind<setObjectCamera>},
    {"setBlendMode", lua::bind<setBlendMode>},
    {"screenCenter", lua::bind<screenCenter>},
    {"objectsOverlap", lua::bind<objectsOverlap>},
    {"getPixelColor", lua::bind<getPixelColor>},
    {"getMidpointX", lua::bind<coordinate<Point::Midpoint, true>>},
    {"getMidpointY", lua::bind<coordinate<Point::Midpoint, false>>},
    {"getGraphicMidpointX", lua::bind<coordinate<Point::GraphicMidpoint, true>>},
    {"getGraphicMidpointY", lua::bind<coordinate<Point::GraphicMidpoint, false>>},
    {"getScreenPositionX", lua::bind<coordinate<Point::OnScreen, true>>},
    {"getScreenPositionY", lua::bind<coordinate<Point::OnScreen, false>>},
    {"setLuaSpriteCamera", lua::bind<setLuaSpriteCamera>},
    {"setLuaSpriteScrollFactor", lua::bind<setLuaSpriteScrollFactor>},
    {"scaleLuaSprite", lua::bind<scaleLuaSprite>},
};

} // namespace
