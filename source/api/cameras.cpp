/*
 * Lets scripts aim, shake, flash and fade cameras, and recolour the health and time bars. Camera
 * names and colours come as text and are resolved on each call, so nothing is kept here.
 */
#include "api/lookup.h"

// Cameras and their effects, and the colours of the bars.

using namespace api;

namespace {

// Just "dad" in lower case means the opponent; another text aims at the player's side and gives
// false.
bool cameraSetTarget(String target) {
    const bool isOpponent = target == "dad";
    play()->moveCamera(isOpponent);
    return isOpponent;
}

void cameraShake(String camera, double intensity, double duration) {
    TembraLua::cameraFromString(camera)->shake(intensity, duration);
}

void cameraFlash(String camera, String color, double duration, bool forced) {
    TembraLua::cameraFromString(camera)->flash(colorFromText(color), duration, nullptr, forced);
}

void cameraFade(String camera, String color, double duration, bool forced) {
    // The false asks Flixel to fade out to the colour, not in from it.
    TembraLua::cameraFromString(camera)->fade(colorFromText(color), duration, false, nullptr, forced);
}

// The health bar fills from the right, so its left side is the empty one.
void setHealthBarColors(String left, String right) {
    play()->healthBar->createFilledBar(colorFromText(left), colorFromText(right));
    play()->healthBar->updateBar();
}

void setTimeBarColors(String left, String right) {
    // createFilledBar takes the empty colour first, and here that is the right one, so the two
    // change places compared with the health bar.
    play()->timeBar->createFilledBar(colorFromText(right), colorFromText(left));
    play()->timeBar->updateBar();
}

const LuaFunctions functions = {
    {"cameraSetTarget", lua::bind<cameraSetTarget>},
    {"cameraShake", lua::bind<cameraShake>},
    {"cameraFlash", lua::bind<cameraFlash>},
    {"cameraFade", lua::bind<cameraFade>},
    {"setHealthBarColors", lua::bind<setHealthBarColors>},
    {"setTimeBarColors", lua::bind<setTimeBarColors>},
};

} // namespace
