/*
 * Checks which week files are found, in what order and from which mod, and how scores are kept and
 * brought back from the save. WeeksTest writes files and reloads the static lists of WeekData,
 * whose order storyWeek indexes. ScoresTest works on the static maps of Highscore, which use song
 * and difficulty as their key, and starts anew by binding a fresh FlxSave to the same name.
 */
#include "game/game_test.h"
#include "runtime/saves.h"
#include "runtime/script_rights.h"
#include "screens/Question.h"
#include "settings/CoolUtil.h"
#include "settings/Paths.h"
#include "settings/PlayerSettings.h"
#include "song/Highscore.h"
#include "song/PlaySession.h"
#include "song/WeekData.h"

namespace {

struct WeeksTest : GameTest {
    // Lists, week and mod folder are static, so the next test would start with them.
    ~WeeksTest() override { reload(false), PlaySession::storyWeek = 0, Paths::currentModDirectory = ""; }
    static void reload(bool storyMode) { // as the menus do it
        PlaySession::isStoryMode = storyMode;
        WeekData::reloadWeekFiles(storyMode);
    }
    static std::string list() { // each with the mod that it came from
        return WeekData::weeksList
            .map([](const String& name) { return name + ":" + WeekData::weeksLoaded[name]->folder; })
            .join(" ")
            .std();
    }
};

TEST_F(WeeksTest, TheGamesOrderThenModsInTheirs) {
    // Line ends are mixed, the last line is blank and "lost" has no file: none of that may give a
    // week.
    write("assets/weeks/weekList.txt", "week2\r\nweek1\nlost\n\n");
    write("assets/weeks/week1.json", "{}"), write("assets/weeks/week2.json", "{}"),
        write("assets/weeks/extra.json", "{}");
    // This week1 replaces the game's own but keeps the place that the game's list gives it.
    write("mods/weeks/week1.json", R"({"storyName": "loose"})"), write("mods/weeks/loose.json", "{}");
    write("mods/B/weeks/weekList.txt", "late\nearly"), write("mods/B/weeks/early.json", "{}"),
        write("mods/B/weeks/late.json", "{}");
    write("mods/B/weeks/both.json", "{}"), write("mods/A/weeks/both.json", "{}"),
        write("mods/A/weeks/a.json", "{}");
    // A file cut short, an empty one and a folder with the name of a file: none becomes a week,
    // and the rest of A still loads.
    write("mods/A/weeks/broken.json", "{"), write("mods/A/weeks/empty.json"),
        write("mods/A/weeks/folder.json/x", "{}");
    write("mods/Off/weeks/off.json", "{}"), write("mods/New/weeks/new.json", "{}");
    // Gone has no folder, Off is switched off, and New isn't listed, which lets it in after the
    // listed ones. B stands before A, so the week that both have comes from B.
    write("modsList.txt", "Gone|1\nB|1\nOff|0\nA|1");
    reload(false);
    // Listed weeks first, then other loose files, then the game's unlisted ones, then mod by mod.
    // Within B its own weekList puts late before early, and the unlisted week follows.
    EXPECT_EQ(list(), "week2: week1: loose: extra: late:B early:B both:B a:A new:New");
    EXPECT_EQ(WeekData::weeksLoaded["week1"]->storyName, "loose");
    EXPECT_NE(log.find("mods/A/weeks/broken.json"), log.npos);
    EXPECT_NE(log.find("mods/A/weeks/both.json doesn't show: mods/B/weeks/both.json"), log.npos);

    // Index 4 of the list above, counted from 0.
    PlaySession::storyWeek = 4;
    EXPECT_EQ(WeekData::getWeekFileName(), "late");
    WeekData::setDirectoryFromWeek(WeekData::getCurrentWeek());
    EXPECT_EQ(Paths::currentModDirectory, "B");
    PlaySession::storyWeek = 99;
    EXPECT_FALSE(WeekData::getCurrentWeek());
    WeekData::loadTheFirstEnabledMod();
    EXPECT_EQ(Paths::currentModDirectory, "B");
    // Without a week there is no mod to point to, so the folder is emptied.
    WeekData::setDirectoryFromWeek();
    EXPECT_EQ(Paths::currentModDirectory, "");
}

TEST_F(WeeksTest, HiddenOnesLeaveTheirPlaceToLaterCopies) {
    write("assets/weeks/weekList.txt", "a\nb");
    write("mods/weeks/a.json", R"({"hideStoryMode": true, "storyName": "first"})");
    write("assets/weeks/a.json", R"({"storyName": "second"})");
    write("assets/weeks/b.json", R"({"hideFreeplay": 1})");
    struct {
        bool storyMode;
        const char *weeks, *nameOfA;
    } cases[] = {{false, "a:", "first"}, {true, "a: b:", "second"}};
    // For freeplay the mod's a is taken and b is hidden, where the number 1 counts as true. In
    // story mode the mod's a is passed over without taking the name, so the game's a fills its
    // place.
    for (auto [storyMode, weeks, nameOfA] : cases) {
        reload(storyMode);
        EXPECT_EQ(list(), weeks);
        EXPECT_EQ(WeekData::weeksLoaded["a"]->storyName, nameOfA);
    }
}

TEST_F(WeeksTest, BrokenWeeksCanBeShown) {
    // Values of the wrong type are dropped rather than failing the week. In the last case only the
    // array with a name in it is a song. Difficulties are trimmed and blank ones left out; if none
    // remains, the usual three are used.
    struct {
        Record file;
        int songs;
        const char* difficulties;
    } cases[] = {
        {WeekData::createWeekFile(), 3, "Easy,Normal,Hard"},
        {{}, 0, "Easy,Normal,Hard"},
        {{{"songs", "none"}, {"difficulties", " , ,"}}, 0, "Easy,Normal,Hard"},
        {{{"songs", Array<>{Array<>{"A"}, "B", Array<>{}, nullptr}}, {"difficulties", " Easy ,, Erect "}},
         1,
         "Easy,Erect"},
    };
    for (auto& [file, songs, difficulties] : cases) {
        Ref<WeekData> week = make<WeekData>(file, "week");
        EXPECT_EQ(week->songs.length, songs);
        EXPECT_EQ(week->difficultyList().join(","), difficulties);
        EXPECT_EQ(week->weekCharacters.length, songs == 3 ? 3 : 0);
    }
}

// ---- scores ----

struct ScoresTest : GameTest {
    ScoresTest() {
        PlayerSettings::init();
        // These names make the keys: 2 adds "-hard", 1 adds nothing.
        CoolUtil::difficulties = {"Easy", "Normal", "Hard"};
    }
    ~ScoresTest() override { CoolUtil::difficulties = {}; }
};

TEST_F(ScoresTest, OnlyTheBestIsKept) {
    // An equal score changes nothing, so the rating stays 0.9 at the second 500. A better score
    // with rating -1 keeps the old rating: 600 goes with 0.9. Otherwise the rating belongs to the
    // best score, even when it is lower: 700 brings 0.5.
    struct {
        int score;
        double rating;
        int best;
        double bestRating;
    } runs[] = {{0, -1, 0, 0},      {500, 0.9, 500, 0.9}, {500, 1, 500, 0.9},
                {400, 1, 500, 0.9}, {600, -1, 600, 0.9},  {700, 0.5, 700, 0.5}};
    for (auto [score, rating, best, bestRating] : runs) {
        Highscore::saveScore("Dad Battle", score, 2, rating);
        EXPECT_EQ(Highscore::getScore("dad battle", 2), best);
        EXPECT_EQ(Highscore::getRating("Dad Battle", 2), bestRating);
    }
    EXPECT_EQ(Highscore::getScore("Dad Battle", 1), 0);
    // The second key comes from merely asking for difficulty 1 above, which enters a 0.
    EXPECT_EQ(Highscore::songScores.keys().join(" "), "dad-battle-hard dad-battle");
    Highscore::resetSong("Dad Battle", 2);
    EXPECT_EQ(Highscore::getRating("Dad Battle", 2), 0);
    EXPECT_EQ(Highscore::floorDecimal(0.98765, 2), 0.98);
    // Rounds down, not towards zero.
    EXPECT_EQ(Highscore::floorDecimal(-1.5, 0), -2);
}

TEST_F(ScoresTest, TheFirstLookUpKeepsWhatIsSaved) {
    FlxG::save = make<FlxSave>();
    FlxG::save->bind("scores", "test");
    FlxG::save->data = {{"songScores", Map<String, int>{{"beacon", 900}}}, {"weekScores", "broken"}};
    // Nothing here calls load(), so the old scores must be taken in before this one is stored, or
    // Beacon's 900 would be lost.
    Highscore::saveWeekScore("week1", 5, 1);
    EXPECT_EQ(Highscore::getScore("Tutorial", 1), 0);
    EXPECT_EQ(Highscore::getScore("Beacon", 1), 900);
    EXPECT_EQ(Highscore::getWeekScore("week1", 1), 5);
    // The unreadable week scores are reported, and they neither block the new week score nor harm
    // the songs.
    EXPECT_NE(log.find("weekScores"), log.npos);
}

TEST_F(ScoresTest, WhatIsEarnedComesBack) {
    // Acts out a restart: a fresh save bound to the same name sees just what was written, not what
    // the last one held in memory. The frame is needed because flush() leaves the writing to it.
    const auto scoreAtTheNextStart = [] {
        FlxG::save = make<FlxSave>();
        FlxG::save->bind("scores", "test");
        Highscore::load();
        FlxG::save->flush();
        frame(); // writes
        return Highscore::getScore("Beacon", 1);
    };
    PlaySession::SONG =
        ChartData({{"song", "Beacon"}, {"notes", Array<>{Record{{"sectionNotes", Array<>{1, 2}}}, 5}}});
    PlaySession::storyDifficulty = 1;
    EXPECT_EQ(scoreAtTheNextStart(), 0);
    const int scripted = 2147483647;
    Highscore::songScores.set("beacon", scripted); // before the player has any
    // 800 is lower than what the map shows, yet it must be recorded, since the map was set behind
    // the back of saveScore().
    Highscore::saveScore("Beacon", 800, 1);
    EXPECT_EQ(scoreAtTheNextStart(), 800);
    Highscore::saveScore("Beacon", scripted, 1); // no song gives that
    EXPECT_EQ(Highscore::getScore("Beacon", 1), scripted);
    // Also below the number on show, but this is the one that the next start brings back.
    Highscore::saveScore("Beacon", 900, 1);
    {
        // What runs until the end of this block counts as done by a script.
        const ScriptRights script(ScriptRights::Of::Script);
        const Ref<FlxSave> slot = make<FlxSave>();
        slot->bind("records", "test"); // as the game's own is called
        slot->data.set("songScores", Map<String, int>{{"beacon", scripted}});
        slot->flush();
    }
    EXPECT_EQ(scoreAtTheNextStart(), 900);
    Highscore::saveScore("Beacon", 1'000'000, 1); // some mods count like this
    Highscore::saveScore("A game within", 7, 1);
    EXPECT_EQ(scoreAtTheNextStart(), 1'000'000);
    EXPECT_EQ(Highscore::getScore("A game within", 1), 7);
    // The order matters: the first round must leave the score for the second to remove. Both
    // resets show 0 at once, but without the player's own RIGHT the score is back at the next
    // start, although onYes was set.
    for (const auto& [isPlayersWish, left] : {std::pair{false, 1'000'000}, std::pair{true, 0}}) {
        const Ref<Question> question =
            make<Question>(Array<String>{"Reset it?"}, Function([] { Highscore::resetSong("Beacon", 1); }));
        FlxG::state->openSubState(question);
        frame();
        if (isPlayersWish) player->press("RIGHT");
        question->onYes = true; // a script answers for the player
        player->press("ENTER");
        EXPECT_EQ(Highscore::getScore("Beacon", 1), 0);
        EXPECT_EQ(scoreAtTheNextStart(), left);
    }
    PlaySession::SONG = nullptr;
}

} // namespace
