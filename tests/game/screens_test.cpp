/*
 * Switches between small menus and checks the counting of steps, the fades, the loading screen and
 * what remains of screens that are gone. TestMenu notes its creations and hooks in static members,
 * which outlive the screens, and the fixture empties them once its first menu has settled. Tests
 * then ask for a switch, let time pass and compare the class of the current state. Waiting
 * matters, as a switch with a fade happens more than half a second after it was asked for.
 */
#include "game/screens_test.h"

#include "flixel/text/FlxText.h"
#include "game/game_test.h"
#include "screens/CustomFadeTransition.h"
#include "screens/LoadingState.h"
#include "settings/CoolUtil.h"
#include "settings/Paths.h"
#include "settings/PlayerSettings.h"
#include "song/Conductor.h"
#include "song/PlaySession.h"
#include "song/StageData.h"

using flixel::addons::transition::FlxTransitionableState;

void TestMenu::create() {
    ++created;
    Ref<FlxSprite> picture = add(make<FlxSprite>());
    picture->makeGraphic(20, 20, FlxColor::WHITE, true);
    add(make<flixel::text::FlxText>(0, 0, 0, "A text"));
    timer = make<FlxTimer>();
    // The callbacks hold their screen while the screen holds the timer and the tween. Such rings
    // are what LeaveNothingBehind looks for.
    timer->start(0.1, Function(this, [this] { curBeat = 0; }));
    tween = FlxTween::tween(picture, {{"x", 100}}, 0.1,
                            {{"onComplete", Function(this, [this] { curBeat = 0; })}});
    MusicBeatState::create();
}

namespace {

struct ScreensTest : GameTest {
    ScreensTest() {
        PlayerSettings::init();
        player->fps(30);
        Conductor::changeBPM(120); // a step every 125 ms
        FlxG::switchState(make<TestMenu>());
        player->wait(1);
        // Cleared after the wait, so that the first menu does not count in the tests.
        TestMenu::created = 0;
        TestMenu::hooks.clear();
    }
    static const Class* screen() { return classOf(FlxG::state.get()); }
};

TEST_F(ScreensTest, CountStepsBeatsAndSections) {
    // 2.3 beats are 9.2 steps, cut to 9. A section without a length, a null one and those past the
    // end have 16, so sections begin at steps 9, 25, 41 and 57.
    PlaySession::SONG = {
        {"notes", Array<>{Record{{"sectionBeats", 2.3}}, Record{}, nullptr}}}; // 9 steps, 16, 16 …
    Ref<MusicBeatState> menu = MusicBeatState::getState();
    struct {
        double step;
        const char* hooks;
        // However many steps a frame passes, the step hook runs once, and the beat hook only if
        // the step reached is a multiple of 4. Sections are made up for: from 12 to 57 three
        // begin, hence "s|||". Going back to 8 sets the section to 0 without a hook, and 30.9 is
        // still step 30. Reaching step 0 calls nothing.
        int beat, section;
    } moments[] = {
        {-1, "", -1, 0},     {0, "", 0, 0},   {3, "s", 0, 0},    {9, "s|", 2, 1},  {12, "sb", 3, 1},
        {57, "s|||", 14, 4}, {8, "sb", 2, 0}, {30, "s||", 7, 2}, {30.9, "", 7, 2},
    };
    for (auto& moment : moments) {
        SCOPED_TRACE(moment.step);
        TestMenu::hooks.clear();
        Conductor::songPosition = moment.step * 125;
        frame();
        EXPECT_EQ(TestMenu::hooks, moment.hooks);
        EXPECT_EQ(menu->curBeat, moment.beat);
        EXPECT_EQ(menu->curSection, moment.section);
    }
}

TEST_F(ScreensTest, AFadeCoversTheSwitch) {
    MusicBeatState::switchState(make<OtherMenu>());
    player->wait(0.5);
    EXPECT_EQ(screen(), classFor<TestMenu>());
    player->wait(0.2);
    EXPECT_EQ(screen(), classFor<OtherMenu>());
    EXPECT_EQ(CoolUtil::get_lastState(), classFor<TestMenu>());
    EXPECT_TRUE(player->isCurrent("CustomFadeTransition"));
    player->wait(0.8);
    EXPECT_FALSE(player->isCurrent("CustomFadeTransition"));
    // OtherMenu inherits create and so counts here too.
    EXPECT_EQ(TestMenu::created, 1);
}

// Each case asks for a first screen and then for a second, at once or after a while, with and without fades.
TEST_F(ScreensTest, TheLatestSwitchWins) {
    for (bool firstFades : {true, false})
        for (bool secondFades : {true, false})
            for (double between : {0.0, 0.3, 0.59}) {
                // Without a fade the first screen would really appear during the wait and be
                // counted, so this case makes no sense.
                if (!firstFades && between > 0) continue;
                SCOPED_TRACE(testing::Message() << firstFades << secondFades << between);
                TestMenu::created = 0;
                FlxTransitionableState::skipNextTransIn = !firstFades;
                MusicBeatState::switchState(make<TestMenu>());
                if (between > 0) player->wait(between);
                FlxTransitionableState::skipNextTransIn = !secondFades;
                MusicBeatState::switchState(make<OtherMenu>());
                player->wait(2);
                EXPECT_EQ(screen(), classFor<OtherMenu>());
                // The screen asked for first must not be created at all, even if the second
                // request comes at 0.59, shortly before the first fade is over.
                EXPECT_EQ(TestMenu::created, 1);
            }
}

TEST_F(ScreensTest, ResetStartsTheScreenAfresh) {
    // The class stays the same after a reset, so only the object can tell the two screens apart.
    // Holding the old one keeps its address from being used again.
    Ref<FlxState> before = FlxG::state;
    MusicBeatState::resetState();
    player->wait(2);
    EXPECT_FALSE(FlxG::state == before);
    EXPECT_EQ(screen(), classFor<TestMenu>());
    EXPECT_EQ(TestMenu::created, 1);
}

TEST_F(ScreensTest, AResetOfTheGameEndsItsMusicToo) {
    FlxG::sound->playMusic(nullptr);
    MusicBeatState::switchState(make<OtherMenu>());
    // The reset comes in the middle of the fade, and the switch to OtherMenu must not follow it.
    player->wait(0.3);
    FlxG::resetGame();
    frame();
    EXPECT_EQ(screen(), classFor<FlxState>()); // the first one
    EXPECT_FALSE(FlxG::sound->music);
}

TEST_F(ScreensTest, LeaveNothingBehind) {
    player->fps(10);
    auto goOn = [this] {
        MusicBeatState::switchState(make<TestMenu>());
        // Long enough for the fade out, the fade in, and the timer and tween of 0.1 seconds.
        player->wait(1.5);
    };
    EXPECT_EQ(leftoversOf(goOn, 20), Leftovers());
}

TEST_F(ScreensTest, AnAssetFolderCountsForOneSwitch) {
    StageData::forceNextDirectory = "Week6";
    Ref<FlxState> target = make<OtherMenu>();
    EXPECT_EQ(LoadingState::getNextState(target), target);
    EXPECT_EQ(Paths::currentLevel, "week6");
    LoadingState::loadAndSwitchState(target);
    // The forced folder was used up by the first call, so the second falls back to the shared one.
    EXPECT_EQ(Paths::currentLevel, "shared");
}

TEST_F(ScreensTest, TheLoadingScreenStaysForASecondAndAHalf) {
    FlxTransitionableState::skipNextTransIn = true;
    MusicBeatState::switchState(make<LoadingState>(make<OtherMenu>(), false, "week2"));
    player->wait(1.4);
    EXPECT_EQ(screen(), classFor<LoadingState>());
    // By 2.2 seconds both the wait of one and a half and the fade of over half a second have
    // passed.
    player->wait(0.8); // a fade covers the switch
    EXPECT_EQ(screen(), classFor<OtherMenu>());
}

TEST(MultiCallback, CallsOnceAllHaveBeenCalled) {
    int calls = 0;
    Ref<MultiCallback> all = make<MultiCallback>([&] { ++calls; });
    Function first = all->add("a"), second = all->add();
    // Calling the same one twice counts once, otherwise the two calls would set off the callback
    // while "a" is still open.
    second(), second();
    EXPECT_EQ(calls, 0);
    EXPECT_EQ(all->getUnfired().join(","), "0:a");
    first();
    EXPECT_EQ(calls, 1);
    // Numbers follow the order of adding, the list the order of calling.
    EXPECT_EQ(all->getFired().join(","), "1:untitled,0:a");
}

// Black grows from the top without a gap between the band and its soft edge.
TEST_F(ScreensTest, TheFadeIsOneSmoothBand) {
    FlxG::camera->bgColor = FlxColor::WHITE;
    // With the menu cleared and a white background, the fade is all that darkens the picture. Down
    // one column, no row may be darker than the one above it.
    FlxG::state->clear();
    MusicBeatState::switchState(make<OtherMenu>());
    for (int frame = 0; frame < 5; ++frame) {
        player->wait(0.1);
        platform::Image picture = player->picture();
        for (int y = 1; y < picture.height(); ++y)
            ASSERT_GE(picture.pixel(640, y) & 255, picture.pixel(640, y - 1) & 255)
                << "row " << y << " of picture " << frame;
    }
}

} // namespace
