/*
 * Plays short silent songs frame by frame, moves keys at exact moments and compares the counters,
 * ratings and receptors of the running PlayState with values worked out by hand. A test opens its
 * notes with the PlayLoop fixture, advances with playUntil or pressAt, and reads the result
 * through play(). The settings are static and are read by a PlayState that open makes anew, so
 * what shapes a song is set before open, while frame rate and scroll speed can change afterwards.
 * The groups go from judging single presses to late key events, holds, tempo and jumps, and
 * interruptions such as pause and defeat.
 */
#include "game/play_loop_test.h"

#include "flixel/text/FlxText.h"
#include "platform/keys.h"
#include "play/GameOverSubstate.h"
#include "play/PauseSubState.h"
#include "screens/song_step.h"

namespace {

struct Press {
    double time; // of the song
    const char* key;
};

// ---- a song that can be checked by hand ----

struct Pace {
    // The rate goes into the "songspeed" setting before the song opens, the speed into songSpeed
    // afterwards. They vary apart from each other, because neither may change how a press is
    // judged.
    double framesPerSecond, rate, speed;
};
class PlayLoopAtEveryPace : public PlayLoop, public testing::WithParamInterface<Pace> {
  protected:
    static double shownError() { // milliseconds
        // atof reads the leading number and stops at the first character that is not part of one,
        // so a unit after the number does no harm.
        return std::atof(cast<text::FlxText>(play()->noteDiffGroup->members[0])->text.c_str());
    }
};

TEST_P(PlayLoopAtEveryPace, CountsTenNotesTheSame) {
    double rate = GetParam().rate;
    ClientPrefs::gameplaySettings.set("songspeed", rate);
    open({{1000, 0},
          {1500, 1},
          {2000, 2},
          {2500, 3},
          {3000, 0},
          {3500, 1},
          {4000, 2},
          {4500, 3},
          {5000, 0},
          {6000, 1}});
    // Comes after open, which builds a song of speed 1 and a new PlayState with it.
    play()->songSpeed = GetParam().speed;
    player->fps(GetParam().framesPerSecond);
    // Lateness is meant in real milliseconds, but pressAt wants song time. At rate 2 a press 12.4
    // ms late is made at 1524.8 for the note at 1500, and at rate 0.5 at 1506.2. So the bounds
    // between the judgements stay the same for the player's hands at any rate.
    auto press = [&](double time, double late, const char* key) { player->pressAt(time + late * rate, key); };
    press(1000, 0, "LEFT");    // marv
    press(1500, 12.4, "DOWN"); // marv
    press(2000, -14, "UP");    // marv
    press(2500, 16, "RIGHT");  // sick
    EXPECT_NEAR(shownError(), 16, 0.02);
    press(3000, -44, "LEFT");  // sick
    press(3500, 60, "DOWN");   // good
    press(4000, -134, "UP");   // bad
    press(4500, 160, "RIGHT"); // shit
    // This miss sets the combo back to 0, and the hit at 6000 makes it 1, which is why nine hits
    // end in a combo of 1.
    press(5000, 170, "LEFT");  // too late: a miss
    press(6000, 0, "DOWN");    // marv
    playUntil(6500);

    EXPECT_EQ(play()->marvs, 4);
    EXPECT_EQ(play()->sicks, 2);
    EXPECT_EQ(play()->goods, 1);
    EXPECT_EQ(play()->bads, 1);
    EXPECT_EQ(play()->shits, 1);
    EXPECT_EQ(play()->songHits, 9);
    EXPECT_EQ(play()->songMisses, 1);
    EXPECT_EQ(play()->combo, 1);
    // 1600 + 700 + 200 + 100 + 50 - 10 gives the 2640 that the score line shows below.
    EXPECT_EQ(play()->songScore, 4 * 400 + 2 * 350 + 200 + 100 + 50 - 10);
    EXPECT_NEAR(play()->ratingPercent, 0.71, 1e-9);
    // Health starts at 1. Hits of whatever judgement add 0.023 and the miss takes 0.0475: 1 +
    // 0.207 - 0.0475 = 1.1595.
    EXPECT_NEAR(play()->health, 1 + 9 * 0.023 - 0.0475, 1e-9);
    EXPECT_EQ(play()->scoreTxt->text.std(), "Score: 2640 \\ Combo Breaks: 1 \\ Accuracy: 71% [C | SDCB]");
}

// A frame at 30 a second lasts 33 ms, far longer than the 3.6 ms between the marv at 12.4 and the
// sick at 16. The counts can agree at all these paces only if a press is judged by its own moment
// and not by the frame that handles it.
INSTANTIATE_TEST_SUITE_P(, PlayLoopAtEveryPace,
                         testing::Values(Pace{30, 1, 1}, Pace{60, 1, 3}, Pace{240, 1, 1}, Pace{60, 0.5, 1},
                                         Pace{30, 2, 2}));

// With 10000 notes played, the hits read as hundredths of a percent: 4599 is 45.99% and still the
// lowest grade, 4600 is 46% and the next one. The pairs on either side of a bound show that the
// bound itself belongs to the better grade.
TEST_F(PlayLoop, GradesBeginAtTheirBounds) {
    open({});
    struct {
        double hits;
        const char* grade;
    } cases[] = {{0, "You Suck!"}, {4599, "You Suck!"}, {4600, "F"},   {9250, "A"},
                 {9899, "S+"},     {9900, "S++"},       {9999, "S++"}, {10000, "Perfect"}};
    play()->totalPlayed = 10000;
    for (const auto& test : cases) {
        play()->totalNotesHit = test.hits;
        play()->RecalculateRating();
        EXPECT_EQ(play()->ratingName.std(), test.grade) << test.hits;
    }
}

// ---- which note a press takes ----

TEST_F(PlayLoop, PressesTakeTheRightNotes) {
    // LEFT and A both play lane 0. In the first case the press at 1080 takes the note at 1000, 80
    // ms late, and leaves the one at 1100 for a perfect A, hence one marv. Notes half a
    // millisecond apart go with one press, but at a whole millisecond the second stays behind, is
    // missed and sets the combo back to 0. A press that finds nothing costs nothing here, so the
    // miss in the case of another lane comes from the note that passes.
    struct {
        const char* what;
        std::vector<PlannedNote> notes;
        std::vector<Press> presses;
        int combo, marvs, misses;
    } cases[] = {
        {"the first of the lane, even if the next is nearer",
         {{1000, 0}, {1100, 0}},
         {{1080, "LEFT"}, {1100, "A"}},
         2,
         1,
         0},
        {"both of a stack, once", {{1000, 0}, {1000.5, 0}}, {{1000, "LEFT"}, {1010, "A"}}, 2, 2, 0},
        {"one of two that are a millisecond apart", {{1000, 0}, {1001, 0}}, {{1000, "LEFT"}}, 0, 1, 1},
        {"none of another lane", {{1000, 0}}, {{1000, "RIGHT"}}, 0, 0, 1},
        {"none of the opponent's", {{1000, 4}}, {{1000, "LEFT"}}, 0, 0, 0},
        {"a good one before one that hurts",
         {{1000, 0, 0, "Hurt Note"}, {1060, 0}},
         {{1050, "LEFT"}},
         1,
         1,
         0},
        {"one that hurts, if there is no other", {{1000, 0, 0, "Hurt Note"}}, {{1000, "LEFT"}}, 0, 0, 1},
    };
    for (const auto& test : cases) {
        SCOPED_TRACE(test.what);
        open(test.notes);
        for (const Press& press : test.presses) player->pressAt(press.time, press.key);
        // The last note of the cases is at 1100, so by 1600 those not taken have gone by and been
        // counted.
        playUntil(1600);
        EXPECT_EQ(play()->combo, test.combo);
        EXPECT_EQ(play()->marvs, test.marvs);
        EXPECT_EQ(play()->songMisses, test.misses);
    }
}

TEST_F(PlayLoop, ANoteThatHurtsTakesNoneOfTheOpponents) {
    // Lane 4 is the opponent's counterpart of lane 0. The press comes 50 ms early, while the
    // opponent has yet to sing, so the one note left afterwards must be the opponent's.
    open({{1000, 0, 0, "Hurt Note"}, {1000, 4}});
    player->pressAt(950, "LEFT");
    EXPECT_EQ(play()->songMisses, 1);
    EXPECT_EQ(play()->notes->length, 1);
}

TEST_F(PlayLoop, AHeldKeyIsOnePress) {
    open({{1000, 0}, {1100, 0}});
    playUntil(990);
    press("LEFT");
    // Seven repeats follow at 20 ms steps, in microseconds, from about 1010 to 1130. They pass
    // over the note at 1100, which would be hit if a repeat counted as a press.
    for (int i = 1; i < 8; ++i) {
        host().inject(
            host().now() + i * 20'000,
            {.kind = platform::EventKind::keyDown, .code = platform::keyCode("LEFT"), .repeat = true});
    }
    playUntil(1600);
    EXPECT_EQ(play()->songHits, 1);
    EXPECT_EQ(play()->songMisses, 1);
}

// ---- when keys move ----

// What a picture that takes long holds up: a key moves now, and the game hears of it later.
struct LateKeys : PlayLoop, testing::WithParamInterface<bool> {
    // The gamepad is announced and a frame run first, so that the game knows the pad before its
    // buttons move.
    LateKeys() {
        ClientPrefs::controllerMode = GetParam();
        host().inject(0, {.kind = platform::EventKind::gamepadAdded, .pad = 0});
        frame();
    }
    // Song time is in milliseconds, late in microseconds. The event carries the moment at which
    // the key moved, while inject is given the moment at which the game gets it, so the two can
    // differ. The sum takes a song at normal rate, where a millisecond of music is a millisecond
    // of the clock.
    static void move(double songTime, bool isDown, int64_t late) {
        using platform::EventKind;
        const int64_t moment = host().now() + int64_t((songTime - FlxG::sound->music->time) * 1000);
        platform::Event event{.kind = isDown ? EventKind::keyDown : EventKind::keyUp, .time = moment};
        event.code = platform::keyCode("DOWN");
        if (GetParam()) {
            event.kind = isDown ? EventKind::gamepadDown : EventKind::gamepadUp;
            event.code = platform::gamepadCode("DPAD_DOWN");
        }
        host().inject(moment + late, event);
    }
};
INSTANTIATE_TEST_SUITE_P(, LateKeys, testing::Bool(),
                         [](const auto& test) { return test.param ? "OnAGamepad" : "OnTheKeyboard"; });

TEST_P(LateKeys, AreJudgedByTheirOwnTime) {
    open({{1000, 1}, {1500, 1}});
    if (GetParam()) play()->keysArray.set(1, {}); // the lane counts, whatever its keys are
    playUntil(850);
    // Frames now last 100 ms. The first press is made at 1012.4 but arrives at 1082.4, and would
    // be no marv if judged by its arrival. By their own times the two presses are 12.4 ms late and
    // 12.4 ms early.
    player->fps(10);
    move(1012.4, true, 70'000);
    move(1100, false, 0);
    move(1487.6, true, 0); // in the middle of a frame
    playUntil(1700);
    EXPECT_EQ(play()->marvs, 2);
}

TEST_P(LateKeys, HoldUntilTheyWereLetGo) {
    // A piece every 125 ms, the first at 1125. The second can be taken from 1167 on.
    for (const auto& [letGo, missed] : {std::pair(1160, 8), {1180, 7}}) {
        open({{1000, 1, 1000}});
        playUntil(950);
        move(1000, true, 0);
        playUntil(1000);
        player->fps(10); // the next frames come at 1100 and 1200
        move(letGo, false, 1195 - letGo);
        playUntil(1300);
        player->fps(60);
        playUntil(2600);
        EXPECT_EQ(play()->songMisses, missed) << letGo;
    }
}

TEST_P(LateKeys, AreUpWhenTheyWereLetGoElsewhere) {
    using platform::EventKind;
    useSheet();
    open({});
    playUntil(500);
    // The removal comes last because the pad is not added again. The key goes up while the game is
    // without focus or pad, and its receptor must not stay lit once the focus is back.
    for (const EventKind goes : {EventKind::focusLost, EventKind::gamepadRemoved}) {
        move(FlxG::sound->music->time, true, 0);
        frame();
        EXPECT_EQ(receptor(1), "pressed");
        host().inject(0, {.kind = goes});
        move(FlxG::sound->music->time, false, 0);
        frame();
        host().inject(0, {.kind = EventKind::focusGained});
        frame();
        EXPECT_EQ(receptor(1), "static");
    }
}

// ---- holds ----

TEST_F(PlayLoop, HoldsBreakOffWhereTheKeyIsLetGo) {
    useSheet();
    open({{1000, 0, 1000}}); // a piece every 125 ms, the first at 1125
    playUntil(1000);
    press("LEFT");
    // By now the pieces at 1125, 1250 and 1375 have been taken. The one at 1500 can be taken from
    // about 1417 on, so letting go here loses it and the five after it.
    playUntil(1390);
    EXPECT_EQ(receptor(0), "confirm");
    press("LEFT", false);
    frame();
    EXPECT_EQ(receptor(0), "static");
    double health = play()->health;
    playUntil(1700);
    // Letting go neither costs nor gives health by itself. The pieces left over turn into misses
    // later, and by 2600 all six are counted.
    EXPECT_EQ(play()->health, health);
    playUntil(2600);
    // Pieces of a hold that are kept do not count as hits; the head alone does.
    EXPECT_EQ(play()->songHits, 1);
    EXPECT_EQ(play()->songMisses, 6); // those at 1500 and after
}

TEST_F(PlayLoop, TheSecondOfTwoTapsInOneFrameCanHold) {
    useSheet();
    open({{1000, 0}, {1020, 0, 600}});
    player->fps(10); // a hitch
    playUntil(950);
    // All three movements wait for the same frame. The first press must take the note at 1000 and
    // the second the one at 1020, whose hold then goes on because the key ends up down. If the
    // frame looked at the final state of the key alone, one of the notes would be lost.
    for (bool isDown : {true, false, true}) press("LEFT", isDown);
    playUntil(1400);
    EXPECT_EQ(play()->songHits, 2);
    EXPECT_EQ(receptor(0), "confirm");
    press("LEFT", false);
    frame();
    EXPECT_EQ(receptor(0), "static");
}

TEST_F(PlayLoop, TheBotHitsEverythingThatDoesNotHurt) {
    ClientPrefs::gameplaySettings.set("botplay", true);
    useSheet();
    // The combo of 4 comes from lanes 0, 1 and twice 3. The last two are a millisecond apart,
    // which a single press would not take together, but the bot must get both even at 30 frames a
    // second. The opponent's hold and the note that hurts add nothing.
    open({{1000, 0, 500}, {1000, 1}, {1000, 5, 500}, {1200, 2, 0, "Hurt Note"}, {1300, 3}, {1301, 3}});
    player->fps(30);
    playUntil(2600);
    EXPECT_EQ(play()->combo, 4);
    EXPECT_EQ(play()->songMisses, 0);
    EXPECT_EQ(play()->songScore, 0);
    // The note that hurts is gone as well: it passed without being hit and without counting as a
    // miss.
    EXPECT_EQ(play()->notes->length, 0);
    EXPECT_EQ(receptor(0), "static");
}

// ---- the place in the song ----

TEST_F(PlayLoop, TempoAndCameraFollowTheSectionOfTheStep) {
    write("assets/stages/stage.json", R"({"camera_opponent": [7, 0]})");
    open({});
    auto section = [](double beats, double bpm, bool isPlayers) {
        return Record{
            {"sectionBeats", beats}, {"changeBPM", bpm > 0}, {"bpm", bpm}, {"mustHitSection", isPlayers}};
    };
    // Six beats at 120 last 3000 ms and two at 240 last 500, so the tempo changes at 3000 and
    // 3500. With the offset of 50 these are reached at 3050 and 3550, which is why the checks
    // below lie at 3010, 3100 and 3600.
    PlaySession::SONG.set("notes",
                          Array<>{section(6, 0, false), section(2, 240, true), section(4, 60, false)});
    // The song was replaced after open, so the map of tempo changes has to be built again from the
    // new sections.
    Conductor::mapBPMChanges(PlaySession::SONG);
    ClientPrefs::noteOffset = 50;
    playUntil(2600); // the fifth beat, in the first section still
    EXPECT_EQ(Conductor::bpm, 120);
    playUntil(3010); // the new tempo is heard later
    EXPECT_DOUBLE_EQ(songStep().exact, (Conductor::songPosition - 50) / 125);
    double opponentX = play()->camFollow->x;
    EXPECT_EQ(opponentX, play()->dad->cameraAim(false)->x + 7);
    playUntil(3100);
    EXPECT_EQ(Conductor::bpm, 240);
    EXPECT_GT(play()->camFollow->x, opponentX);
    playUntil(3600);
    EXPECT_EQ(Conductor::bpm, 60);
    EXPECT_EQ(play()->camFollow->x, opponentX);
}

TEST_F(PlayLoop, JumpsTakeAllTracksAndForgetWhatWasBefore) {
    write("assets/songs/silence/Voices.ogg", silentMusic(6));
    open({{10349, 0}, {10350, 1}, {12000, 2}});
    playUntil(500);
    play()->vocals->play();
    // Notes up to 350 ms after the given time go too: the one at 10349 is dropped and the one at
    // 10350 stays.
    play()->clearNotesBefore(10000);
    EXPECT_EQ(play()->unspawnNotes.length, 2);
    // Forward, back and forward again. The voices last 6 seconds, so they stand at their end at
    // 10000, must start again at 3000 and stop once more at 8000.
    for (double time : {10000, 3000, 8000}) {
        play()->setSongTime(time);
        frame();
        frame();
        EXPECT_NEAR(Conductor::songPosition, time, 40);
        EXPECT_NEAR(FlxG::sound->music->time, Conductor::songPosition, 5);
        EXPECT_NEAR(play()->vocals->time, std::min(FlxG::sound->music->time, 6000.0), 0.1);
        EXPECT_EQ(play()->vocals->playing, time < 6000);
    }
}

// ---- interruptions ----

TEST_F(PlayLoop, AStandstillCostsNothingButItself) {
    open({{1000, 0}, {1250, 1}});
    playUntil(990);
    // One frame of 200 ms takes the song from about 990 to 1190. Position and music must agree
    // right after it, or the press at 1250 would be judged wrongly.
    player->fps(5);
    frame();
    player->fps(60);
    frame();
    EXPECT_NEAR(Conductor::songPosition, FlxG::sound->music->time, 1);
    player->pressAt(1250, "DOWN");
    EXPECT_EQ(play()->marvs, 1);
}

TEST_F(PlayLoop, PausesAndGoesOnInTheSamePlace) {
    open({{3000, 0}});
    playUntil(1000);
    player->press("ENTER"); // opens the menu, and chooses nothing there
    ASSERT_TRUE(player->isCurrent("PauseSubState"));
    double place = FlxG::sound->music->time;
    player->wait(1);
    EXPECT_EQ(FlxG::sound->music->time, place);
    player->press("ENTER");
    EXPECT_FALSE(player->isCurrent("PauseSubState"));
    EXPECT_NEAR(Conductor::songPosition, place, 40);
    player->pressAt(3000, "LEFT");
    EXPECT_EQ(play()->marvs, 1);
}

TEST_F(PlayLoop, SkipsAheadFromThePauseMenu) {
    PlaySession::chartingMode = true;
    open({{3000, 0}, {8000, 1}});
    playUntil(1000);
    player->press("ENTER");
    while (PauseSubState::instance->menuItems[PauseSubState::instance->curSelected] != "Skip Time")
        player->press("DOWN");
    // A press to the right adds a second: four lead from 1000 to 5000. The note at 3000 is jumped
    // over and must not count as missed.
    for (int second = 0; second < 4; ++second) player->press("RIGHT");
    player->press("ENTER");
    EXPECT_NEAR(Conductor::songPosition, 5000, 60);
    player->pressAt(8000, "DOWN");
    EXPECT_EQ(play()->marvs, 1);
    EXPECT_EQ(play()->songMisses, 0);
}

TEST_F(PlayLoop, AKeyLetGoInAPauseLeavesNoLight) {
    useSheet();
    open({{1000, 0}});
    playUntil(990);
    // The note is hit before the menu opens, so the receptor is lit and stands still during the
    // pause. The release comes while the song does not run, and still has to be noticed when it
    // goes on.
    press("LEFT");
    player->press("ENTER");
    EXPECT_EQ(receptor(0), "confirm");
    press("LEFT", false);
    player->press("ENTER");
    player->wait(0.1);
    EXPECT_EQ(receptor(0), "static");
}

TEST_F(PlayLoop, NotesMissedAtTheVeryEndCount) {
    open({{19700, 0}, {19950, 1}}); // the second can still be hit when the music ends
    playUntil(500);
    play()->setSongTime(19000);
    // Holds on to this PlayState, so that its counters can be read whatever is on the screen once
    // the song has ended.
    Ref<PlayState> song = play();
    player->wait(1.5);
    ASSERT_TRUE(song->endingSong);
    EXPECT_EQ(song->songMisses, 1);
}

TEST_F(PlayLoop, TheDeadTryAgainOrLeave) {
    open({{3000, 0}});
    playUntil(100);
    // In practice mode empty health does not end the song. As soon as the mode is off, the same
    // health does.
    play()->practiceMode = true;
    play()->health = 0;
    frame();
    EXPECT_FALSE(player->isCurrent("GameOverSubstate"));

    play()->practiceMode = false;
    frame();
    ASSERT_TRUE(player->isCurrent("GameOverSubstate"));
    EXPECT_EQ(PlaySession::deathCounter, 1);
    // Keeping the old state alive also makes sure that the new one cannot get its address, so the
    // comparison below means what it says.
    Ref<PlayState> first = play();
    player->press("ENTER");
    player->press("ENTER");
    player->wait(4);
    EXPECT_NE(play(), first);
    EXPECT_TRUE(player->isCurrent("PlayState"));

    play()->health = 0;
    frame();
    player->press("ENTER");
    player->wait(1);         // it grows dark already
    // Leaving wins over a new try that has already begun, and sets the count of deaths back to 0.
    player->press("ESCAPE"); // and yet
    player->wait(4);
    EXPECT_TRUE(player->isCurrent("FreeplayState"));
    EXPECT_EQ(PlaySession::deathCounter, 0);
}

} // namespace
