/*
 * Opens PlayState on small charts written as JSON and checks what it builds from them: notes,
 * events, scripts and scroll speed. Each test passes its sections to open(), which stores the
 * parsed chart in PlaySession::SONG before it switches states, since the state reads the chart
 * while it is created. Files that a test needs are written before that call too. Notes and events
 * mostly lie at 9000 ms, so they are still waiting in their lists when they are examined.
 */
#include "game/game_test.h"
#include "play/PlayState.h"
#include "runtime/std/Json.h"
#include "settings/ClientPrefs.h"
#include "settings/Paths.h"
#include "settings/PlayerSettings.h"
#include "song/Conductor.h"

namespace {

// Songs at 120 beats a minute: a step lasts 125 ms.
class OpeningASong : public GameTest {
  protected:
    OpeningASong() { PlayerSettings::init(); }

    // The text in `more` follows the default keys. A key given again there, such as "events",
    // counts because the parser lets the later one win.
    Ref<PlayState> open(const std::string& sections, const std::string& more = "") {
        PlaySession::SONG =
            haxe::Json::parse(R"({"song": "Test", "bpm": 120, "speed": 1, "player1": "bf", "player2": "dad",
                                            "events": [], "notes": [)" +
                              sections + "]" + more + "}")
                .to<Record>();
        FlxG::switchState(make<PlayState>());
        // The switch takes effect during a frame, so the new state can only be fetched after it.
        frame();
        return PlayState::get_instance();
    }

    // "1000 lane 1 player", with "hold", "gf" and the type where they apply.
    static std::string told(const Note& note) {
        std::string text = Value(note.strumTime).text().std() + " lane " + std::to_string(note.noteData);
        text += note.mustPress ? " player" : " opponent";
        if (note.isSustainNote) text += " hold";
        if (note.gfNote) text += " gf";
        if (!note.noteType.isEmpty()) text += " " + note.noteType.std();
        return text;
    }
    static std::vector<std::string> pending(const PlayState& play) {
        std::vector<std::string> notes;
        for (const Ref<Note>& note : play.unspawnNotes) notes.push_back(told(*note));
        return notes;
    }
};

TEST_F(OpeningASong, ChartsBecomeNotesInTime) {
    using Notes = std::vector<std::string>;
    struct {
        const char* section; // of a chart
        // Lanes 0 to 3 belong to the side that must hit, 4 to 7 to the other: with mustHitSection
        // false, 7 becomes lane 3 of the player. A hold gets its whole steps plus one piece, so
        // 250 ms gives 2 + 1 = 3, the first one step after the head, while 124 ms gives none. In
        // the last case lane -1 marks an event and makes no note, type 3 is looked up by number,
        // 99 is unknown and dropped, missing values count as 0, and a negative length is no hold.
        Notes notes;
    } cases[] = {
        {R"("mustHitSection": true, "sectionNotes": [[9000, 1, 0], [9500, 5, 0]])",
         {"9000 lane 1 player", "9500 lane 1 opponent"}},
        {R"("mustHitSection": false, "sectionNotes": [[9500, 3, 0], [9000, 7, 0]])",
         {"9000 lane 3 player", "9500 lane 3 opponent"}},
        {R"("mustHitSection": true, "gfSection": true, "sectionNotes": [[9000, 0, 0], [9000, 4, 0]])",
         {"9000 lane 0 player gf", "9000 lane 0 opponent"}},
        {R"("mustHitSection": true, "sectionNotes": [[9000, 2, 250], [9125, 0, 124]])",
         {"9000 lane 2 player", "9125 lane 2 player hold", "9125 lane 0 player", "9250 lane 2 player hold",
          "9375 lane 2 player hold"}},
        {R"("mustHitSection": true, "sectionNotes": [[9000, -1, "Hey!"], [9000, 0, 0, 3], [9001, 0, 0, 99],
                                                     [9002, 0, 0, "Glass"], [9003], [], [9004, 9, -50]])",
         {"9000 lane 0 player Hurt Note", "9001 lane 0 player", "9002 lane 0 player Glass", "0 lane 0 player",
          "9003 lane 0 player", "9004 lane 1 opponent"}},
    };
    for (auto& [section, notes] : cases) {
        Ref<PlayState> play = open("{"_s.std() + section + "}");
        // stod stops after the leading number, so this sorts by time. The last case is written in
        // chart order and needs it.
        std::sort(notes.begin(), notes.end(), [](auto& a, auto& b) { return std::stod(a) < std::stod(b); });
        EXPECT_EQ(pending(*play), notes) << section;
    }
}

TEST_F(OpeningASong, HoldsBelongToTheirHeads) {
    Ref<PlayState> play =
        open(R"({"mustHitSection": true, "sectionNotes": [[9000, 0, 250], [9000, 1, 124.999999999999]]})");
    std::vector<int> tails;
    for (const Ref<Note>& note : play->unspawnNotes) {
        if (!note->isSustainNote) tails.push_back(note->tail.length);
        else EXPECT_EQ(note->parent->noteData, note->noteData);
    }
    // 124.999999999999 is a full step spoiled by rounding and has to count as one: 1 + 1 = 2
    // pieces.
    EXPECT_EQ(tails, std::vector<int>({3, 2}));
}

TEST_F(OpeningASong, EventsWaitInTimeWhereverTheyStand) {
    // Events of this file and of the chart are merged and sorted. "third" stands in both, once
    // with a missing value and once with null, and must come out once; an entry without events
    // adds nothing.
    write("assets/data/test/events.json",
          R"({"song": {"events": [[9000, [["first", "a", "b"], ["second"], ["third", 1]]]]}})");
    ClientPrefs::noteOffset = 10;
    Ref<PlayState> play =
        open("", R"(, "events": [[9000, [["third", 1, null]]], [8000, [["early", "", ""]]], [1, []]])");
    std::vector<std::string> events;
    for (const Record& event : play->eventNotes)
        events.push_back(event["strumTime"].text().std() + " " + event["event"].text().std());
    EXPECT_EQ(events, std::vector<std::string>({"8010 early", "9010 first", "9010 second", "9010 third"}));
    play->playbackRate = 0.5; // a delay is as long to the ear, but less of the song passes in it
    // Events already loaded are moved as well: 8000 + 10 * 0.5 = 8005.
    EXPECT_EQ(play->eventNotes[0]["strumTime"], Value(8005.0));
}

// Nothing of the game's content is there, and the chart is full of names that lead out of its folders.
TEST_F(OpeningASong, OpensWithoutAnyContent) {
    // This script exists, so an empty luaArray shows that the names with ../ were refused and not
    // merely missing.
    write("assets/outside.lua", "");
    Ref<PlayState> play =
        open(R"({"sectionNotes": [[9000, 0, 0, "../outside"]]})",
             R"(, "stage": "../x", "player1": "../../bf", "player2": "nobody", "gfVersion": "/gf",
                                   "needsVoices": true, "needsVoices2": true, "events": [[9000, [["../outside", "", ""]]]])");
    EXPECT_EQ(play->unspawnNotes.length, 1);
    EXPECT_EQ(play->luaArray.length, 0);
    player->wait(0.5);
    EXPECT_TRUE(player->isCurrent("PlayState"));
}

TEST_F(OpeningASong, HoldBodiesFollowTheScrollSpeed) {
    std::filesystem::create_directories("assets/images");
    for (const char* file : {"assets/images/NOTE_assets.png", "assets/images/NOTE_assets.xml"})
        std::filesystem::create_symlink(startFolder / file, file);
    Ref<PlayState> play = open(R"({"sectionNotes": [[9000, 0, 250]]})");
    // The head comes first in the list, its first hold piece second.
    Ref<Note> body = play->unspawnNotes[1];
    double length = body->scale.y;
    play->songSpeed = 2;
    EXPECT_NEAR(body->scale.y, length * 2, 1e-9);
    EXPECT_EQ(play->noteKillOffset, 175);
}

TEST_F(OpeningASong, ScriptsOfOneNameStartOnce) {
    // Of the three scripts folders the current mod's copy of song.lua wins. The song's own data
    // folder is counted apart, so its script of the same name still starts. The text files must be
    // passed over.
    for (const char* folder : {"mods/New/scripts", "mods/scripts", "assets/scripts", "assets/data/test"})
        for (const char* file : {"/song.lua", "/readme.txt"}) write(std::string(folder) + file);
    write("assets/scripts/other.hx");
    write("mods/stages/stage.lua");
    write("assets/stages/stage.lua");
    Paths::currentModDirectory = "New";
    Ref<PlayState> play = open("");
    std::vector<std::string> scripts;
    for (const Ref<TembraLua>& script : play->luaArray) scripts.push_back(script->scriptName.std());
    EXPECT_EQ(scripts, std::vector<std::string>({"mods/New/scripts/song.lua", "mods/stages/stage.lua",
                                                 "assets/data/test/song.lua"}));
    ASSERT_EQ(play->haxeArray.length, 1);
    EXPECT_EQ(play->haxeArray[0]->scriptName, "assets/scripts/other.hx");
}

TEST_F(OpeningASong, ScriptsSeeWhetherTheStoryWasToldBefore) {
    // The script notes the flag when the countdown starts, which is the moment that matters to
    // scripts.
    write("assets/scripts/film.hx",
          "function startCountdown() { PlayState.instance.variables.set('told', PlayState.seenCutscene); }");
    PlaySession::isStoryMode = true;
    // Both openings share the static flag: the first sees false and must leave true for the
    // second.
    for (bool told : {false, true}) EXPECT_EQ(open("")->variables["told"], Value(told));
}

TEST_F(OpeningASong, SongAfterSongLeavesNothingBehind) {
    const auto openOne = [this] {
        // Holds for both sides and two events give the song objects that refer to each other. One
        // second is too short for them to come due, so they are dropped while still waiting.
        open(
            R"({"sectionNotes": [[9000, 0, 250], [9000, 4, 250]]})",
            R"(, "events": [[9000, [["Change Character", "dad", "gf"], ["Dadbattle Spotlight", "1", ""]]]])");
        player->wait(1);
    };
    EXPECT_LT(leftoversOf(openOne, 3).first, 3); // a sound may still be on its way
}

} // namespace
