/*
 * Runs songs without judging them and checks where receptors, notes, bars, characters and cameras
 * are, and what the settings hide or weigh. The songs come from the PlayLoop fixture, and settings
 * are made before they open, since the layout follows from them.
 */
#include "game/play_loop_test.h"

namespace {

// Where things are while a song runs: with notes from below, and from above.
struct PlayingField : PlayLoop, testing::WithParamInterface<bool> {};

TEST_P(PlayingField, EverythingIsInItsPlaceThroughoutASong) {
    ClientPrefs::downScroll = GetParam();
    const double receptors = GetParam() ? 570 : 50, healthBar = GetParam() ? 83 : 645;
    const double way = GetParam() ? -1 : 1;
    // Replaces the 20 seconds of the fixture, because the last look is at 23000 and its notes are
    // due at 24000.
    write("assets/songs/silence/Inst.ogg", silentMusic(25));
    // Sixteen beats last 8 seconds, so the singer changes at 8000 and 16000. Lanes 0 to 3 belong
    // to the singer: lane 1 is the opponent's in the first section and the player's in the second,
    // and lane 6 the other way round.
    openSections({section({{8000, 1}, {8000, 6}}, 16, false), section({{16000, 1}, {16000, 6}}, 16, true),
                  section({{24000, 1}, {24000, 6}}, 16, false)});
    play()->practiceMode = true;

    for (auto [time, singer] : {std::pair(7000, 100), {15000, 770}, {23000, 100}}) {
        SCOPED_TRACE(time);
        playUntil(time);
        int onTheirWay = 0;
        for (const Ref<Note>& note : play()->notes->all()) {
            Ref<StrumNote> receptor =
                (note->mustPress ? play()->playerStrums : play()->opponentStrums)->at(note->noteData);
            // The opponent's lane 1 lies at 92 + 112 = 204, the player's lane 2 at 92 + 224 + 640
            // = 956.
            EXPECT_NEAR(receptor->x, 92 + 112 * note->noteData + (note->mustPress ? 640 : 0), 0.1);
            EXPECT_NEAR(receptor->y, receptors, 0.1);
            EXPECT_NEAR(note->x, receptor->x, 0.1);
            // Notes cover 450 pixels in the second that is left: they are at 500 when they rise to
            // 50, and at 120 when they fall to 570.
            EXPECT_NEAR(note->y, receptors + way * 450, 8) << "a second ahead";
            ++onTheirWay;
        }
        // Without this count the checks would also pass if no note were there.
        EXPECT_EQ(onTheirWay, 2);
        EXPECT_NEAR(play()->healthBar->y, healthBar, 1);
        EXPECT_NEAR(play()->camFollowPos->x, singer, 160);
        EXPECT_NEAR(FlxG::camera->zoom, play()->defaultCamZoom, 0.003);
        EXPECT_NEAR(play()->camHUD->zoom, 1, 0.003);
    }
}

INSTANTIATE_TEST_SUITE_P(, PlayingField, testing::Bool());

TEST_F(PlayLoop, InTheMiddleThePlayerStandsBetweenTheOpponentsLanes) {
    ClientPrefs::middleScroll = true;
    open({});
    playUntil(1500);
    // The player's lanes run from 412 to 748, between the two pairs.
    const int places[] = {82, 194, 971, 1083}; // two on each side
    for (int lane = 0; lane < 4; ++lane) {
        EXPECT_NEAR(play()->opponentStrums->at(lane)->x, places[lane], 1);
        EXPECT_NEAR(play()->opponentStrums->at(lane)->alpha, 0.35, 0.01);
        EXPECT_NEAR(play()->playerStrums->at(lane)->x, 412 + 112 * lane, 1);
    }
}

TEST_F(PlayLoop, HidingTheHudLeavesOnlyWhatIsPlayed) {
    ClientPrefs::hideHud = true;
    open({{3000, 0}});
    playUntil(1000);
    const Array<Ref<FlxBasic>> stays = {play()->strumLineNotes,  play()->notes,     play()->laneunderlay,
                                        play()->grpNoteSplashes, play()->timeBarBG, play()->timeBar,
                                        play()->timeTxt};
    // Looks through all members shown by the HUD's camera, so a new part of the HUD must either
    // hide itself or be added to the list above.
    for (const Ref<FlxBasic>& member : play()->members)
        if (member && !member->cameras.isNull() && member->cameras.contains(play()->camHUD))
            EXPECT_TRUE(!member->visible || stays.contains(member)) << member->toString().std();
}

TEST_F(PlayLoop, TheGirlfriendSingsInHerOwnPlace) {
    openSections({}, "gf");
    EXPECT_EQ(play()->dad->x, play()->GF_X);
    EXPECT_FALSE(play()->gf->visible);
}

TEST_F(PlayLoop, ModifiersWeighHitsAndMisses) {
    ClientPrefs::gameplaySettings.set("healthgain", 2);
    ClientPrefs::gameplaySettings.set("healthloss", 3);
    open({{500, 0}, {1000, 1}});
    player->pressAt(500, "LEFT");
    playUntil(1500);
    // 1 + 0.046 - 0.1425 = 0.9035: the hit counts twice and the miss three times.
    EXPECT_NEAR(play()->health, 1 + 2 * 0.023 - 3 * 0.0475, 1e-9);
}

} // namespace
