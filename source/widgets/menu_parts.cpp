#include "widgets/menu_parts.h"

#include "settings/ClientPrefs.h"
#include "settings/Paths.h"

#include <algorithm>

static constexpr double PATIENCE = 0.5; // seconds until a held key runs on

void playMenuSound(const String& name, double volume) { FlxG::sound->play(Paths::sound(name), volume); }

Ref<FlxSprite> menuBackdrop(FlxColor colour) {
    Ref<FlxSprite> picture = make<FlxSprite>(0, 0, Paths::image("menuDesat"));
    picture->color = colour;
    picture->screenCenter();
    picture->scrollFactor.set();
    picture->antialiasing = ClientPrefs::globalAntialiasing;
    return picture;
}

Ref<FlxSprite> blackStrip(double y, int height, double alpha) {
    Ref<FlxSprite> strip = make<FlxSprite>(0, y);
    strip->makeGraphic(FlxG::width, height, FlxColor::BLACK);
    strip->scrollFactor.set();
    strip->alpha = alpha;
    return strip;
}

int wrapRow(int row, int count) { return row < 0 ? count - 1 : row >= count ? 0 : row; }

KeyPair KeyPair::leftRight(Controls& controls) {
    return {controls.UI_LEFT_P, controls.UI_RIGHT_P, controls.UI_LEFT, controls.UI_RIGHT};
}

KeyPair KeyPair::upDown(Controls& controls) {
    return {controls.UI_UP_P, controls.UI_DOWN_P, controls.UI_UP, controls.UI_DOWN};
}

double KeyPair::running(double& holdTime, double elapsed) const {
    if (pressed() != 0 || !(isLess || isMore)) holdTime = 0;
    if (!isLess && !isMore) return 0;
    const double before = holdTime;
    holdTime += elapsed;
    return std::max(holdTime - std::max(before, PATIENCE), 0.0) * (isLess ? -1 : 1);
}

int KeyPair::steps(double& holdTime, double elapsed) const {
    constexpr double PER_SECOND = 10;
    auto repeats = [&] { return holdTime > PATIENCE ? 1 + int((holdTime - PATIENCE) * PER_SECOND) : 0; };
    if (pressed() != 0) holdTime = 0;
    const int before = repeats();
    running(holdTime, elapsed);
    return pressed() + std::max(repeats() - before, 0) * (isLess ? -1 : 1);
}
