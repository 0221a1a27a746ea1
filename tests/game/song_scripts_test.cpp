/*
 * Plays short songs with Haxe and Lua scripts and checks which hooks they hear, what they can
 * decide and how their errors show. The fixture writes a chart and a silent instrumental; open()
 * then stores the script, loads the chart and shows the play state, so files that a test wants to
 * change must be written before it. The simulated player presses keys at song times in
 * milliseconds, and results are read from the play state or from variables inside the scripts.
 */
#include "game/game_test.h"
#include "play/PlayState.h"
#include "settings/Paths.h"
#include "settings/PlayerSettings.h"
#include "song/Song.h"
#include "support/silent_music.h"

namespace {

// A song of two seconds and 120 beats a minute with Haxe-syntax scripts.
struct SongScripts : GameTest {
    SongScripts() {
        PlayerSettings::init();
        player->fps(30);
        host().messages.clear();
        // A beat lasts 500 ms here, so the notes at 500 and 1000 stand on beats 1 and 2. With
        // mustHitSection set, lanes 0 to 3 are the player's and lane 4 is the opponent's first.
        write("assets/data/tune/tune.json",
              R"({"song": {"song": "tune", "bpm": 120, "speed": 1, "needsVoices": false,
                  "events": [[700, [["Hey!", "bf", "1"]]]],
                  "notes": [{"mustHitSection": true, "sectionNotes": [[500, 0, 0], [600, 4, 0], [1000, 1, 0]]}]}})");
        write("assets/songs/tune/Inst.ogg", silentMusic(2));
    }
    ~SongScripts() override { PlayerSettings::reset(); }

    // The script must be on disk before the state is made. It goes into tune's folder whichever
    // song is named.
    Ref<PlayState> open(const std::string& code, const char* song = "tune") {
        write("mods/data/tune/script.hx", code);
        PlaySession::SONG = Song::loadToPlay(song, 1);
        show(make<PlayState>());
        return PlayState::get_instance();
    }
};

TEST_F(SongScripts, HearEveryHook) {
    // A hook adds its name when it is first called, so the list shows the order of first calls.
    // The optional parameter lets one function serve hooks with and without arguments.
    Ref<PlayState> play = open(R"(
        var heard = [];
        for (hook in ['createPost', 'startCountdown', 'onCountdownStarted', 'onCountdownTick', 'onSongStart', 'update',
                      'updatePost', 'stepHit', 'beatHit', 'onSpawnNote', 'onKeyPress', 'onKeyRelease', 'onGhostTap',
                      'goodNoteHit', 'opponentNoteHit', 'noteMiss', 'onEvent', 'onMoveCamera', 'onUpdateScore',
                      'onRecalculateRating', 'onOpenPauseMenu', 'onPause', 'onResume', 'onEndSong'])
            script.set(hook, function(?first) if (!heard.contains(hook)) heard.push(hook));)");
    // No note is near 100 ms, which makes this a ghost tap. The next press hits the note at 500,
    // the two ENTERs pause and resume, and the note at 1000 is left to be missed.
    player->pressAt(100, "LEFT");
    player->pressAt(500, "LEFT");
    player->wait(0.3);
    player->press("ENTER");
    player->wait(0.2);
    player->press("ENTER");
    // The end of the song empties haxeArray, so the script is held here and its list is copied
    // before each frame. The last copy remains when the loop ends.
    Ref<kavo::TembraHX> script = play->haxeArray[0];
    String heard;
    while (play->haxeArray.length) heard = script->get("heard").text(), frame();
    EXPECT_EQ(
        heard.std(),
        "[startCountdown,onCountdownStarted,onRecalculateRating,onUpdateScore,createPost,update,updatePost,"
        "onCountdownTick,onSpawnNote,onSongStart,onGhostTap,onKeyPress,onKeyRelease,stepHit,goodNoteHit,"
        "onMoveCamera,beatHit,opponentNoteHit,onEvent,onPause,onOpenPauseMenu,onResume,noteMiss,onEndSong]");
}

TEST_F(SongScripts, LuaHearsWhoSingsAndWhatIsHeld) {
    // At 500 ms a beat the sections start at 0, 500 and 1500, so the note at 700 is the player's
    // and the one at 1600 the opponent's. The sustain of 130 ms is just longer than a step of 125
    // ms and comes as two held pieces.
    write("assets/data/tune/tune.json",
          R"({"song": {"song": "tune", "bpm": 120, "speed": 1, "needsVoices": false, "notes": [
              {"mustHitSection": false, "sectionBeats": 1, "sectionNotes": []},
              {"mustHitSection": true, "sectionBeats": 2, "sectionNotes": [[700, 0, 130]]},
              {"mustHitSection": false, "sectionBeats": 2, "sectionNotes": [[1600, 1, 0, "Hey!"]]}]}})");
    write("mods/data/tune/script.lua", R"(
        heard = ''
        local function note(whose, lane, kind, isHeld)
            heard = heard .. whose .. ' ' .. lane .. kind .. (isHeld and ' held' or '') .. ', '
        end
        function goodNoteHit(id, ...) note('mine', ...) end
        function opponentNoteHit(id, ...) note('theirs', ...) end
        function onSectionHit() heard = heard .. (mustHitSection and 'I sing, ' or 'they sing, ') end)");
    Ref<PlayState> play = open("");
    const Ref<TembraLua> script = play->luaArray[0];
    // Held until 1000, past the end of the sustain at 830.
    player->pressAt(700, "LEFT", 300);
    player->waitForSong(1800);
    // A script added in mid-song must find the song's values in place as early as its onCreate.
    write("mods/late.lua", "function onCreate() knows = startedCountdown and defaultPlayerStrumX0 > 0 end");
    EXPECT_EQ(make<TembraLua>("mods/late.lua")->lua->get("knows"), Value(true));
    write("mods/late.hx", "var name = boyfriend.curCharacter;");
    EXPECT_EQ(make<kavo::TembraHX>("mods/late.hx")->get("name"), "bf");
    // The first section brings no onSectionHit, so the text begins with the second.
    EXPECT_EQ(script->lua->get("heard").text().std(),
              "I sing, mine 0, mine 0 held, mine 0 held, they sing, theirs 1Hey!, ");
}

TEST_F(SongScripts, DecideWhatHappens) {
    // go() clears the flag before it starts the countdown, because that call asks this script
    // again and would be stopped once more.
    Ref<PlayState> play = open(R"(
        var waits = true;
        function startCountdown() return waits ? Function_Stop : null;
        function go() { waits = false; game.startCountdown(); }
        function goodNoteHit(note) { game.songScore = 1000000; game.health = 2; }
        function onEndSong() { return Function_Stop; }
        function update(elapsed) playerStrums.members[0].x = 10 * curBeat;)");
    player->wait(1);
    EXPECT_FALSE(play->startedCountdown);
    play->haxeArray[0]->runFunc("go");
    player->pressAt(500, "LEFT");
    EXPECT_GE(play->songScore, 1000000);
    player->pressAt(1010, "DOWN");
    player->wait(0.1); // scripts hear of a beat in the frame after it
    // Beat 2 began at 1000 ms, so 10 * 2 puts the strum at 20.
    EXPECT_EQ(play->playerStrums->at(0)->x, 20);
    // Longer than the rest of the song, which stays open because onEndSong returns Function_Stop.
    player->wait(3);
    EXPECT_TRUE(player->isCurrent("PlayState"));
}

TEST_F(SongScripts, ErrorsStandInTheSongWhenItFillsTheScreen) {
    FlxG::set_fullscreen(true);
    Ref<PlayState> play = open("\nfunction update( {}");
    FlxG::set_fullscreen(false);
    EXPECT_TRUE(host().messages.empty());
    EXPECT_TRUE(play->luaDebugGroup->at(0)->text.contains("mods/data/tune/script.hx:2: "));
}

TEST_F(SongScripts, BrokenOnesDontStopTheSong) {
    // Leaves holes in the lists of notes, events and scripts and destroys objects that are still
    // in use. Both hits must count although their hook throws.
    Ref<PlayState> play = open(R"(
        function createPost() {
            game.unspawnNotes[1] = game.eventNotes[0] = game.luaArray[0] = null;
            game.songSpeed = 2;
        }
        function update(elapsed) nothing.x = 1;
        function goodNoteHit(note) { note.destroy(); throw 'no'; }
        function beatHit() boyfriend.destroy();)");
    player->pressAt(500, "LEFT");
    EXPECT_EQ(play->songHits, 1);
    player->pressAt(1000, "DOWN");
    EXPECT_EQ(play->songHits, 2);
    EXPECT_TRUE(player->until("FreeplayState", 20)); // awards are shown meanwhile
    // update fails in frame after frame and goodNoteHit at both hits, yet there are just two
    // messages: a repeated error isn't shown again.
    EXPECT_EQ(host().messages.size(), 2u);
}

TEST_F(SongScripts, OfTheExampleModMoveTheirSong) {
    namespace fs = std::filesystem;
    useAssets();
    fs::create_directory("mods");
    fs::copy(startFolder / "examples/crab-shanty", "mods/crab-shanty", fs::copy_options::recursive);
    // Chosen before the song loads, so that its chart and scripts are found in the mod.
    Paths::currentModDirectory = "crab-shanty";
    Ref<PlayState> play = open("", "sidestep");
    ASSERT_EQ(play->luaArray.length + play->haxeArray.length, 7);
    double home = play->dad->x;
    int members = play->members.length;
    player->pressAt(4500, "LEFT");
    EXPECT_TRUE(host().messages.empty());
    EXPECT_GT(play->members.length, members); // bubbles
    EXPECT_NE(play->dad->x, home);
    EXPECT_NE(play->playerStrums->at(0)->y, play->playerStrums->at(1)->y);
}

} // namespace
