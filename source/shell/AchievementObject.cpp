/*
 * Saves the awards, then builds a small panel from a black box, an icon and two lines of text. It
 * fades in for half a second, waits two and a half, fades out for another half and calls onFinish.
 */
#include "shell/AchievementObject.h"

#include "flixel/text/FlxText.h"
#include "settings/ClientPrefs.h"
#include "settings/Paths.h"
#include "settings/Progress.h"
#include "shell/Achievements.h"
#include "widgets/game_text.h"

using flixel::text::FlxText;

static Ref<FlxText> line(double x, double y, const Value& text) {
    return makeText(x, y, 280, text.toText(), {.size = 16, .alignment = "left"});
}

AchievementObject::AchievementObject(String name, Ref<FlxCamera> camera) {
    Progress::saveAwards(); // alone: scripts may have changed the preferences for their song
    Array<> row = Achievements::achievementsStuff[Achievements::getAchievementIndex(name)];
    // For a tag without a row, the tag itself serves as title, with no description.
    if (row.isNull()) row = {name, ""};

    Ref<FlxSprite> background = make<FlxSprite>(60, 50);
    background->makeGraphic(420, 120, FlxColor::BLACK);
    Ref<FlxSprite> icon =
        make<FlxSprite>(background->x + 10, background->y + 10, Paths::image("achievements/" + name));
    icon->antialiasing = ClientPrefs::globalAntialiasing;
    icon->setGraphicSize(int(icon->width * (2 / 3.)));
    // Has to follow the scaling, since the texts are placed by the new width: an icon 150 wide
    // shrinks to 100 and puts them at x = 70 + 100 + 20 = 190.
    icon->updateHitbox();
    const double textX = icon->x + icon->width + 20, textY = icon->y + 16;

    for (Ref<FlxSprite> part : {background, Ref<FlxSprite>(line(textX, textY, row[0])),
                                Ref<FlxSprite>(line(textX, textY + 32, row[1])), icon}) {
        part->scrollFactor.set(0, 0);
        add(part);
    }
    cameras = {camera ? camera : FlxG::camera};
    alpha = 0;
    fade(1, 0, Function(this, [this] {
             fade(0, 2.5, Function(this, [this] {
                      // Cleared before the handler runs, so a destroy() from there finds no tween
                      // to cancel.
                      alphaTween = nullptr;
                      onFinish();
                  }));
         }));
}

void AchievementObject::fade(double to, double delay, Function onComplete) {
    alphaTween =
        FlxTween::tween(this, {{"alpha", to}}, 0.5, {{"startDelay", delay}, {"onComplete", onComplete}});
}

void AchievementObject::destroy() {
    // Otherwise a running fade could still call back into a destroyed panel.
    if (alphaTween) alphaTween->cancel();
    alphaTween = nullptr;
    FlxSpriteGroup::destroy();
}
