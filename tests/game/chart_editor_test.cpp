/*
 * Works on charts as a person would, with clicks and keys, and checks the notes as JSON text, the
 * file proposed for saving and what the autosave brings back. The chart is handed over in
 * PlaySession::SONG, which the editor reads when it is made, so open and reopen go through it.
 * Loading an autosave puts a new ChartingState in place of the old, and the fixture's editor has
 * to be fetched again. Expected times follow from the tempo: a beat has 60000 / bpm milliseconds
 * and a step is a quarter of it.
 */
#include "editors/ChartingState.h"
#include "editors/MasterEditorMenu.h"
#include "game/game_test.h"
#include "menus/MainMenuState.h"
#include "runtime/std/Json.h"
#include "settings/ClientPrefs.h"
#include "settings/Paths.h"
#include "settings/PlayerSettings.h"
#include "song/PlaySession.h"
#include "song/Song.h"
#include "widgets/Notice.h"

namespace {

// A chart without music, and somebody who works on it with mouse and keys.
struct ChartEditor : GameTest {
    ChartEditor() {
        useAssets();
        ClientPrefs::loadDefaultKeys();
        PlayerSettings::init();
        ClientPrefs::noteOffset = 100; // belongs to playing, not to writing
    }
    ~ChartEditor() override { PlaySession::SONG = nullptr; }

    // Without a chart the editor gets a null record and has to begin a song itself.
    void open(const char* chart) {
        PlaySession::SONG = chart ? haxe::Json::parse(chart).to<Record>() : Record(nullptr);
        reopen();
    }
    void reopen() {
        show(editor = make<editors::ChartingState>());
        player->frame();
    }
    // On the cell of a column, so many steps from the line that is played.
    void click(int column, double steps = 0) { player->click(300 + 40 * column, 370 + 40 * steps); }
    void press(std::initializer_list<const char*> keys) {
        for (const char* key : keys) player->press(key);
    }
    void loadAutosave() {
        player->click(900, 125);
        player->wait(1);
        // The reload has made another editor; the old pointer would show outdated notes.
        editor = cast<editors::ChartingState>(FlxG::state);
    }
    void expectProposal(const char* file) {
        log.clear();
        // An empty answer means that no file is chosen: the proposal gets into the log, but
        // nothing is written. The log is emptied first so that an earlier proposal cannot match.
        host().files.push_back("");
        player->click(820, 65); // Save
        EXPECT_NE(log.find(file), log.npos) << log;
    }
    bool tellsSomething() const {
        // Notices are members of the editor's screen, so finding one is enough.
        for (const Ref<FlxBasic>& member : editor->members)
            if (cast<Notice>(member)) return true;
        return false;
    }
    std::string notes(int section) const { return text(editor->_song.notes[section].sectionNotes); }
    static std::string text(const Value& value) { return haxe::Json::stringify(value).std(); }

    Ref<editors::ChartingState> editor;
};

TEST_F(ChartEditor, StartsASongFromNothing) {
    open(nullptr);
    EXPECT_EQ(editor->_song.song, "Test");
    press({"D"});
    player->fill(690, 65, "Another");
    reopen();
    // Title and section survive reopening, although the editor itself is new.
    EXPECT_EQ(editor->curSec, 1);
    host().files.push_back(""); // no, don't save
    player->click(820, 65);
    EXPECT_FALSE(std::filesystem::exists("mods/data"));
    open(R"({"song": "Nothing", "notes": []})");
    EXPECT_GT(FlxG::sound->music->length, 5 * 60'000); // silence, with room for the song
    click(1);
    // A note in the last section makes the editor add one behind it. The second reopening finds
    // that one empty and adds no more, so there are two.
    reopen();
    reopen(); // an empty section more, but only one
    EXPECT_EQ(editor->_song.notes.length, 2);
    EXPECT_EQ(notes(0), "[[0,0,0]]");
    press({"ENTER"});
    EXPECT_EQ(FlxG::state, editor); // there is no music to play it to
}

TEST_F(ChartEditor, ChartsGoBackToTheirFiles) {
    write("mods/pier/data/tide/tide-hard.json", R"({"song": {"song": "Tide", "notes": []}})");
    Paths::currentModDirectory = "pier";
    PlaySession::SONG = Song::loadFromJson("tide-hard", "tide");
    reopen();
    click(1);
    // The tutorial belongs to no mod. The tide's file must later be found again from its autosave
    // and not from this setting.
    Paths::currentModDirectory = ""; // of another song, which takes its place
    PlaySession::SONG = Song::loadFromJson("tutorial-hard", "tutorial");
    reopen();
    expectProposal("mods/data/tutorial/tutorial-hard.json");
    click(1);
    loadAutosave();
    EXPECT_EQ(notes(0), "[[0,0,0]]");
    expectProposal("mods/pier/data/tide/tide-hard.json");
    player->fill(690, 65, "Ebb");
    // A new title changes folder and file name, but the mod and the ending "-hard" stay.
    expectProposal("mods/pier/data/ebb/ebb-hard.json");
    // Saving under the old path with the new title binds the song to that file, and the title no
    // longer decides.
    host().files.push_back("mods/pier/data/tide/tide-hard.json"); // only the title is another
    player->click(820, 65);
    expectProposal("mods/pier/data/tide/tide-hard.json");

    write("mods/pier/data/tide/tide-storm.json", R"({"song": {"song": "Storm Tide", "notes": []}})");
    PlaySession::SONG = Song::loadFromJson("tide-storm", "tide");
    reopen();
    // The title "Storm Tide" does not match its file, which still has to be proposed.
    click(2);
    expectProposal("mods/pier/data/tide/tide-storm.json");
    loadAutosave();
    expectProposal("mods/data/tutorial/tutorial-hard.json"); // the mod may have one of its own

    // Mods bring folders with capitals too.
    write("mods/pier/data/Reef/reef-hard.json", R"({"song": {"song": "Reef", "notes": []}})");
    Paths::currentModDirectory = "pier";
    PlaySession::SONG = Song::loadFromJson("reef-hard", "reef");
    reopen();
    host().files.push_back("mods/pier/data/Reef/reef-hard.json");
    player->click(820, 65);
    // The folder "Reef" keeps its capital when saved to, but a folder made from a new title is in
    // small letters.
    player->fill(690, 65, "Shoal");
    expectProposal("mods/pier/data/shoal/shoal-hard.json");
}

TEST_F(ChartEditor, TheModChosenInTheHubCounts) {
    write("mods/cove/pack.json");
    write("mods/pier/data/tide/tide.json", R"({"song": {"song": "Tide", "notes": []}})");
    Paths::currentModDirectory = "pier";
    PlaySession::SONG = Song::loadFromJson("tide", "tide");
    // Starts in the hub, waits for the editor, checks its proposal and goes back to the hub for
    // the next round.
    const auto expectAfter = [&](std::initializer_list<const char*> keys, const char* file) {
        press(keys);
        player->until("ChartingState", 3);
        editor = cast<editors::ChartingState>(FlxG::state);
        expectProposal(file);
        show(make<editors::MasterEditorMenu>());
    };
    show(make<MainMenuState>()); // which leads to the first mod
    press({"SEVEN"});
    player->until("MasterEditorMenu", 3);
    expectAfter({"UP", "ENTER"}, "mods/pier/data/tide/tide.json");
    // The tide belongs to the other mod, so choosing this one leads to a new song with the default
    // name.
    expectAfter({"LEFT", "UP", "ENTER"}, "mods/cove/data/test/test.json");  // that song stays with its music
    expectAfter({"RIGHT", "UP", "ENTER"}, "mods/pier/data/test/test.json"); // a new one comes along
}

// 100 beats a minute, then 3 beats at 120, then 200 with sections of 2 beats.
constexpr char TEMPOS[] = R"({"song": "Tempos", "bpm": 100, "events": [], "notes": [{"sectionNotes": []},
    {"changeBPM": true, "bpm": 120, "sectionBeats": 3}, {"changeBPM": true, "bpm": 200, "sectionBeats": 2}, {}, {}]})";

// Each is opened, changed, and replaced by the next one.
TEST_F(ChartEditor, WorkOnOneSongLeavesThatOnOthers) {
    write("mods/data/third/third.json", R"({"song": {"song": "Third", "notes": []}})");
    for (const char* chart : {R"({"song": "First", "notes": []})", R"({"song": "Second", "notes": []})"}) {
        open(chart);
        click(1);
    }
    player->fill(690, 65, "Third"); // to open it
    player->click(900, 95);         // Reload JSON
    // Agrees to the question that the reload button asks.
    player->click(587, 415);
    player->wait(1);
    EXPECT_EQ(PlaySession::SONG.song, "Third");
    // Loading puts the current work aside before it brings the other back, so the two songs take
    // turns and neither is lost.
    for (const char* song : {"Second", "First", "Second"}) {
        loadAutosave();
        EXPECT_EQ(editor->_song.song + notes(0).c_str(), song + "[[0,0,0]]"_s);
    }
    click(2);
    player->click(1020, 395); // Clear notes
    player->click(587, 415);
    player->wait(0.1);
    EXPECT_EQ(notes(0), "[]");
    // The state before clearing was kept, with both notes, the one from before the last load and
    // the one added since.
    loadAutosave();
    EXPECT_EQ(notes(0), "[[0,0,0],[0,1,0]]");
    click(3);
    player->click(750, 35);  // the section's page
    player->click(920, 245); // Clear
    // Clearing one section is kept in the same way as clearing the whole song.
    EXPECT_EQ(notes(0), "[]");
    player->click(690, 35);
    loadAutosave();
    EXPECT_EQ(notes(0), "[[0,0,0],[0,1,0],[0,2,0]]");
}

TEST_F(ChartEditor, SectionsClearedInARowComeBackTogether) {
    open(R"({"song": "Chorus", "bpm": 150, "notes": [
        {"sectionNotes": [[0, 0, 0]]}, {"sectionNotes": [[1600, 0, 0]]}, {"sectionNotes": [[3200, 0, 0]]},
        {"sectionNotes": [[4800, 0, 0]]}, {"sectionNotes": [[6400, 0, 0]]}]})");
    player->click(750, 35); // the section's page
    // If each of the five clicks replaced what was kept, loading would bring back only the last
    // section's note. The row has to count as one change.
    for (int section = 0; section < 5; ++section) {
        player->click(920, 245); // Clear
        press({"D"});
    }
    player->click(690, 35);
    EXPECT_EQ(notes(0) + notes(4), "[][]");
    loadAutosave();
    EXPECT_EQ(notes(0) + notes(4), "[[0,0,0]][[6400,0,0]]");
}

TEST_F(ChartEditor, ReadsTheAutosaveOfOlderGames) {
    FlxG::save->data.set("autosave", R"({"song": {"song": "Tutorial", "notes": []}})");
    // The older form has one text and a file name without its mod, so the mod that is current has
    // to complete the path.
    FlxG::save->data.set("autosaveFile", "data/tutorial/tutorial-hard.json");
    Paths::currentModDirectory = "pier";
    open(nullptr);
    EXPECT_TRUE(tellsSomething());
    click(1);
    loadAutosave();
    expectProposal("mods/pier/data/tutorial/tutorial-hard.json");
}

TEST_F(ChartEditor, FindsTheWorkOfOlderGames) {
    const auto openSong = [&](const char* song) {
        PlaySession::SONG = Song::loadFromJson(song, song);
        reopen();
    };
    for (const char* song : {"tutorial", "undertow"}) {
        openSong(song);
        click(1);
    }
    // Leaves the editor first, so that its work is in the slot before the slot is changed.
    show(make<MainMenuState>());
    const Ref<FlxSave> slot = make<FlxSave>();
    slot->bind("charts", ClientPrefs::SAVE_FOLDER);
    // Takes the mod away from each entry, as older saves lack it. The song then has to be found by
    // what remains.
    for (const String& name : slot->data.fields()) slot->data[name].to<Record>().set("mod", nullptr);
    slot->flush();
    // "undertow" was worked on last, but the open song's own work has to win.
    openSong("tutorial");
    loadAutosave();
    EXPECT_EQ(PlaySession::SONG.song, "Tutorial"); // not the newest of all
}

TEST_F(ChartEditor, TellsOfWorkThatIsNowhereElse) {
    constexpr char OTHER[] = R"({"song": "Other", "bpm": 100, "speed": 1, "notes": []})";
    open(R"({"song": "New", "notes": [], "validScore": true})");
    press({"D"});
    click(1); // in the last section, after which there will be another
    reopen();
    EXPECT_FALSE(tellsSomething());
    // Kept aside, because open puts another song into PlaySession::SONG.
    const Record work = PlaySession::SONG;
    open(OTHER);
    // The work on "New" was never saved to a file, so moving to another song has to tell of it.
    EXPECT_TRUE(tellsSomething());
    PlaySession::SONG = work;
    reopen();
    click(2);
    // This time a file is chosen, so the work exists elsewhere and no notice may follow.
    host().files.push_back("mods/data/new/new.json");
    player->click(820, 65);
    open(OTHER);
    EXPECT_FALSE(tellsSomething());
}

TEST_F(ChartEditor, NotesLieOnTheBeatUnderEachTempo) {
    open(TEMPOS);
    press({"D", "D"});
    // Section 0 has 4 beats of 600 ms and section 1 has 3 of 500.
    EXPECT_DOUBLE_EQ(FlxG::sound->music->time, 2400 + 1500);
    click(2, 3); // a step has 75 ms
    press({"RIGHT", "RIGHT"});
    // 24ths are 1200 / 24 = 50 ms apart here. The click is 112.5 ms below the line and falls back
    // to 100, hence 4000; before it, 3 steps of 75 gave 4125.
    click(3, 1.5); // a 24th in four beats is a third more than a step
    EXPECT_EQ(notes(2), "[[4125,1,0],[4000,2,0]]");

    press({"A", "DOWN", "DOWN"}); // from the beginning of the section before, by 24ths
    EXPECT_NEAR(FlxG::sound->music->time, 2400 + 2 * 500 * 4 / 24., 1e-9);
    // Section 0 has 16 steps, and 166.7 ms at 125 each add one full step: 17.
    EXPECT_EQ(editor->curStep, 17);
    press({"Z", "Z", "LEFT", "LEFT", "UP", "UP"}); // to the beat, and a step of the tempo before it
    EXPECT_NEAR(FlxG::sound->music->time, 2400 - 150, 1e-9);
    EXPECT_EQ(editor->curSec, 0);
}

TEST_F(ChartEditor, TheSectionOnScreenStaysWhenItsTempoChanges) {
    open(TEMPOS);
    press({"D", "D", "D", "DOWN"});
    player->fill(690, 122, "50"); // the song's tempo
    player->frame();
    EXPECT_EQ(editor->curSec, 3);
    // Before the change the place was a step of 75 ms into section 3. Section 0 now lasts 4 * 1200
    // = 4800, and the others keep their own tempos, so the time grows while the section and the
    // step in it stay.
    EXPECT_DOUBLE_EQ(FlxG::sound->music->time, 4800 + 1500 + 600 + 75);
}

// The player has both notes, in whichever section they are seen.
TEST_F(ChartEditor, NotesGoWhereTheyArePlayed) {
    open(
        R"({"song": "Moves", "bpm": 100, "notes": [{"mustHitSection": true}, {"sectionNotes": [[2400, 4, 0]]}]})");
    player->fill(690, 122, "200"); // the song's tempo
    // At 200 a section of 4 beats lasts 1200 ms, so the note at 2400 moves to section 2. There the
    // player's notes begin at 0 and not at 4, so its number changes with it.
    EXPECT_EQ(notes(1) + notes(2), "[][[2400,0,0]]");
    player->fill(690, 122, "50");
    EXPECT_EQ(notes(0) + notes(2), "[[2400,0,0]][]");

    player->click(810, 35); // the page of notes
    click(3);
    player->fill(700, 120, "5000");
    // Section 1 begins at 4800 and is not the player's, so the note numbered 2 becomes 6 there.
    EXPECT_EQ(notes(0) + notes(1), "[[2400,0,0]][[5000,6,0]]");

    // The second section begins at 1678.3.
    open(R"({"song": "Early", "bpm": 143, "notes": [{}, {"sectionNotes": [[1660, 1, 0]]}]})");
    EXPECT_EQ(notes(1), "[[1660,1,0]]"); // by another tool
    open(R"({"song": "Whole milliseconds", "bpm": 143,
        "notes": [{"sectionNotes": [[1640, 1, 0]]}, {"sectionNotes": [[1678, 1, 0]]}]})");
    player->fill(690, 122, "200");
    player->fill(690, 122, "143");
    // 1678 lies a fraction before the section's start, because whole milliseconds were written. It
    // must come back to section 1 after two changes of tempo.
    EXPECT_EQ(notes(0) + notes(1), "[[1640,1,0]][[1678,1,0]]");
}

TEST_F(ChartEditor, KeepsWhatItDoesNotKnow) {
    const char* chart =
        R"({"song":"Old","bpm":150,"player9":"who","speed":2,"events":[[100,[["Odd","a","b"]],null,7]],)"
        R"("notes":[{"sectionNotes":[[0,1,0,3],[10,1,0,99],[20,1,0,"",5],[30,1,0,""]],"mine":true},)"
        R"({"sectionNotes":[[1700,4,200,2]]},{"sectionNotes":[]}]})";
    open(chart);
    // Numbers of known types become names, and the unknown 99 stays. An empty type is dropped at
    // the end of a note but kept before the 5, which would otherwise slip into its place.
    EXPECT_EQ(notes(0), R"([[0,1,0,"Hurt Note"],[10,1,0,99],[20,1,0,"",5],[30,1,0]])");
    EXPECT_EQ(notes(1), R"([[1700,4,200,"Hey!"]])"); // though it wasn't on the screen
    editor->autosaveSong();
    const String saved = FlxG::save->data["autosave"].text();
    EXPECT_TRUE(saved.contains(R"("player9":"who")") && saved.contains(R"("mine":true)"));
    PlaySession::SONG = getField(haxe::Json::parse(saved), "song").to<Record>();
    reopen();
    editor->autosaveSong();
    // Reading its own output and writing it again gives the same text, so nothing is lost or added
    // on the way.
    EXPECT_EQ(FlxG::save->data["autosave"].text(), saved);
}

TEST_F(ChartEditor, KeysChangeOnlyWhatIsSeen) {
    open(TEMPOS);
    click(5, 2);
    // E adds a step of 150 ms and Q takes one away: 150, 300, 150, 0, still 0, 150. The third Q
    // must not go below zero.
    press({"E", "E", "Q", "Q", "Q", "E"});
    EXPECT_EQ(notes(0), "[[300,4,150]]");
    EXPECT_EQ(editor->stepperSusLength->value, 150);
    // The note is still selected but lies in the section before, so E must leave it alone.
    press({"D", "E"});
    EXPECT_EQ(notes(0), "[[300,4,150]]");
    press({"A"});
    click(5, 2); // it is there already: away with it
    EXPECT_EQ(notes(0), "[]");
}

TEST_F(ChartEditor, TheMetronomeTicksAtItsOwnTempo) {
    open(TEMPOS);
    editor->metronome->checked = true;
    editor->metronomeStepper->value = 60;
    player->press("SPACE");
    // At 60 a minute the first tick is due after 1 second; the song's tempo of 100 would have
    // given one at 0.6.
    player->wait(0.9);
    EXPECT_FALSE(isHeard("Metronome_Tick"));
    player->wait(0.15);
    EXPECT_TRUE(isHeard("Metronome_Tick"));
}

TEST_F(ChartEditor, AHoldIsDrawnThroughSeveralSections) {
    open(TEMPOS);
    editor->vortex = true;
    player->down("ONE");
    for (int step = 0; step < 18; ++step) press({"DOWN"}), player->wait(0.15);
    player->up("ONE");
    // 16 steps of 150 and 2 of 125 lead to 2650; one step of 125 less is 2525.
    EXPECT_EQ(notes(0), "[[0,0,2525]]"); // to a step before the line
    player->frame();
    EXPECT_TRUE(editor->curSelectedNote.isNull());
}

TEST_F(ChartEditor, AltGivesANoteTheChosenType) {
    open(R"({"song": "Types", "notes": [{"sectionNotes": [[0, 1, 0, "Hey!"]]}]})");
    editor->currentType = editor->noteTypeMap["Hurt Note"];
    player->down("ALT");
    // Without ALT a click on a note removes it; with ALT it stays and gets the type.
    click(2);
    player->up("ALT");
    EXPECT_EQ(notes(0), R"([[0,1,0,"Hurt Note"]])");
}

TEST_F(ChartEditor, SectionsAreCopiedToTheirNewTempo) {
    open(R"({"song": "Copy", "bpm": 100, "events": [[2399.99999, [["Hey!", "", ""]]]], "notes": [{},
        {"sectionNotes": [[2550, 1, 0, "", "more"]]}, {"changeBPM": true, "bpm": 200}, {"sectionNotes": [[6000, 0, 0]]}]})");
    press({"D"});
    // The page has to be drawn once before its buttons can be clicked.
    editor->UI_box->selected_tab = 1;
    player->frame();
    player->click(700, 245); // Copy Section
    press({"D", "D"});
    player->click(800, 245); // Paste Section
    // Section 1 begins at 2400 and section 3 at 6000, so everything moves by 3600: 2550 becomes
    // 6150. What was there stays, and further fields of a note come along.
    EXPECT_EQ(notes(3), R"([[6000,0,0],[6150,1,0,"","more"]])");
    // The event lies a hair before its section, as rounding leaves it, and still counts as part of
    // it.
    EXPECT_EQ(text(editor->_song.events[1]), R"([5999.99999,[["Hey!","",""]]])");
    player->click(700, 385); // Duet Notes
    player->click(800, 385); // Mirror Notes
    // Duet adds each note again 4 columns on, then mirroring turns each half round: 0 to 3, 1 to
    // 2, 4 to 7 and 5 to 6.
    EXPECT_EQ(notes(3), R"([[6000,3,0],[6150,2,0,"","more"],[6000,7,0],[6150,6,0,"","more"]])");
}

TEST_F(ChartEditor, OpensWhatCanBeOpened) {
    // Wrong kinds, nulls, numbers out of range and sections without length. None may stop the
    // editor from opening or from taking clicks and keys.
    const char* charts[] = {
        R"({})",
        R"({"notes": 5, "events": {}, "bpm": "fast"})",
        R"({"notes": [null, {"sectionNotes": 7}, {"sectionBeats": 0}, {"sectionBeats": -3}, {"sectionBeats": 1e300}]})",
        R"({"bpm": 1e-9, "notes": [{"changeBPM": true, "bpm": -1}, {"changeBPM": true, "bpm": 1e300}, {}]})",
        R"({"notes": [{"sectionNotes": [["x", null, "NaN", {}], [1e300, 99, -5], [-1e9, -1, 1e300], [], [null], 3]}]})",
        R"({"events": [[5, [["a"], 3]], [6, []], ["x", 3], 7, [8, [[null, 1, {}]]]], "notes": [{}]})",
    };
    for (const char* chart : charts) {
        open(chart);
        click(0, 1);
        click(3, 1);
        press({"SPACE", "X", "D", "D", "D", "E", "Z", "Z", "Z", "A", "A", "TAB", "SPACE", "UP"});
        player->wait(0.5);
        EXPECT_EQ(FlxG::state, editor) << chart;
        // Tempos and lengths like these could lead to an infinite position or to none at all.
        EXPECT_TRUE(std::isfinite(editor->strumLine->y)) << chart;
    }
}

TEST_F(ChartEditor, NoEndLosesAChange) {
    const char* ways[] = {"close the window", "an error", "another screen"};
    for (int way = 0; way < 3; ++way) {
        open(TEMPOS);
        // A marker, so that only an autosave written by the ending itself can pass. Each way sets
        // a note in another column, which tells the rounds apart.
        FlxG::save->data.set("autosave", "before");
        click(1 + way);
        if (way == 0) lime::app::Application::current->window->onClose->dispatch();
        else if (way == 1)
            openfl::Lib::current->loaderInfo->uncaughtErrorEvents->dispatchEvent(
                make<openfl::events::UncaughtErrorEvent>(Error("broken")));
        else FlxG::switchState(make<FlxState>()), player->frame();
        EXPECT_TRUE(
            FlxG::save->data["autosave"].text().contains("[[0,"_s.std() + std::to_string(way) + ",0]]"))
            << ways[way];
    }
    open(TEMPOS);
    FlxG::save->data.set("autosave", "before");
    // A section added by the editor itself is no change of the chart, so the marker must survive
    // leaving.
    editor->addSection(); // as listening does
    press({"ENTER", "ESCAPE"});
    FlxG::switchState(make<FlxState>());
    player->frame();
    EXPECT_EQ(FlxG::save->data["autosave"], Value("before")); // nothing was changed

    open(TEMPOS);
    click(1);
    const std::string folder = host().saveFolder() + "/" + ClientPrefs::SAVE_FOLDER;
    std::filesystem::remove_all(folder);
    // With a file in place of the folder every attempt to keep the work fails. Closing is then
    // refused until the question is answered with yes.
    write(folder); // a file, where nothing can be kept
    player->send(platform::EventKind::close);
    EXPECT_FALSE(player->ended());
    host().answers = {true};
    player->send(platform::EventKind::close);
    EXPECT_TRUE(player->ended());
}

} // namespace
