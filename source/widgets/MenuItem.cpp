#include "widgets/MenuItem.h"

#include "settings/ClientPrefs.h"
#include "settings/CoolUtil.h"
#include "settings/Paths.h"

static int framesPerFlash() { // ten flashes a second
    const double frameTime = FlxG::elapsed > 0 ? FlxG::elapsed : 1. / 60;
    return std::max(2, int(1 / frameTime / 10 + 0.5));
}

MenuItem::MenuItem(double x, double y, String weekFile)
    : FlxSprite(x, y, Paths::image("storymenu/" + weekFile)), fakeFramerate(framesPerFlash()) {
    antialiasing = ClientPrefs::globalAntialiasing;
}

void MenuItem::startFlashing() {
    fakeFramerate = framesPerFlash(); // the frame in which a screen opens is no measure
    isFlashing = true;
}

void MenuItem::update(double elapsed) {
    FlxSprite::update(elapsed);
    y += (targetY * 120 + 480 - y) * CoolUtil::boundTo(elapsed * 10.2, 0, 1);
    if (!isFlashing) return;
    ++flashingInt;
    const int period = std::max(2, fakeFramerate);
    color = flashingInt % period >= period / 2 ? 0xFF33FFFF : FlxColor::WHITE;
}
