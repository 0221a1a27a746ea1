/*
 * Cuts a character's strip of faces into frames and keeps the icon centred while it grows and
 * shrinks with the beat. Loading is done in show(), to which the constructor, changeIcon(),
 * reload() and swapOldIcon() lead. bopIcon() sets the scale at once, and runScaleUpdate() lets it
 * settle back over the following frames.
 */
#include "objects/HealthIcon.h"

#include "settings/ClientPrefs.h"
#include "settings/Paths.h"
#include "song/PlaySession.h"

#include <algorithm>

static constexpr int USUAL_SIZE = 150;

HealthIcon::HealthIcon(String character, bool isPlayer, bool hasVictory)
    : isOldIcon(character == "bf-old"), isPlayer(isPlayer) {
    show(character, hasVictory);
    scrollFactor.set();
}

static String pictureOf(const String& character) {
    for (const String& name : {"icons/" + character, "icons/icon-" + character})
        if (Paths::finds("images/" + name + ".png", "IMAGE")) return name;
    return "icons/icon-face";
}

void HealthIcon::changeIcon(String character, bool hasVictory) {
    if (!graphic || character != this->character) show(character, hasVictory);
}

void HealthIcon::show(String character, bool hasVictory) {
    if (character.isNull()) character = "bf"; // as from a file that names none
    if (graphic && character == this->character && hasVictory == this->hasVictory) return;
    this->character = character;
    this->hasVictory = hasVictory;

    const Ref<FlxGraphic> strip = Paths::image(pictureOf(character));
    // A strip of 450 x 150 passes the limit of 375 and can give three faces; one of 300 x 150
    // gives two even if a victory was asked for.
    const bool hasRoomForVictory = strip && strip->width >= 2.5 * strip->height;
    const int faces = hasVictory && hasRoomForVictory ? 3 : 2;
    loadGraphic(strip, true, strip ? strip->width / faces : 0, strip ? strip->height : 0);
    // A face 200 wide gets 25. This has to be set before updateHitbox(), which adds it to the
    // offset.
    const double centre = (width - USUAL_SIZE) / 2;
    iconOffsets = {centre, centre};
    updateHitbox();

    animation->add(character, faces == 3 ? Array<int>{0, 1, 2} : Array<int>{0, 1}, 0, false, isPlayer);
    animation->play(character);
    antialiasing = ClientPrefs::globalAntialiasing && !character.endsWith("-pixel");
}

void HealthIcon::reload() {
    Paths::forgetImage(pictureOf(character));
    // With the name emptied, show() can't take the icon for unchanged and return early.
    const String shown = std::exchange(character, "");
    show(shown, hasVictory);
}

void HealthIcon::swapOldIcon() {
    isOldIcon = !isOldIcon;
    changeIcon(isOldIcon ? "bf-old" : "bf");
}

// The picture grows about its middle, so what the engine would correct for the scale is left out.
void HealthIcon::updateHitbox() {
    FlxSprite::updateHitbox();
    offset.set(offsets->x + iconOffsets[0], offsets->y + iconOffsets[1]);
}

// ---- the beat ----

void HealthIcon::bopIcon(bool shrink, String who) {
    if (!PlaySession::answers.mayGoOn("onHeadBop", {who}) || ClientPrefs::optimization ||
        !PlaySession::headsBop)
        return;
    double factor = 1.2;
    if (ClientPrefs::bopStyle == "KAVO") factor = shrink ? 0.8 : 1.2;
    else if (ClientPrefs::bopStyle != "VEXIL" && ClientPrefs::bopStyle != "REACTIVE") return;
    scale.set(factor * PlaySession::iconSize, factor * PlaySession::iconSize);
    updateHitbox();
}

void HealthIcon::runScaleUpdate(double elapsed) {
    const double size = PlaySession::iconSize;
    // At 60 frames a second and a speed of 1, 0.85 of the excess is left, so with a size of 1 a
    // scale of 1.2 becomes 1.17. The clamp lets a very long frame end at the size itself, not
    // beyond it.
    const double left = std::clamp(1 - elapsed * 9 * PlaySession::headBopSpeed, 0.0, 1.0);
    scale.set(size + left * (scale.x - size), size + left * (scale.y - size));
    updateHitbox();
}

void HealthIcon::update(double elapsed) {
    FlxSprite::update(elapsed);
    if (sprTracker) setPosition(sprTracker->x + sprTracker->width + 12, sprTracker->y - 30);
}

void HealthIcon::destroy() {
    FlxSprite::destroy();
    sprTracker = nullptr;
}
