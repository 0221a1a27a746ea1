/*
 * Lets scripts swap the icons on the health bar, load other frames for them, shift them and
 * animate them. Icons are chosen by "player" or "opponent", except in changeIcon, which takes a
 * number. The animation functions report an unknown side, the others pass over it in silence.
 * Frames should be loaded before animations are added, as prefixes are matched against the frames
 * an icon has.
 */
#include "api/lookup.h"
#include "settings/Paths.h"

// The two heads on the health bar.

using namespace api;

namespace {

Ref<HealthIcon> iconOf(const String& side) {
    // The match is exact, capitals included; another text gives null, which the callers test.
    return side == "player" ? play()->iconP1 : side == "opponent" ? play()->iconP2 : nullptr;
}

// With a message when the side is none of the two.
Ref<HealthIcon> iconOrReport(TembraLua& script, const char* function, const String& side) {
    Ref<HealthIcon> icon = iconOf(side);
    if (!icon) script.luaTrace(String(function) + ": Unknown character: " + side);
    return icon;
}

void changeIcon(int side, String name) {
    // Two ways to name the file are accepted: for "bf" either icon-bf.png or bf.png will do. With
    // neither, the icon stays as it was.
    const bool exists = Paths::fileExists("images/icons/icon-" + name + ".png", "IMAGE") ||
                        Paths::fileExists("images/icons/" + name + ".png", "IMAGE");
    // Here 0 is the player and 1 the opponent; other numbers do nothing.
    if (exists && side == 0) play()->iconP1->changeIcon(name);
    if (exists && side == 1) play()->iconP2->changeIcon(name);
}

void setIconFrames(String side, String image, String kind) {
    if (const Ref<HealthIcon> icon = iconOf(side))
        TembraLua::loadFrames(icon, image, kind.isNull() ? "sparrow" : kind);
}

void setIconOffsets(String side, double x, double y) {
    if (const Ref<HealthIcon> icon = iconOf(side)) icon->offsets->set(x, y);
}

void addByPrefix(TembraLua& script, String side, String name, String prefix, std::optional<int> framerate,
                 std::optional<bool> loop) {
    // The last argument is Flixel's horizontal flip, so the player's icon is mirrored to face the
    // other one. Unlike sprites, an icon doesn't start its first animation by itself; playIconAnim
    // has to follow.
    if (const Ref<HealthIcon> icon = iconOrReport(script, "addIconAnimationByPrefix", side))
        icon->animation->addByPrefix(name, prefix, framerate.value_or(24), loop.value_or(true),
                                     icon->isPlayer);
}

void addByIndices(TembraLua& script, String side, String name, String prefix, String indices,
                  std::optional<int> framerate, std::optional<bool> loop) {
    if (const Ref<HealthIcon> icon = iconOrReport(script, "addIconAnimationByIndices", side))
        icon->animation->addByIndices(name, prefix, indicesFrom(indices), "", framerate.value_or(24),
                                      loop.value_or(true), icon->isPlayer);
}

void playIconAnim(TembraLua& script, String side, String name) {
    const Ref<HealthIcon> icon = iconOrReport(script, "playIconAnim", side);
    if (!icon) return;
    // Checked first, so that a misspelt name gives the script a message and the running animation
    // goes on.
    if (icon->animation->getByName(name)) icon->animation->play(name);
    else script.luaTrace("playIconAnim: Animation " + name + " doesn't exist for " + side);
}

// The names in the messages above are typed by hand and have to match those on the left here.
const LuaFunctions functions = {
    {"changeIcon", lua::bind<changeIcon>},
    {"setIconFrames", lua::bind<setIconFrames>},
    {"setIconOffsets", lua::bind<setIconOffsets>},
    {"addIconAnimationByPrefix", lua::bind<addByPrefix>},
    {"addIconAnimationByIndices", lua::bind<addByIndices>},
    {"playIconAnim", lua::bind<playIconAnim>},
};

} // namespace
