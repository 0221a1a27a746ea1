/*
 * Plays eight story songs from their cutscene to the count-in with next to no assets, and checks
 * how a CutsceneHandler orders its callbacks. The parametrised tests share begin(), which fills
 * the static PlaySession before it switches to PlayState, since the state is built from that song.
 * The last test drives a bare scene through its timeline.
 */
#include "game/play_loop_test.h"
#include "play/CutsceneHandler.h"

namespace {

struct Stories : PlayLoop, testing::WithParamInterface<const char*> {
    // The flag is static and would reach the tests that follow, so the destructor takes it back.
    Stories() { PlaySession::isStoryMode = true; }
    ~Stories() override { PlaySession::isStoryMode = false; }

    void begin() {
        const std::string song = GetParam();
        write("assets/songs/" + song + "/Inst.ogg", silentMusic(5));
        PlaySession::SONG = Record{
            {"song", song.c_str()}, {"bpm", 120}, {"speed", 1}, {"notes", Array<>{section({}, 4, true)}}};
        PlaySession::seenCutscene = false;
        FlxG::switchState(make<PlayState>());
        frame();
        player->wait(1);
    }
};

// Without a single picture, text or sound: whatever of a story is missing, its song begins.
TEST_P(Stories, EndWithEverybodyInPlaceAndACountIn) {
    begin();
    EXPECT_FALSE(play()->startedCountdown);
    const bool isCloseUp = Array<String>{"winter-horrorland", "ugh", "guns", "stress"}.contains(GetParam());
    EXPECT_EQ(FlxG::camera->zoom > play()->defaultCamZoom * 1.01, isCloseUp);
    // Stops as soon as the countdown starts, and gives up after 88 waits of 0.5.
    for (double time = 1; time < 45 && !play()->startedCountdown; time += 0.5) player->wait(0.5);
    ASSERT_TRUE(play()->startedCountdown);
    EXPECT_TRUE(play()->camHUD->visible);
    for (const Ref<FlxSpriteGroup>& group : {play()->boyfriendGroup, play()->dadGroup, play()->gfGroup})
        EXPECT_EQ(group->alpha, 1);
}

TEST_P(Stories, LeaveNothingBehindWhenThePlayerLeaves) {
    const auto leave = [this] {
        begin();
        FlxG::switchState(make<FlxState>());
        frame(), frame();
    };
    EXPECT_EQ(leftoversOf(leave), Leftovers());
}

INSTANTIATE_TEST_SUITE_P(, Stories,
                         testing::Values("monster", "winter-horrorland", "senpai", "roses", "thorns", "ugh",
                                         "guns", "stress"));

TEST_F(PlayLoop, ScenesFollowTheirTimeline) {
    open({});
    std::string told;
    Ref<CutsceneHandler> scene = make<CutsceneHandler>();
    auto tell = [&told](const char* word) { return Function([&told, word] { told += word; }); };
    // Added out of order on purpose: "a" and "b" share a time and keep the order they were added
    // in, "c" follows, and the one at 9 lies beyond endTime.
    scene->timer(0.2, tell("c"));
    scene->timer(0.1, tell("a"));
    scene->timer(0.1, tell("b"));
    scene->timer(9, tell("never"));
    scene->endTime = 0.5;
    scene->onStart = tell("(");
    scene->finishCallback = tell(")");
    Ref<FlxSprite> actor = make<FlxSprite>();
    scene->push(actor);
    player->wait(1);
    EXPECT_EQ(told, "(abc)");
    EXPECT_FALSE(actor->exists);
}

} // namespace
