/*
 * Opens real menus one at a time, presses keys in them and checks the settings, scores, music and
 * screens that follow. Two tests call the week rules directly, without a screen. Mod files and
 * stored settings are put in place before the menu that reads them is opened, and waits after a
 * switch let the new screen settle before the next key.
 */
#include "game/game_test.h"
#include "menus/CreditsState.h"
#include "menus/FreeplayState.h"
#include "menus/StoryMenuState.h"
#include "menus/TitleState.h"
#include "menus/menu_tools.h"
#include "openfl/media/Sound.h"
#include "options/OptionsState.h"
#include "options/VisualsUISubState.h"
#include "settings/ClientPrefs.h"
#include "settings/Paths.h"
#include "settings/PlayerSettings.h"
#include "song/Highscore.h"
#include "song/PlaySession.h"
#include "song/WeekData.h"

namespace {

// The real menus, each opened alone.
struct MenusTest : GameTest {
    MenusTest() {
        useAssets();
        PlayerSettings::init();
        ClientPrefs::reloadControls();
        TitleState::initialized = true;
        FlxG::save->data.set("flashing", true);
        player->fps(30);
    }
    template <class T> Ref<T> open() {
        Ref<T> screen = make<T>();
        MusicBeatState::switchState(screen);
        player->wait(2);
        return screen;
    }
};

TEST_F(MenusTest, WeeksOfferTheDifficultyChosenLast) {
    struct {
        const char *difficulties, *chosenLast;
        int place;
    } cases[] = {
        {"", "", 1},
        {"", "Hard", 2},
        {"Hard, Normal", "Easy", 1},
        {"Normal, Hard, Odd", "Easy", 0},
        {" Odd ,,Even,", "Even", 1},
        {"Odd, Even", "Normal", 0},
    };
    // The place is that of the last choice if the week offers it, otherwise that of Normal,
    // otherwise 0. An empty list stands for the usual three, so Normal is 1 and Hard is 2. Names
    // are trimmed and empty ones dropped: " Odd ,,Even," is Odd and Even, with Even at 1.
    for (auto [difficulties, chosenLast, place] : cases)
        EXPECT_EQ(offerDifficulties(WeekData({{"difficulties", difficulties}}, "week"), chosenLast), place)
            << difficulties;
}

TEST_F(MenusTest, WeeksWaitForTheOneBefore) {
    struct {
        const char* before;
        bool startsUnlocked, isLocked;
    } cases[] = {{"", false, false},
                 {"beaten", false, false},
                 {"played", false, true},
                 {"new", false, true},
                 {"new", true, false}};
    // "new" is left out of the map on purpose: a week before that has no entry locks just like one
    // that is stored as false.
    StoryMenuState::weekCompleted = {{"beaten", true}, {"played", false}};
    for (auto [before, startsUnlocked, isLocked] : cases) {
        Record file = {{"weekBefore", before}, {"startUnlocked", startsUnlocked}};
        WeekData::weeksLoaded.set("week", make<WeekData>(file, "week"));
        EXPECT_EQ(isWeekLocked("week"), isLocked) << before;
    }
}

TEST_F(MenusTest, LockedWeeksStayClosed) {
    write("mods/weeks/later.json", R"({"songs": [["Tutorial"]], "weekBefore": "never beaten"})");
    auto menu = open<StoryMenuState>();
    // The step is relative, so from week 3 it is -4 and leads to -1, which wraps round to the last
    // week, the one from the mod.
    menu->changeWeek(-1 - menu->curWeek);
    player->press("ENTER");
    player->wait(3);
    EXPECT_TRUE(player->isCurrent("StoryMenuState"));
}

// An editor, for one, leads out of a song and to the menus without its end.
TEST_F(MenusTest, WhatIsChosenBeginsAnew) {
    auto choose = [this](const Ref<FlxState>& menu) {
        // These are left over from an earlier song and must be gone once ENTER has chosen the
        // next.
        PlaySession::seenCutscene = PlaySession::chartingMode = PlaySession::changedDifficulty = true;
        PlaySession::deathCounter = 3;
        MusicBeatState::switchState(menu);
        player->wait(2);
        player->press("ENTER");
        EXPECT_FALSE(PlaySession::seenCutscene || PlaySession::chartingMode ||
                     PlaySession::changedDifficulty);
        EXPECT_EQ(PlaySession::deathCounter, 0);
    };
    const Ref<StoryMenuState> story = make<StoryMenuState>();
    choose(story);
    EXPECT_EQ(story->grpWeekCharacters->at(1)->animation->name, "confirm"); // the hero looks forward to it
    choose(make<FreeplayState>());
}

TEST_F(MenusTest, OnePreviewSingsAtATime) {
    auto menu = open<FreeplayState>();
    Ref<FlxSound> first;
    for (const char* way : {"DOWN", "DOWN"}) {
        // Taken before the keys are pressed, so in the second round it holds the voices of the
        // first song. After the loop those must be silent while the new ones play.
        first = menu->vocals;
        player->press(way);
        player->press("SPACE");
        player->wait(2);
        ASSERT_TRUE(menu->vocals && menu->vocals->playing);
    }
    EXPECT_FALSE(first->playing);
}

TEST_F(MenusTest, PauseMusicIsHeardWhileItIsChosen) {
    open<options::OptionsState>()->openSubState(make<options::VisualsUISubState>());
    player->wait(0.2);
    player->press("UP"); // round the end
    player->press("LEFT");
    EXPECT_EQ(FlxG::sound->music->buffer, Paths::music("breakfast"));
    player->press("ESCAPE");
    EXPECT_EQ(FlxG::sound->music->buffer, Paths::music("freakyMenu"));
}

TEST_F(MenusTest, ModifiersKeepWithinTheirLimits) {
    ClientPrefs::gameplaySettings.set("scrollspeed", 3);
    open<FreeplayState>();
    player->press("CONTROL");
    player->wait(0.5);
    struct {
        // Speed 3 is the limit for multiplicative scrolling but not for constant, which allows
        // 3.05. Going back to multiplicative must pull the speed down to 3 again. UP twice from
        // the speed wraps to botplay at the end, and R then resets the other modifiers as well, so
        // the speed returns to 1.
        const char *keys, *modifier, *value;
    } steps[] = {
        {"LEFT", "scrolltype", "constant"},
        {"DOWN RIGHT", "scrollspeed", "3.05"},
        {"UP RIGHT", "scrolltype", "multiplicative"},
        {"", "scrollspeed", "3"},
        {"DOWN RIGHT", "scrollspeed", "3"},
        {"LEFT", "scrollspeed", "2.95"},
        {"UP UP ENTER", "botplay", "true"},
        {"R", "botplay", "false"},
        {"", "scrollspeed", "1"},
    };
    for (auto [keys, modifier, value] : steps) {
        // Splitting an empty string still gives one empty key. Such rows press nothing and check
        // what the row before did to another modifier.
        for (const String& key : String(keys).split(" "))
            if (!key.isEmpty()) player->press(key.std());
        EXPECT_EQ(ClientPrefs::gameplaySettings[modifier].text().std(), value) << keys;
    }
}

TEST_F(MenusTest, EachDifficultyHasItsOwnScore) {
    auto menu = open<FreeplayState>();
    // Saved after the menu has opened, so a score is compared only once RIGHT has changed the
    // difficulty. Difficulty 1 has place 2 and should show 222 and 50.00%.
    for (int difficulty : {0, 1, 2})
        Highscore::saveScore("Tutorial", 111 * (difficulty + 1), difficulty, 0.25 * (difficulty + 1));
    for (int i = 0; i < 3; ++i) {
        player->press("RIGHT");
        player->wait(1);
        const int place = menu->curDifficulty + 1;
        EXPECT_EQ(menu->scoreText->text, "PERSONAL BEST: "_s + 111 * place + " (" + 25 * place + ".00%)");
    }
}

TEST_F(MenusTest, CreditsOpenTheChosenPage) {
    // The line without "::" is only a heading, so ENTER acts on the entry below it. Its link has
    // no scheme and gets http put in front.
    write("mods/data/credits.txt", "Makers\nAda::ada::Drew the crab::example.org/ada::FF0000");
    open<CreditsState>();
    player->press("ENTER");
    EXPECT_EQ(host().addresses, std::vector<std::string>{"http://example.org/ada"});
}

TEST_F(MenusTest, ScoresAreForgottenOnlyAfterAYes) {
    auto menu = open<FreeplayState>();
    struct {
        const char* keys;
        // The question starts on No, so ENTER alone keeps the score, and ESCAPE keeps it even with
        // Yes marked. The last row needs RIGHT again, which shows that the mark returns to No each
        // time.
        int score;
    } answers[] = {{"ENTER", 100}, {"RIGHT ESCAPE", 100}, {"RIGHT ENTER", 0}};
    for (auto [keys, score] : answers) {
        Highscore::saveScore("Tutorial", 100, menu->curDifficulty);
        player->press("R");
        player->wait(0.2);
        for (const String& key : String(keys).split(" ")) player->press(key.std());
        EXPECT_EQ(Highscore::getScore("Tutorial", menu->curDifficulty), score) << keys;
    }
}

} // namespace
