/*
 * Plays short songs from the countdown to the menu and checks what happens on the way: notes,
 * events, scripts, awards, scores and the save. The fixture writes a week, its charts and silent
 * music; a test may replace these files, but has to do so before open(), which loads the chart and
 * shows a new PlayState. From there the simulated player presses keys or lets time pass, and the
 * test compares the state of the game. PlaySession, ClientPrefs and Highscore are static, so
 * rounds within one test see what earlier rounds left there.
 */
#include "game/game_test.h"
#include "menus/StoryMenuState.h"
#include "play/GameOverSubstate.h"
#include "play/PlayState.h"
#include "runtime/saves.h"
#include "settings/ClientPrefs.h"
#include "settings/CoolUtil.h"
#include "settings/Paths.h"
#include "settings/PlayerSettings.h"
#include "shell/Achievements.h"
#include "song/Conductor.h"
#include "song/Highscore.h"
#include "song/Song.h"
#include "song/WeekData.h"
#include "support/silent_music.h"
#include "widgets/Notice.h"

namespace {

// Songs of two seconds and 120 beats a minute.
struct SongFlow : GameTest {
    SongFlow() {
        PlayerSettings::init();
        // A frame thus lasts 33.3 ms, which is where the tolerances in the tests below come from.
        player->fps(30);
        CoolUtil::difficulties = CoolUtil::defaultDifficulties;
        // Awards that count as won aren't given again, so none holds up the end of a song. Tests
        // about awards clear the map or reset a single tag first.
        for (const Array<>& award : Achievements::achievementsStuff)
            Achievements::achievementsMap.set(award[2].text(), true);
        write("assets/weeks/tunes.json", R"({"songs": [["One"], ["Two"]], "startUnlocked": true})");
        writeSong("one");
        writeSong("two");
    }

    // `notes` and `more` are parts of the chart's file.
    static void writeSong(const std::string& name, const std::string& notes = "[500, 0, 0], [1000, 1, 0]",
                          const std::string& more = "") {
        // A note is its time in ms, its lane and how long it is held. In these sections lanes 0 to
        // 3 are the player's and 4 to 7 the opponent's. `more` is placed right before "notes", so
        // it needs a comma at its end.
        write("assets/data/" + name + "/" + name + ".json",
              R"({"song": {"song": ")" + name + R"(", "bpm": 120, "speed": 1, "needsVoices": false, )" +
                  more + R"("notes": [{"mustHitSection": true, "sectionNotes": [)" + notes + "]}]}}");
        write("assets/songs/" + name + "/Inst.ogg", silentMusic(2));
    }

    Ref<PlayState> open(const char* song) {
        // The chart has to be in place before the state is made. The difficulty is read here as
        // well, so a test sets storyDifficulty before it calls open().
        PlaySession::SONG = Song::loadToPlay(song, PlaySession::storyDifficulty);
        show(make<PlayState>());
        return PlayState::get_instance();
    }

    void playWell() {
        // Matches the default notes of writeSong(): lane 0 at 500 ms and lane 1 at 1000 ms. A test
        // with other notes has to keep these two if it wants no misses.
        player->pressAt(500, "LEFT");
        player->pressAt(1000, "DOWN");
    }

    static String shownNotice() {
        // Looks only at the direct members of the current state and gives the text of the first
        // notice, or null if there is none.
        for (const Ref<FlxBasic>& member : FlxG::state->members)
            if (Ref<Notice> notice = cast<Notice>(member))
                return cast<text::FlxText>(notice->members[1])->text;
        return nullptr;
    }

    Record savedWhenClosed() {
        player->send(platform::EventKind::close);
        saves::closeAll();
        // Reads the file again instead of asking FlxG::save, so that the test sees what has really
        // been written.
        return saves::open(FlxG::save->getFile());
    }
    static int scoreIn(const Record& saved) {
        return saved["songScores"]
            .to<Map<String, int>>()[Highscore::formatSong("one", PlaySession::storyDifficulty)];
    }

    void startWeek() {
        WeekData::reloadWeekFiles(true);
        // The mode and the playlist have to be set before the first song opens, because they
        // decide what follows when it ends.
        PlaySession::isStoryMode = true;
        PlaySession::storyPlaylist = {"One", "Two"};
        open("One");
    }
};

TEST_F(SongFlow, CountsInOnTheBeat) {
    struct {
        const char* picture;
        double beat;
    } counts[] = {
        {"countdownThreeLol", -4}, {"countdownReady", -3}, {"countdownSet", -2}, {"countdownGo", -1}};
    // At 120 beats a minute a beat is 60000 / 120 = 500 ms, so the countdown begins at -2000. At
    // double rate a frame moves the song by 66.7 ms instead of 33.3, and the tolerances grow with
    // it.
    for (double rate : {1, 2}) {
        ClientPrefs::gameplaySettings.set("songspeed", rate);
        Ref<PlayState> play = open("one");
        // If a picture never comes, the wait ends when the song starts. The position is then near
        // beat 0 and the expectation fails, instead of the test hanging.
        for (auto [picture, beat] : counts) {
            while (getProperty(play, picture).isNull() && play->startingSong) frame();
            EXPECT_NEAR(Conductor::songPosition / Conductor::crochet, beat, 0.1 * rate) << picture;
        }
        while (play->startingSong) frame();
        EXPECT_TRUE(FlxG::sound->music->playing);
        EXPECT_NEAR(Conductor::songPosition, 0, 34 * rate);
        EXPECT_EQ(FlxG::sound->music->pitch, rate);
        // By now the last picture has faded and must have been taken out of the state, not just
        // made invisible.
        player->wait(0.6);
        EXPECT_EQ(play->members.indexOf(play->countdownGo), -1);
    }
}

TEST_F(SongFlow, StartsInTheMiddle) {
    writeSong("one", "[400, 0, 0], [1500, 1, 0]");
    PlaySession::startOnTime = 1000;
    Ref<PlayState> play = open("one");
    frame();
    EXPECT_FALSE(play->startingSong);
    EXPECT_FALSE(play->countdownThreeLol);
    // The music begins half a second before the time asked for, 1000 - 500, to give the player a
    // moment; 70 allows for about two frames.
    EXPECT_NEAR(FlxG::sound->music->time, 500, 70);
    // The note at 400 is already over and is dropped. The one at 1500 may or may not have been
    // spawned yet, so both places are counted.
    EXPECT_EQ(play->notes->countLiving() + play->unspawnNotes.length, 1);
    // Used up by the start, or the next song would begin in the middle too.
    EXPECT_EQ(PlaySession::startOnTime, 0);
}

TEST_F(SongFlow, SavesWhatThePlayerHasPlayed) {
    // The run that is saved has to come last: its score would stay and spoil the zeros expected of
    // the other two. "none" isn't the name of any helper, so it changes nothing.
    struct {
        const char* helper;
        bool isSaved;
    } runs[] = {{"practice", false}, {"botplay", false}, {"none", true}};
    for (auto [helper, isSaved] : runs) {
        SCOPED_TRACE(helper);
        ClientPrefs::gameplaySettings = {{helper, true}};
        // The reference keeps the state alive after the switch to the menu, where its score is
        // still needed.
        Ref<PlayState> play = open("one");
        playWell();
        EXPECT_EQ(play->songMisses, 0);
        EXPECT_TRUE(player->until("FreeplayState", 4));
        EXPECT_EQ(Highscore::getScore("one", 1), isSaved ? play->songScore : 0);
        EXPECT_EQ(Highscore::getRating("one", 1), isSaved ? 1 : 0);
        EXPECT_TRUE(FlxG::sound->music->looped);
    }
    const int best = Highscore::getScore("one", 1);
    EXPECT_GT(best, 0);

    std::filesystem::copy("assets/data/one/one.json", "assets/data/one/one-hard.json");
    PlaySession::storyDifficulty = 2;
    const Ref<PlayState> play = open("one");
    // One note is left out on purpose, so this score differs from the best one on the other
    // difficulty, and a mix-up of the two would show.
    player->pressAt(500, "LEFT");
    EXPECT_TRUE(player->until("FreeplayState", 4));
    EXPECT_EQ(Highscore::getScore("one", 2), play->songScore);
    EXPECT_EQ(Highscore::getScore("one", 1), best);
}

TEST_F(SongFlow, AWeekGoesOnByItselfAndIsSaved) {
    // Practice comes first, since a completed week and its score would remain for the second
    // round.
    for (bool isPractice : {true, false}) {
        ClientPrefs::gameplaySettings = {{"practice", isPractice}};
        startWeek();
        playWell();
        // Both notes have been played, so this score is final, and it has to be read before the
        // next song replaces the state.
        int first = PlayState::get_instance()->songScore;
        while (PlaySession::storyPlaylist.length > 1) frame();
        // The playlist gets shorter when the song ends; one frame later the next PlayState must be
        // there, with no fade in between.
        frame();
        Ref<PlayState> second = PlayState::get_instance();
        EXPECT_EQ(FlxG::state, second);
        EXPECT_EQ(PlaySession::SONG["song"], Value("two"));
        EXPECT_FALSE(player->isCurrent("CustomFadeTransition"));
        playWell();
        EXPECT_TRUE(player->until("StoryMenuState", 4));
        // Holds in practice as well: the sum is kept for the session, but isn't saved as the
        // week's score.
        EXPECT_EQ(PlaySession::campaignScore, first + second->songScore);
        EXPECT_EQ(StoryMenuState::weekCompleted["tunes"], !isPractice);
        EXPECT_EQ(Highscore::getWeekScore("tunes", 1), isPractice ? 0 : PlaySession::campaignScore);
        // The sum is static and would otherwise run on into the next round.
        PlaySession::campaignScore = 0;
    }
}

TEST_F(SongFlow, SongsLeaveNothingBehind) {
    // Adds a held note, a note of the opponent and a change of character, so that their objects
    // are among those which must be gone.
    writeSong("one", "[500, 0, 600], [1000, 5, 0]",
              R"("events": [[700, [["Change Character", "dad", "heron"]]]], )");
    auto playOne = [this] {
        open("one");
        playWell();
        EXPECT_TRUE(player->until("FreeplayState", 4));
        // Gives the fade and other things that end with a delay the time to finish.
        player->wait(1);
    };
    EXPECT_EQ(leftoversOf(playOne, 5), Leftovers());
}

TEST_F(SongFlow, ScriptsHoldTheSongUp) {
    // once() stops a hook on its first call and lets it through on the next. The test can thus
    // look at the song while it is held, and then call startCountdown() or endSong() again to go
    // on.
    write("assets/scripts/gate.lua", R"(
        local seen = {}
        local function once(hook)
            if seen[hook] then return Function_Continue end
            seen[hook] = true
            return Function_Stop
        end
        function onStartCountdown()
            local answer = once('start')
            if answer == Function_Stop then openCustomSubstate('intro', true) end
            return answer
        end
        function onEndSong() return once('end') end)");
    // A script can ask for its event to come earlier by the ms it returns.
    write("assets/custom_events/Early.lua",
          "function eventEarlyTrigger(name) if name == 'Early' then return 300 end end");
    // For other names this script returns nothing, and the one below has no such function; neither
    // may shift an event.
    write("assets/custom_events/Soon.hx", "function eventEarlyTrigger(name) if (name == 'Soon') return 100;");
    write("assets/data/one/other.hx", "// has nothing to say about it");
    writeSong("one", "",
              R"("events": [[900, [["Early"]]], [800, [["Kill Henchmen"]]], [700, [["Soon"]]]], )");
    Ref<PlayState> play = open("one");
    // "Early" moves from 900 by 300 and "Soon" from 700 by 100, both to 600. "Kill Henchmen" moves
    // from 800 to 520 without a script. The list is sorted by the new times, not by those in the
    // chart.
    EXPECT_EQ(
        play->eventNotes.map([](const Record& event) { return event["strumTime"].toFloat(); }).join(" "),
        "520 600 600");
    player->wait(1);
    EXPECT_FALSE(play->startedCountdown);
    EXPECT_TRUE(player->isCurrent("CustomSubstate"));
    play->closeSubState();
    play->startCountdown();
    // Countdown and song take about four seconds, so the song is over by now and only the script
    // keeps the state from leaving.
    player->wait(6);
    EXPECT_TRUE(player->isCurrent("PlayState") && play->endingSong);
    play->endSong();
    EXPECT_TRUE(player->until("FreeplayState", 1));
}

TEST_F(SongFlow, AMissingStoryLetsTheSongBeginUnlessTheScriptTellsAnother) {
    write("assets/data/one/talk.json", R"({"dialogue": [{"text": "Hello!"}]})");
    // A dialogue without lines counts as missing, just like one without a file.
    write("assets/data/one/empty.json", R"({"dialogue": []})");
    // The script stops the countdown and does `instead` if its story is missing. The song must
    // then begin by itself, unless `instead` has started something that could still end the wait:
    // a timer, a tween, a substate or another dialogue.
    struct {
        const char* instead;
        bool begins;
    } cases[] = {{"", true},
                 {"startVideo('no other')", true},
                 {"runTimer('intro', 5)", false},
                 {"doTweenAlpha('dark', 'camGame', 0, 5)", false},
                 {"openCustomSubstate('book')", false},
                 {"startDialogue('talk')", false},
                 {"startCountdown()", true}};
    for (const char* missing : {"startVideo('none')", "startDialogue('empty')", "startDialogue('none')"})
        for (auto [instead, begins] : cases) {
            // `told` lets the second call through. Without it the script would also stop the
            // countdown that is started in place of the story.
            write("assets/scripts/story.lua",
                  std::string("local told = false\nfunction onStartCountdown()\n") +
                      "if told then return Function_Continue end\n" + "told = true\nif not " + missing +
                      " then " + instead + " end\nreturn Function_Stop end");
            const Ref<PlayState> play = open("one");
            // Much shorter than the five seconds of the timer and the tween, so these are still
            // running when the result is read.
            player->wait(0.5);
            EXPECT_EQ(play->startedCountdown, begins) << missing << " " << instead;
            EXPECT_EQ(play->luaDebugGroup->length, 0); // players read no reports
        }
}

TEST_F(SongFlow, TheMenuTellsWhatIsMissing) {
    std::filesystem::remove("assets/songs/two/Inst.ogg");
    startWeek();
    // Long enough for the first song; the week then breaks off at the second one, whose music was
    // removed.
    EXPECT_TRUE(player->until("StoryMenuState", 7));
    EXPECT_FALSE(StoryMenuState::weekCompleted["tunes"]);
    EXPECT_EQ(shownNotice(), String("The music of Two is missing"));

    PlaySession::isStoryMode = false;
    // Now the file exists but can't be decoded, which has a message of its own. Outside story mode
    // the way back leads to the other menu.
    write("assets/songs/two/Inst.ogg", "no music");
    open("two");
    EXPECT_TRUE(player->until("FreeplayState", 4));
    EXPECT_EQ(shownNotice(), String("The music of two can't be played"));
}

TEST_F(SongFlow, PlaysWhatCanBePlayed) {
    // Times before the start and after the end, lanes that don't exist, a note without a length,
    // unknown names and an empty event. None of these may keep the song from reaching its end.
    struct {
        const char *what, *notes, *more;
    } charts[] = {
        {"no notes", "", ""},
        {"strange notes", R"([900, 2, 0, "Unknown"], [-400, 1], [300, 77, 9000], [100, -3, 5], [5000, 0, 0])",
         ""},
        {"nobody there", "",
         R"("player1": "nobody", "player2": "../bf", "gfVersion": "", "stage": "nowhere", )"},
        {"strange events", "", R"("events": [[-50, [["Unknown"]]], [9999, [["Hey!", 1, 2]]], [100, []]], )"},
    };
    for (auto [what, notes, more] : charts) {
        SCOPED_TRACE(what);
        writeSong("odd", notes, more);
        // In practice mode missed notes can't end the song early, so the run always tests the way
        // to the menu.
        open("odd")->practiceMode = true;
        EXPECT_TRUE(player->until("FreeplayState", 6));
    }
}

TEST_F(SongFlow, SkippedNotesAreChargedOnce) {
    // Lane 5 is the opponent's, and the note at 1990 is only 10 ms from the end, too late to be
    // charged. That leaves those at 500 and 1000, so health falls from 1 to 1 - 2 * 0.05 = 0.9.
    writeSong("one", "[500, 0, 0], [1000, 1, 0], [1000, 5, 0], [1990, 1, 0]");
    Ref<PlayState> play = open("one");
    while (play->startingSong) frame();
    play->transitioning = true; // as if it were over
    play->finishSong(true);
    // Runs the end a second time; if the notes were charged again, health would be lower still.
    play->endSong();
    EXPECT_DOUBLE_EQ(play->health, 1 - 2 * 0.05);

    play = open("one");
    while (play->startingSong) frame();
    play->transitioning = play->inCutscene = true; // who watches a scene can't play
    play->finishSong(true);
    EXPECT_EQ(play->health, 1);
}

TEST_F(SongFlow, AwardsComeOneByOneBeforeTheMenu) {
    Achievements::achievementsMap.clear();
    writeSong("one", "");
    open("one");
    // Two seconds of countdown and two of the song are over, so it is the awards that hold the
    // state here.
    player->wait(5);
    EXPECT_TRUE(player->isCurrent("PlayState"));
    EXPECT_TRUE(player->until("FreeplayState", 12));
    std::string given;
    for (const String& tag : Achievements::achievementsMap.keys()) given += tag.std() + " ";
    // Not in alphabetical order: the tags stand in the order in which the awards were given.
    EXPECT_EQ(given, "ur_bad hype two_keys ");
}

TEST_F(SongFlow, AwardsHaveTheirConditions) {
    WeekData::reloadWeekFiles(true);
    Ref<PlayState> play = open("one");
    // Sets the scene for the awards below: the last song of a week, on hard, with a perfect
    // rating.
    PlaySession::isStoryMode = true;
    PlaySession::storyPlaylist = {"One"};
    PlaySession::storyDifficulty = 2;
    play->ratingPercent = 1;
    play->boyfriendIdled = true;
    // The changes add up from row to row, so the order matters: "ur_bad" starts from the 0.99 of
    // the row before it, and the second "hype" needs the first to have cleared boyfriendIdled.
    struct {
        const char* tag;
        std::function<void()> change;
        bool before, after;
    } awards[] = {
        {"tunes_nomiss", [] { PlaySession::campaignMisses = 1; }, true, false},
        {"ur_good", [&] { play->ratingPercent = 0.99; }, true, false},
        {"ur_bad", [&] { play->ratingPercent = 0.1; }, false, true},
        {"hype", [&] { play->boyfriendIdled = false; }, false, true},
        {"two_keys",
         [&] {
             // Three of the four lanes, one too many for this award.
             play->keysPressed = {true, true, false, true};
         },
         true, false},
        {"oversinging", [&] { play->boyfriend->holdTimer = 10; }, false, true},
        {"hype", [] { ClientPrefs::gameplaySettings.set("practice", true); }, true, false},
        {"toastie",
         [] { ClientPrefs::shaders = ClientPrefs::globalAntialiasing = !(ClientPrefs::lowQuality = true); },
         false, true},
        {"toastie", [&] { play->cpuControlled = true; }, true, false},
    };
    for (auto& [tag, change, before, after] : awards) {
        auto isGiven = [&, tag = tag] {
            // An award that has been won isn't given twice, so the first check would otherwise
            // decide the second.
            Achievements::achievementsMap.clear();
            return play->checkForAchievement({tag}) == tag;
        };
        EXPECT_EQ(isGiven(), before) << tag;
        change();
        EXPECT_EQ(isGiven(), after) << tag;
    }
}

// ---- events ----

TEST_F(SongFlow, EventsComeInTheirOrderAndOnce) {
    // The times are out of order on purpose, and two events share the moment at 400.
    writeSong("one", "", R"("events": [
        [900, [["Set Property", "debugNum", "3"]]],
        [400, [["Set Property", "debugNum", "1"], ["Set GF Speed", "5"]]],
        [1600, [["Set Property", "debugNum", "4"]]]], )");
    Ref<PlayState> play = open("one");
    // Goes on frame by frame, so the times passed to it have to rise; a time already reached
    // returns at once.
    auto at = [&](double time) {
        while (Conductor::songPosition < time) frame();
        return play->debugNum;
    };
    EXPECT_EQ(at(300), 0);
    EXPECT_EQ(at(450), 1);
    // Takes back what the event at 400 did. If it came a second time, the value would be 1 again
    // at 800.
    play->debugNum = 0;
    EXPECT_EQ(at(800), 0);
    EXPECT_EQ(at(950), 3);
    EXPECT_EQ(play->gfSpeed, 5);
    // Jumps over the event at 1600, as a long frame would; a single check must still catch up with
    // it.
    Conductor::songPosition = 1700; // nothing is left out
    play->checkEventNote();
    EXPECT_EQ(play->debugNum, 4);
    EXPECT_EQ(play->eventNotes.length, 0);
}

TEST_F(SongFlow, EventsDoWhatTheySay) {
    write("assets/characters/heron.json", R"({"animations": [], "image": "heron", "healthicon": "heron"})");
    Ref<PlayState> play = open("one");
    // Both zooms start at 0.9, the base of the sums below. An empty value adds 0.015 * 0.9 =
    // 0.0135 and "0.5" adds 0.5 * 0.9 = 0.45. A repeat then adds nothing, because the camera is
    // near enough by then.
    play->defaultCamZoom = play->camGame->zoom = 0.9;
    // The chart has no such event, so what the spotlight needs has to be prepared by hand, as
    // loading would do.
    play->eventPushed({{"event", "Dadbattle Spotlight"}});
    // The rows run in one song and build on each other. Where nothing should happen, the path is
    // gfSpeed, still 1 from the first row: it only shows that the event was survived. "boyfriend"
    // set to a text must leave the character in place.
    struct {
        const char *event, *value1, *value2, *path;
        Value result;
    } events[] = {
        {"Set GF Speed", "0", "", "gfSpeed", 1},
        {"Add Camera Zoom", "", "", "camGame.zoom", 0.9 + 0.0135},
        {"Add Camera Zoom", "0.5", "", "camGame.zoom", 0.9135 + 0.45},
        {"Add Camera Zoom", "0.5", "", "camGame.zoom", 0.9135 + 0.45}, // close enough
        {"Camera Follow Pos", "100", "", "camFollow.x", 100.0},
        {"Camera Follow Pos", "100", "", "isCameraOnForcedPos", true},
        {"Camera Follow Pos", "", "", "isCameraOnForcedPos", false},
        {"Hey!", "GF ", "", "gf.heyTimer", 0.6},
        {"Hey!", "GF ", "", "boyfriend.heyTimer", 0.0},
        {"Hey!", "", "2", "boyfriend.heyTimer", 2.0},
        {"Alt Idle Animation", "1", "-alt", "boyfriend.idleSuffix", "-alt"},
        {"Play Animation", "spin", "", "dad.specialAnim", true},
        {"Dadbattle Spotlight", "1", "", "defaultCamZoom", 0.9 + 0.12},
        {"Dadbattle Spotlight", "1", "", "defaultCamZoom", 0.9 + 0.12},
        {"Dadbattle Spotlight", "0", "", "dadbattleLight.visible", false},
        {"Dadbattle Spotlight", "0", "", "defaultCamZoom", 0.9},
        {"Change Character", "dad", "heron", "dad.curCharacter", "heron"},
        {"Change Character", "dad", "heron", "iconP2.char", "heron"},
        {"Change Character", "dad", "heron", "dad.alpha", 1.0},
        {"Change Character", "bf", "heron", "boyfriend.curCharacter", "heron"},
        {"Change Character", "gf", "../../gf", "gf.alpha", 1.0},
        {"Set Property", "boyfriend.alpha", "0.25", "boyfriend.alpha", 0.25},
        {"Set Property", "camZooming", "false", "camZooming", false},
        {"Set Property", "boyfriend.color", "0xFF00FF00", "boyfriend.color", int(0xFF00FF00)},
        {"Set Property", "boyfriend", "nobody", "boyfriend.curCharacter", "heron"},
        {"Set Property", "nothing[3].x", "1", "gfSpeed", 1},
        {"Change Scroll Speed", "3", "", "songSpeed", 3.0},
        {"Philly Glow", "1", "", "gfSpeed", 1},
        {"BG Freaks Expression", "", "", "gfSpeed", 1},
        {"of a script", "", "", "gfSpeed", 1},
    };
    for (auto& [event, value1, value2, path, result] : events) {
        play->triggerEventNote(event, value1, value2);
        Value found = readPath("PlayState.instance."_s + path);
        // Sums like 0.9 + 0.0135 aren't exact in binary, so floats are compared with a small
        // tolerance.
        if (result.kind() == Value::Kind::Float)
            EXPECT_NEAR(found.toFloat(), result.toFloat(), 1e-9) << event << " " << path;
        else EXPECT_EQ(found, result) << event << " " << path;
    }
}

TEST_F(SongFlow, ACostumeBringsItsDefeatWhileItIsWorn) {
    // Both costumes change the defeat's character, but each only one of the two sounds. The other
    // sound shows whether the previous costume's value has been taken back.
    auto writeCostume = [](const std::string& name, const std::string& sound) {
        write("assets/characters/" + name + ".json", R"({"image": "coat"})");
        write("assets/characters/" + name + ".lua",
              "function onCreate() setPropertyFromClass('GameOverSubstate', 'characterName', 'torn') "
              "setPropertyFromClass('GameOverSubstate', '" +
                  sound + "', 'rip') end");
    };
    writeCostume("coat", "deathSoundName");
    writeCostume("cape", "endSoundName");
    const Ref<PlayState> play = open("one");
    // Has to be set before a costume is worn, since this is the value to return to when it is
    // taken off.
    GameOverSubstate::characterName = "sunk"; // as the song's own script may want it
    // "coat" is loaded ahead and "cape" only when it is put on. Loading alone must not change the
    // defeat, as the first row with "bf" shows.
    play->addCharacterToList("coat", 0);
    const std::pair<const char*, const char*> changes[] = {
        {"bf", "sunk mtt_loss_sfx gameOverEnd"}, {"coat", "torn rip gameOverEnd"},
        {"cape", "torn mtt_loss_sfx rip"},       {"coat", "torn rip gameOverEnd"},
        {"bf", "sunk mtt_loss_sfx gameOverEnd"}, {"cape", "torn mtt_loss_sfx rip"},
    };
    for (const auto& [costume, defeat] : changes) {
        play->triggerEventNote("Change Character", "bf", costume);
        EXPECT_EQ(GameOverSubstate::characterName + " " + GameOverSubstate::deathSoundName + " " +
                      GameOverSubstate::endSoundName,
                  defeat);
    }
}

TEST_F(SongFlow, ANewScrollSpeedEndsTheRunningChange) {
    Ref<PlayState> play = open("one");
    // From 1 to 3 in two seconds: after one second the speed is 2, and a second spent in the pause
    // must not move it.
    play->triggerEventNote("Change Scroll Speed", "3", "2");
    player->wait(1);
    player->press("ENTER"); // in a pause it rests
    player->wait(1);
    EXPECT_NEAR(play->songSpeed, 2, 0.05);
    player->press("ENTER");
    play->triggerEventNote("Change Scroll Speed", "1", "0");
    // Time in which the old change, had it gone on, would have pulled the speed away from 1 again.
    player->wait(0.2);
    EXPECT_EQ(play->songSpeed, 1);
    play->songSpeedType = "constant";
    play->triggerEventNote("Change Scroll Speed", "2", "0");
    EXPECT_EQ(play->songSpeed, 1);
}

TEST_F(SongFlow, ClosingTheWindowDuringAnAwardSavesTheScore) {
    // Makes this award the only one that can still be won; playWell() uses just two keys and so
    // earns it.
    Achievements::achievementsMap.set("two_keys", false);
    Ref<PlayState> play = open("one");
    playWell();
    ClientPrefs::middleScroll = true; // for this song
    // At most 200 frames, about 6.7 seconds, so that a missing award fails the test instead of
    // hanging it.
    for (int i = 0; i < 200 && !play->achievementObj; ++i) frame();
    ASSERT_TRUE(play->achievementObj);
    const Record saved = savedWhenClosed();
    EXPECT_GT(scoreIn(saved), 0);
    EXPECT_TRUE((saved["achievementsMap"].to<Map<String, bool>>()["two_keys"]));
    // A setting changed for the song must not slip into the save along with the score.
    EXPECT_FALSE(saved["middleScroll"].toBool());
}

TEST_F(SongFlow, ClosingTheWindowWhileAScriptHoldsTheEndUpSavesTheScore) {
    write("assets/data/one/results.lua", "function onEndSong() return Function_Stop end");
    open("one");
    playWell();
    // The last key is pressed at 1000 ms, so the song of two seconds is over by now and waits for
    // the script.
    player->wait(2);
    ASSERT_TRUE(player->isCurrent("PlayState"));
    EXPECT_GT(scoreIn(savedWhenClosed()), 0);
}

TEST_F(SongFlow, IsSilentAsSoonAsAScriptLeavesIt) {
    write("assets/songs/one/Voices.ogg", silentMusic(2));
    for (const char* leave : {"exitSong()", "endSong()"}) {
        SCOPED_TRACE(leave);
        write("assets/scripts/leave.lua",
              "function onBeatHit() if curBeat == 2 then "_s.std() + leave + " end end");
        const Ref<PlayState> play = open("one");
        // The chart says that it needs no voices, so they are loaded by hand for there to be
        // something to silence.
        play->vocals->loadEmbedded(Paths::voices("one"));
        player->until("CustomFadeTransition", 5);
        // Still within the fade: the voices must be silent by now, not only when the menu appears.
        player->wait(0.3);
        EXPECT_FALSE(play->vocals->playing);
        // Beat 2 is step 8, so this shows that the song got as far as the script's call.
        EXPECT_GE(play->curStep, 8);
        EXPECT_TRUE(player->until("FreeplayState", 1));
    }
}

} // namespace
