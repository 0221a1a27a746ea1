/*
 * Checks how achievements are kept, listed and announced. The static state of Achievements is set
 * next to what lies in FlxG::save, then loaded, shown in the menu or given to a panel whose timing
 * is followed in seconds.
 */
#include "flixel/system/frontEnds/FrontEnds.h"
#include "game/game_test.h"
#include "menus/AchievementsMenuState.h"
#include "settings/Paths.h"
#include "settings/PlayerSettings.h"
#include "shell/AchievementObject.h"
#include "shell/Achievements.h"

namespace {

using AchievementsTest = GameTest;

TEST_F(AchievementsTest, LoadingLosesNothingEarned) {
    Achievements::unlockAchievement("hype");
    Achievements::henchmenDeath = 3;
    // The save knows another achievement and another count than memory does. Loading has to join
    // the two maps, while the count of 3 in memory wins over the saved 57.
    FlxG::save->data.set("achievementsMap", Map<String, bool>{{"toastie", true}});
    FlxG::save->data.set("henchmenDeath", 57);
    Achievements::loadAchievements();
    for (const char* earned : {"hype", "toastie"})
        EXPECT_TRUE(Achievements::isAchievementUnlocked(earned)) << earned;
    EXPECT_FALSE(Achievements::isAchievementUnlocked("debugger"));
    EXPECT_EQ(Achievements::henchmenDeath, 3);

    // A text where a map belongs must neither stop the loading nor wipe what memory holds.
    FlxG::save->data.set("achievementsMap", "broken");
    Achievements::loadAchievements();
    EXPECT_TRUE(Achievements::isAchievementUnlocked("hype"));
}

TEST_F(AchievementsTest, TheMenuHidesWhatIsNotEarned) {
    useAssets();
    PlayerSettings::init();
    Achievements::unlockAchievement("hype");
    const Ref<AchievementsMenuState> menu = make<AchievementsMenuState>();
    show(menu);
    for (int i = 0; i < menu->options.length; ++i) {
        AttachedAchievement& icon = *menu->achievementArray[i];
        // Name and picture must agree for each row: only "hype" is earned, so the others show "?"
        // and the lock.
        EXPECT_EQ(menu->grpOptions->at(i)->text == "?", icon.tag != "hype");
        EXPECT_EQ(icon.graphic == Paths::image("achievements/lockedachievement"), icon.tag != "hype");
    }
}

TEST_F(AchievementsTest, ThePanelSavesShowsAndTellsItsEnd) {
    Achievements::unlockAchievement("hype");
    int finished = 0;
    Ref<FlxCamera> camera = FlxG::cameras->add(make<FlxCamera>(), false);
    Ref<AchievementObject> panel = FlxG::state->add(make<AchievementObject>("hype", camera));
    panel->onFinish = [&] { ++finished; };
    // Checked before any time passes: making the panel is enough to save.
    EXPECT_TRUE((FlxG::save->data["achievementsMap"].to<Map<String, bool>>()["hype"]));
    player->wait(0.6);
    EXPECT_EQ(panel->alpha, 1);
    // 2.9 seconds in, the panel is still fully visible; after 3.6 it is gone and has called
    // onFinish once.
    player->wait(2.3);
    EXPECT_EQ(panel->alpha, 1);
    player->wait(0.7);
    EXPECT_EQ(panel->alpha, 0);
    EXPECT_EQ(finished, 1);

    Ref<AchievementObject> cut = FlxG::state->add(make<AchievementObject>("a tag of a mod"));
    cut->onFinish = [&] { ++finished; };
    player->wait(0.2);
    // Destroyed after 0.2 seconds, the panel must not call back later, so the count stays at 1
    // although the wait outlasts its normal end.
    cut->destroy();
    player->wait(4);
    EXPECT_EQ(finished, 1);
}

} // namespace
