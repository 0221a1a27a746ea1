/*
 * Checks how song time turns into steps, beats, sections and ratings, and how chart and stage
 * files are read, repaired or refused. The clock tests build a tempo map from small charts and
 * compare conversions in both directions. The chart tests write JSON under assets/data/a-song,
 * load it through Song and look at the resulting record, the log and the folder that StageData
 * picks. Conductor, StageData, Paths and the ratings keep static state, which is why the fixtures
 * put values back when a test ends.
 */
#include "game/game_test.h"
#include "runtime/std/Json.h"
#include "settings/ClientPrefs.h"
#include "settings/CoolUtil.h"
#include "settings/Paths.h"
#include "song/Conductor.h"
#include "song/PlaySession.h"
#include "song/Song.h"
#include "song/StageData.h"
#include "song/section_times.h"

#include <fstream>

namespace {

Record record(const char* json) { return haxe::Json::parse(json).to<Record>(); }

// ---- the clock ----

struct ConductorTest : testing::Test {
    // The tempo map is static and would outlive the test; a fixed tempo drops it.
    ~ConductorTest() override { Conductor::setFixedTempo(100); }
};

TEST_F(ConductorTest, TempoChangesStandWhereTheirSectionsBegin) {
    // Steps are whole numbers, with halves rounded up. In "there and back" 2.375 beats are 9.5
    // steps, taken as 10 of 100 ms, so the change stands at 1000; then 2.125 beats are 8.5, taken
    // as 9 steps of 200 ms, which gives step 19 at 2800. A section of 0.1 beats is 0.4 steps and
    // takes no time. A change to the tempo already in force, or to none, isn't listed.
    struct {
        const char *what, *chart, *changes; // step, time and tempo of each
    } cases[] = {
        {"none", R"({"bpm": 100, "notes": [{}, {}]})", ""},
        {"a faster half", R"({"bpm": 100, "notes": [{}, {"changeBPM": true, "bpm": 200}, {}]})",
         "16 2400 200"},
        {"the same tempo", R"({"bpm": 100, "notes": [{"changeBPM": true, "bpm": 100}]})", ""},
        {"without the flag", R"({"bpm": 100, "notes": [{"changeBPM": false, "bpm": 200}]})", ""},
        {"tempo 0 and none", R"({"bpm": 100, "notes": [{"changeBPM": true, "bpm": 0}, {"changeBPM": true}]})",
         ""},
        {"there and back",
         R"({"bpm": 150, "notes": [{"sectionBeats": 2.375}, {"changeBPM": true, "bpm": 75, "sectionBeats": 2.125},
             {"changeBPM": true, "bpm": 150}]})",
         "10 1000 75;19 2800 150"},
        {"less than half a step",
         R"({"bpm": 100, "notes": [{}, {"sectionBeats": 0.1}, {"changeBPM": true, "bpm": 200}]})",
         "16 2400 200"},
        {"no sections", R"({"bpm": 100})", ""},
    };
    for (auto [what, chart, changes] : cases) {
        Conductor::mapBPMChanges(record(chart));
        std::string found;
        // Puts each change into the form of the table, with a semicolon between two of them.
        for (const TempoChange& change : Conductor::bpmChangeMap)
            found += (found.empty() ? "" : ";") +
                     (Value(change.stepTime).text() + " " + change.songTime + " " + change.bpm).std();
        EXPECT_EQ(found, changes) << what;
    }
}

TEST_F(ConductorTest, TimesAndStepsFollowTheTempo) {
    Conductor::changeBPM(100);
    Conductor::mapBPMChanges(record(R"({"bpm": 100, "notes": [{}, {"changeBPM": true, "bpm": 200}]})"));
    // A step lasts 150 ms until the change at 2400 and 75 ms after it, so 2775 is step 16 + 375 /
    // 75 = 21. Times before the start count backwards and aren't cut off at 0.
    struct {
        double time, step;
    } cases[] = {{-150, -1}, {0, 0}, {75, 0.5}, {2250, 15}, {2400, 16}, {2475, 17}, {2775, 21}};
    for (auto [time, step] : cases) {
        EXPECT_DOUBLE_EQ(Conductor::getStep(time), step);
        EXPECT_DOUBLE_EQ(Conductor::getBeat(time), step / 4);
        // Despite its name beatToSeconds answers in milliseconds: beat 4 gives 2400.
        EXPECT_NEAR(Conductor::beatToSeconds(step / 4), time, 1e-9);
    }
    // The new tempo holds from the very time of the change: a beat is 600 ms at 2399 and 300 ms at
    // 2400.
    EXPECT_EQ(Conductor::getCrotchetAtTime(2399), 600);
    EXPECT_EQ(Conductor::getCrotchetAtTime(2400), 300);
    // Takes milliseconds too, and finds the last change at or before them.
    EXPECT_EQ(getProperty(Conductor::getBPMFromSeconds(3000), "songTime"), Value(2400.));

    // At 150 a step is 100 ms, so 3000 is step 30. With the old map still in place it would be 16
    // + 600 / 75 = 24.
    Conductor::setFixedTempo(150); // music without a chart knows nothing of the last one
    EXPECT_EQ(Conductor::getStep(3000), 30);
    EXPECT_EQ(Conductor::getStepRounded(250.7), 2.5);
    // One millisecond before the start already belongs to beat -1: it rounds down, not towards 0.
    EXPECT_EQ(Conductor::getBeatRounded(-1), -1);
}

TEST(SectionTimesTest, SectionsFollowEachOtherAtTheirTempos) {
    // The sections last 4 * 600, 3 * 600, 4 * 300, 2.5 * 300 and 0 ms. A tempo of 0 and one
    // without its flag leave 200 in force, and a length of 0 beats is taken as it is.
    const SectionTimes times(ChartData{record(R"({"bpm": 100, "notes": [
        {}, {"sectionBeats": 3}, {"changeBPM": true, "bpm": 200}, {"changeBPM": true, "bpm": 0, "sectionBeats": 2.5},
        {"changeBPM": false, "bpm": 60, "sectionBeats": 0}]})")});
    const double starts[] = {0, 2400, 4200, 5400, 6150, 6150, 6150}; // and past the end
    for (int i = 0; i < 7; ++i) EXPECT_DOUBLE_EQ(times.start(i), starts[i]) << i;

    // Outside the sections the nearest tempo goes on: 600 ms before the start is beat -1, and 6450
    // is one beat of 300 ms past the end at beat 13.5.
    const std::pair<double, double> beats[] = {{-600, -1},  {0, 0},     {4200, 7},
                                               {4350, 7.5}, {5400, 11}, {6450, 14.5}};
    for (auto [time, beat] : beats) {
        EXPECT_DOUBLE_EQ(times.beatAt(time), beat);
        EXPECT_DOUBLE_EQ(times.timeOf(beat), time);
    }
    // Section 2 starts at 4200. A time that rounding has put a hair before it must count for that
    // section and not also for the one before.
    EXPECT_TRUE(times.holds(2, 4199.9999)); // as a file keeps it
    EXPECT_FALSE(times.holds(1, 4199.9999));
}

TEST(Judging, TheBestWindowThatHoldsTheErrorWins) {
    PlaySession::ratingsData = Rating::all();
    // Each limit belongs to the better rating: 15 is still "marv" and 15.01 is "sick". The last
    // rating has no limit, so that a late hit still gets one.
    struct {
        double error;
        const char* rating;
        int score;
    } cases[] = {{0, "marv", 400},  {15, "marv", 400}, {15.01, "sick", 350}, {45, "sick", 350},
                 {90, "good", 200}, {135, "bad", 100}, {135.5, "shit", 50},  {5000, "shit", 50}};
    for (auto [error, name, score] : cases) {
        Ref<Rating> rating = Conductor::judgeNote(nullptr, error);
        EXPECT_EQ(rating->name, name) << error;
        EXPECT_EQ(rating->score, score) << error;
    }
    // With no ratings to choose from the answer is null.
    PlaySession::ratingsData = {};
    EXPECT_FALSE(Conductor::judgeNote(nullptr, 0));

    // The counter's name is the rating's with an s added. Increasing it must do no harm while no
    // play state exists.
    Ref<Rating> custom = make<Rating>("perfect"); // of a script
    custom->increase();                           // nobody plays
    EXPECT_EQ(custom->counter, "perfects");
    EXPECT_EQ(custom->hitWindow, 0);
}

// ---- charts and stages ----

struct ChartTest : GameTest {
    // Both are static, and a folder left here would change where later tests look for files.
    ~ChartTest() override { StageData::forceNextDirectory = nullptr, Paths::currentModDirectory = ""; }
    // The title "A Song" is turned into a-song for the folder and the file. Each call overwrites
    // the last chart.
    static Record load(const std::string& json) {
        write("assets/data/a-song/a-song.json", json);
        return Song::loadFromJson("A Song", "A Song");
    }
};

TEST_F(ChartTest, OldChartsTakeThePresentForm) {
    // Notes in lane -1 are old events. They move to the events list, one entry each even at the
    // same time, and player3 becomes gfVersion. What follows the closing brace is ignored; the
    // explicit length of 6 keeps the null character, which would otherwise end the literal.
    Record chart = load(
        R"({"song": {"song": "A", "bpm": 100, "speed": 1, "player3": "gf-pixel", "notes": [{"sectionNotes":
        [[1000, -1, "Hey!", "1", 2], [1000, -1, "Zoom", "", ""], [1200, 2, 0]]}]}} )" +
        std::string("\0 rest", 6));
    EXPECT_EQ(haxe::Json::stringify(chart["events"]), R"([[1000,[["Hey!","1",2]]],[1000,[["Zoom","",""]]]])");
    EXPECT_EQ(haxe::Json::stringify(chart["notes"]), R"([{"sectionNotes":[[1200,2,0]]}])");
    EXPECT_EQ(chart["gfVersion"], Value("gf-pixel"));
    EXPECT_TRUE(chart["player3"].isNull());

    // A chart that already has events keeps even its note in lane -1. Unknown fields and the order
    // of fields survive as well, and nothing is logged.
    const char* present =
        R"({"song":"A","bpm":100,"speed":1,"events":[],"gfVersion":"gf","of a mod":[1],"notes":[{"sectionNotes":[[5,-1,0]]}],"validScore":true})";
    EXPECT_EQ(haxe::Json::stringify(load("{\"song\":" + std::string(present) + "}")), present);
    EXPECT_EQ(log.find("a-song.json"), log.npos) << log;
}

TEST_F(ChartTest, FaultyChartsCanBePlayed) {
    // Unreadable entries are dropped, but a null section becomes an empty one, so that the
    // sections after it keep their place in time. Notes aren't sorted or cut at 0: -900, 100 and
    // 50 stay in this order. A number in quotes is accepted, and a tempo change without a tempo
    // loses its flag and keeps its bpm.
    struct {
        const char *chart, *repaired, *inLog;
    } cases[] = {
        {R"({})", R"({"notes":[],"song":"A Song","bpm":100,"speed":1})", "bpm is null"},
        {R"({"song":"S","speed":2,"bpm":0,"notes":7,"events":[]})",
         R"({"song":"S","speed":2,"bpm":100,"notes":[],"events":[]})", "bpm is 0"},
        {R"({"song":"S","speed":2,"bpm":-5,"notes":[null,{"sectionNotes":[null,[-900,1,0],7,[100,0,0],[50,0,0]]}],"events":[3,[0],[0,[null,["E"]]]]})",
         R"({"song":"S","speed":2,"bpm":100,"notes":[{"sectionNotes":[]},{"sectionNotes":[[-900,1,0],[100,0,0],[50,0,0]]}],"events":[[0,[["E"]]]]})",
         "2 notes can't be read"},
        {R"({"song":"S","speed":0,"bpm":"150","notes":[],"events":[]})",
         R"({"song":"S","speed":1,"bpm":150,"notes":[],"events":[]})", "speed is 0"},
        {R"({"song":"S","speed":2,"bpm":90,"notes":[{"sectionNotes":[],"changeBPM":true,"bpm":0}],"events":[]})",
         R"({"song":"S","speed":2,"bpm":90,"notes":[{"sectionNotes":[],"changeBPM":false,"bpm":0}],"events":[]})",
         "1 tempo changes have no tempo"},
    };
    for (auto [text, repaired, inLog] : cases) {
        log.clear();
        Record chart = load("{\"song\":" + std::string(text) + "}"), wanted = record(repaired);
        // Compares just the wanted fields, so loading may add others.
        for (const String& key : wanted.fields())
            EXPECT_EQ(haxe::Json::stringify(chart[key]), haxe::Json::stringify(wanted[key]))
                << text << key.c_str();
        EXPECT_NE(log.find("data/a-song/a-song.json"), log.npos);
        EXPECT_NE(log.find(inLog), log.npos) << log;
    }
}

TEST_F(ChartTest, OfSongsWithManyMarksLieUnderEitherName) {
    // The file may carry the folder's full name or one without the dot. When both exist, the one
    // without it is read.
    write("assets/data/what-is.-this!/what-is.-this!.json", R"({"song": {"song": "once"}})");
    auto read = [] { return Song::read("what-is.-this!", "What? Is. This!")["song"]; };
    EXPECT_EQ(read(), Value("once"));
    write("assets/data/what-is.-this!/what-is-this!.json", R"({"song": {"song": "twice"}})");
    frame();
    EXPECT_EQ(read(), Value("twice"));
}

TEST_F(ChartTest, WhatCannotBeLoadedIsNamedAndChangesNothing) {
    StageData::forceNextDirectory = "before";
    // An empty file, a broken one, plain words, a list, and an object whose song is a title where
    // a chart should be.
    for (const char* text : {"", "{", "no chart", "[]", R"({"song": "Title"})"}) {
        try {
            load(text);
            ADD_FAILURE() << text;
        } catch (const Error& error) {
            EXPECT_TRUE(error.message.contains("data/a-song/a-song.json")) << error.what();
        }
    }
    EXPECT_THROW(Song::loadFromJson("no", "such song"), Error);
    EXPECT_THROW(Song::loadFromJson("x/../../../../out", "a-song"), Error);
    // The folder is set only once a chart has been read, so the old value is still there after the
    // errors.
    EXPECT_EQ(StageData::forceNextDirectory, "before");
}

TEST_F(ChartTest, OneRulePicksTheStageAndItsFolder) {
    write("assets/stages/limo.json",
          R"({"directory": "week4", "boyfriend": [1, 2], "opponent": "left", "mine": 5})");
    write("assets/stages/stage.json", R"({"directory": "plain"})");
    write("outside.json", R"({"directory": "outside"})");
    // A stage named in the chart comes first, then the one that belongs to the song, then "stage";
    // an empty name counts as none. A stage without a file keeps its name and gets no folder, and
    // so does a path leading out of the stages folder, though outside.json exists.
    struct {
        const char *chart, *stage, *folder;
    } cases[] = {
        {R"({"song": "Satin Panties!"})", "limo", "week4"},
        {R"({"song": "High", "stage": ""})", "limo", "week4"},
        {R"({"song": "High", "stage": "stage"})", "stage", "plain"},
        {R"({"song": "Mine"})", "stage", "plain"},
        {R"({"song": "High", "stage": "none"})", "none", ""},
        {R"({"stage": "../../outside"})", "../../outside", ""},
    };
    for (auto [chart, stage, folder] : cases) {
        EXPECT_EQ(StageData::stageOf(record(chart)), stage) << chart;
        StageData::loadDirectory(record(chart));
        EXPECT_EQ(StageData::forceNextDirectory, folder) << chart;
    }
    // An events file isn't a song. Choosing a stage for it would give "plain" here, so the empty
    // folder shows that it was left alone.
    write("assets/data/a-song/events.json", R"({"song": {"events": []}})");
    Song::loadFromJson("events", "A Song");
    EXPECT_EQ(StageData::forceNextDirectory, "");

    // A missing value or one of the wrong type gets the default, the latter with a line in the
    // log. Unknown fields such as mine are passed on.
    Record layout = StageData::getLayout("limo");
    EXPECT_EQ(layout["boyfriend"].text(), "[1,2]");
    EXPECT_EQ(layout["opponent"].text(), "[100,100]");
    EXPECT_EQ(layout["mine"], Value(5));
    EXPECT_EQ(layout["defaultZoom"], Value(0.9));
    EXPECT_NE(log.find("opponent"), log.npos);
}

TEST_F(ChartTest, ChartsOfTheGameAreWhole) {
    std::filesystem::path assets = startFolder / "assets/data";
    for (const auto& file : std::filesystem::recursive_directory_iterator(assets)) {
        const std::string song =
            file.path().parent_path().filename(); // as its charts begin: a-song-hard.json
        // Other files, such as those for events, don't begin with the folder's name and are
        // skipped.
        if (file.path().extension() != ".json" || !file.path().stem().string().starts_with(song)) continue;
        std::ifstream stream(file.path());
        Record chart = load({std::istreambuf_iterator<char>(stream), {}});
        EXPECT_GT(chart["notes"].to<Array<>>().length, 10) << file.path();
        // Each chart is loaded under the name a-song.json, so any repair would be logged with that
        // name.
        EXPECT_EQ(log.find("a-song.json"), log.npos) << log << file.path();
    }
}

} // namespace
