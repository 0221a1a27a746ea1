/*
 * Plays a chart from the middle on and checks what is counted, how key times are judged and what
 * stays behind. tryOut fills the static song data first, then switches to EditorPlayState and runs
 * a frame; only then does test() reach the new state through its static instance. Simulated keys
 * and frames move the song on while the tests read the counters.
 */
#include "editors/EditorPlayState.h"
#include "flixel/text/FlxText.h"
#include "game/play_loop_test.h"
#include "platform/keys.h"

namespace {

using editors::EditorPlayState;

// The chart that is edited, tried out from the middle of a section on.
struct ChartTestPlay : PlayLoop {
    void tryOut(const std::vector<PlannedNote>& notes, double from) {
        PlaySession::SONG = Record{
            {"song", "silence"}, {"bpm", 120}, {"speed", 2}, {"notes", Array<>{section(notes, 100, true)}}};
        PlaySession::songSpeed = 1; // of another song
        Conductor::changeBPM(120);
        FlxG::switchState(make<EditorPlayState>(from));
        frame();
    }
    static EditorPlayState& test() { return *EditorPlayState::instance; }
};

TEST_F(ChartTestPlay, CountsHitsAndMissesFromItsStartOn) {
    tryOut({{1999, 0, 600}, // all of this hold lies before
            {1999.9999, 2}, // but files round times: this note begins the section
            {2100, 0},
            {2600, 1},
            {2605, 1}, // a slip of the chart maker: one miss with the other
            {3000, 2, 0, "Hurt Note"},
            {3500, 3},
            {4000, 4}},
           2000);
    // Eight notes go in and seven are left: the one at 1999 is dropped with its hold, while
    // 1999.9999 is kept.
    EXPECT_EQ(test().unspawnNotes.length + test().notes->length, 7);
    // At 120 beats a minute a beat lasts 500 ms, so the clock starts at 2000 - 500 = 1500.
    EXPECT_NEAR(Conductor::songPosition, 1500, 20); // a beat of lead-in
    player->pressAt(2000, "UP");
    player->pressAt(2100, "LEFT");
    EXPECT_EQ(test().combo, 2);
    playUntil(2800);
    EXPECT_EQ(test().songMisses, 1); // at this speed a note is soon gone
    player->pressAt(3000, "UP");
    EXPECT_EQ(test().combo, 0);
    player->pressAt(3500, "RIGHT");
    playUntil(4500);
    // These are the notes at 2000, 2100 and 3500. Neither the pressed hurt note nor the unpressed
    // note in lane 4 changes a count.
    EXPECT_EQ(test().songHits, 3);
    EXPECT_EQ(test().songMisses, 1);
    EXPECT_EQ(test().notes->length, 0);
    EXPECT_EQ(test().scoreTxt->text, "Hits: 3 | Misses: 1");
}

TEST_F(ChartTestPlay, JudgesPressesInTheLeadInByTheSongClock) {
    tryOut({{2000, 0}}, 2000);
    while (Conductor::songPosition < 1990) frame();
    press("LEFT");
    frame();
    EXPECT_EQ(test().songHits, 1);
}

TEST_F(ChartTestPlay, JudgesAKeyByItsOwnTime) {
    tryOut({{3000, 0}}, 2000);
    playUntil(3100);
    // In microseconds: with the music at 3100 the event is dated 100,000 back, to the moment of
    // the note. Judged by the frame that handles it, the key would be some 100 ms late.
    const int64_t late = int64_t((FlxG::sound->music->time - 3000) * 1000);
    host().inject(0, {.kind = platform::EventKind::keyDown,
                      .time = host().now() - late,
                      .code = platform::keyCode("LEFT")});
    frame();
    const Ref<flixel::text::FlxText> error = cast<flixel::text::FlxText>(test().noteDiffGroup->members[0]);
    EXPECT_LT(std::atof(error->text.c_str()), 1) << error->text.std();
}

TEST_F(ChartTestPlay, TheVoicesFollowTheMusicAfterALossOfFocus) {
    write("assets/songs/silence/Voices.ogg", silentMusic(20));
    tryOut({}, 0);
    // tryOut replaces SONG, so the flag has to be set after it, and a second state made that finds
    // it.
    PlaySession::SONG.set("needsVoices", true);
    FlxG::switchState(make<EditorPlayState>(0));
    playUntil(1000);
    host().inject(0, {.kind = platform::EventKind::focusLost});
    player->wait(1);
    host().inject(0, {.kind = platform::EventKind::focusGained});
    player->wait(0.5);
    EXPECT_TRUE(test().vocals->playing);
    EXPECT_NEAR(test().vocals->time, FlxG::sound->music->time, 1);
}

TEST_F(ChartTestPlay, LeavesNothingBehind) {
    const auto tryOnce = [this] {
        tryOut({{100, 0}, {9000, 1, 600}, {10000, 2}}, 0);
        FlxG::switchState(make<FlxState>());
        frame(), frame();
    };
    EXPECT_EQ(leftoversOf(tryOnce), Leftovers());
}

} // namespace
