/*
 * Lists the achievements as rows with a picture beside each and the description of the selected
 * one below. addRow fills options, achievementIndex and achievementArray in step with grpOptions,
 * so one row number serves them all. changeSelection moves the target places and swaps the text;
 * in each frame the rows move, fadeRows sets how strongly they show, and then input is read.
 */
#include "menus/AchievementsMenuState.h"

#include "menus/MainMenuState.h"
#include "settings/ClientPrefs.h"
#include "settings/Paths.h"
#include "shell/Achievements.h"
#include "shell/DiscordClient.h"
#include "widgets/game_text.h"
#include "widgets/menu_parts.h"

// ---- pictures ----

AttachedAchievement::AttachedAchievement(double x, double y, String name) : FlxSprite(x, y) {
    changeAchievement(name);
    antialiasing = ClientPrefs::globalAntialiasing;
}

void AttachedAchievement::changeAchievement(String tag) {
    this->tag = tag;
    reloadAchievementImage();
}

void AttachedAchievement::reloadAchievementImage() {
    loadGraphic(Paths::image("achievements/" +
                             (Achievements::isAchievementUnlocked(tag) ? tag : "lockedachievement"_s)));
    scale.set(0.7, 0.7);
    updateHitbox();
}

void AttachedAchievement::update(double elapsed) {
    if (sprTracker) setPosition(sprTracker->x - 130, sprTracker->y + 25);
    FlxSprite::update(elapsed);
}

void AttachedAchievement::destroy() {
    sprTracker = nullptr;
    FlxSprite::destroy();
}

// ---- the list ----

void AchievementsMenuState::create() {
    DiscordClient::changePresence("Achievements Menu");
    persistentUpdate = true;
    const Ref<FlxSprite> background = add(make<FlxSprite>(0, 0, Paths::image("menuBGBlue")));
    background->setGraphicSize(int(background->width * 1.1));
    background->updateHitbox();
    background->screenCenter();
    background->antialiasing = ClientPrefs::globalAntialiasing;
    // Added before the icons, so that in a frame the rows move first and each icon then follows
    // its row's new place.
    grpOptions = add(make<GroupOf<Alphabet>>());

    Achievements::loadAchievements();
    for (int i = 0; i < Achievements::achievementsStuff.length; ++i) {
        const Array<> row = Achievements::achievementsStuff[i];
        // An entry whose fourth field is true stays out of the list until its tag is in the map.
        if (!row[3].toBool() || Achievements::achievementsMap.exists(row[2].text())) addRow(i);
    }
    strip = add(blackStrip(FlxG::height - 130, 56, 0.75));
    descText = add(makeText(150, FlxG::height - 120, FlxG::width - 300, "", {.size = 32, .border = 2.4}));
    changeSelection();
    MusicBeatState::create();
}

void AchievementsMenuState::addRow(int index) {
    const Array<> achievement = Achievements::achievementsStuff[index];
    const String name = achievement[0].text(), tag = achievement[2].text();
    options.push(name);
    // Entries left out make the two numberings differ: if entry 2 has no row, row 2 stands for
    // entry 3, and its description has to be looked up through this.
    achievementIndex.push(index);

    const Ref<Alphabet> row = grpOptions->add(make<Alphabet>(
        280, (FlxG::height - 120) / 2, Achievements::isAchievementUnlocked(tag) ? name : "?"_s, false));
    row->isMenuItem = true;
    // options already holds this row, so length - 1 is its number; with row 2 selected, row 5
    // starts 3 places below it.
    row->targetY = options.length - 1 - curSelected;
    row->snapToPosition();
    const Ref<AttachedAchievement> icon = add(make<AttachedAchievement>(row->x - 105, row->y, tag));
    icon->sprTracker = row;
    achievementArray.push(icon);
}

void AchievementsMenuState::changeSelection(int change) {
    const int count = options.length;
    if (count == 0) return;
    curSelected = wrapRow(curSelected + change, count);
    for (int i = 0; i < count; ++i) grpOptions->at(i)->targetY = i - curSelected;
    descText->text = Achievements::achievementsStuff[achievementIndex[curSelected]][1].text();
    playMenuSound("scrollMenu", 0.4);
}

void AchievementsMenuState::fadeRows() {
    for (int i = 0; i < options.length; ++i) {
        Alphabet& row = *grpOptions->at(i);
        row.alpha = achievementArray[i]->alpha = (i == curSelected ? 1 : 0.6) * row.endsAbove(strip->y);
    }
}

void AchievementsMenuState::update(double elapsed) {
    MusicBeatState::update(elapsed);
    fadeRows();
    // Once the player is leaving, the rows go on moving and fading, but no second switch can
    // start.
    if (isLeaving) return;
    if (controls->UI_UP_P) changeSelection(-1);
    if (controls->UI_DOWN_P) changeSelection(1);
    if (!controls->BACK) return;
    isLeaving = true;
    playMenuSound("cancelMenu");
    switchState(make<MainMenuState>());
}
