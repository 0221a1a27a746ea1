/*
 * Records what happens to screens and sub-screens as a list of steps and compares the list frame
 * by frame. Telling wraps a state class and notes its calls in the shared list, to which
 * listeners, timers and tweens of the tests add their own lines. Reading the list through since()
 * also empties it, so an expectation covers just the steps since the last reading. Requests to
 * open, close or switch are mostly carried out later than the call, and the order of the steps
 * shows when.
 */
#include "flixel/FlxCamera.h"
#include "flixel/FlxState.h"
#include "flixel/tweens/FlxTween.h"
#include "flixel/util/FlxTimer.h"
#include "openfl/events/Event.h"
#include "platform/keys.h"
#include "support/test_game.h"

#include <gtest/gtest.h>

using namespace flixel;

namespace {

using Steps = std::vector<std::string>;
Steps seen; // what happened, in order

Steps since() { return std::exchange(seen, {}); }

// A screen or sub-screen that tells what is done to it.
template <class Base> struct Telling : Base {
    explicit Telling(std::string name) : name(name) {}
    void tell(const char* what) { seen.push_back(name + " " + what); }

    // A Function that was never set can be called and does nothing, so a test gives only the
    // handlers it needs.
    void create() override { tell("create"), onCreate(); }
    void update(double elapsed) override {
        tell("update");
        onUpdate();
        Base::update(elapsed);
    }
    void draw() override { tell("draw"), Base::draw(); }
    void closeSubState() override { tell("closeSubState"), Base::closeSubState(); }
    void destroy() override {
        tell("destroy");
        // The handler is taken out before it runs, so it runs once at most, and the references it
        // captured are let go right after the call.
        std::exchange(onDestroy, nullptr)();
        Base::destroy();
    }

    std::string name;
    Function onCreate, onUpdate, onDestroy;
};
using Screen = Telling<FlxState>;
using SubScreen = Telling<FlxSubState>;

struct Screens : testing::Test {
    Screens() {
        FlxG::switchState(screen);
        game.frame();
        // Drops the steps of the first frame, so that a test starts with an empty list and the old
        // screen already open.
        since();
    }
    Ref<SubScreen> sub(const char* name) {
        Ref<SubScreen> made = make<SubScreen>(name);
        made->closeCallback = [name] { seen.push_back(std::string(name) + " closed"); };
        return made;
    }
    Steps frame() { return game.frame(), since(); }
    void press(const char* key) {
        game.host().inject(0, {.kind = platform::EventKind::keyDown, .code = platform::keyCode(key)});
    }

    TestGame game;
    Ref<Screen> screen = make<Screen>("old");
};

TEST_F(Screens, StepsOfAFrameComeInTheirOrder) {
    screen->persistentUpdate = true;
    FlxG::stage->addEventListener("enterFrame", [] { seen.push_back("listener"); });
    FlxG::stage->addEventListener("keyDown", [this] {
        seen.push_back("key");
        screen->openSubState(sub("sub"));
    });
    // Zero seconds and zero loops: the timer is due in each frame and has no last round.
    make<util::FlxTimer>()->start(
        0, [] { seen.push_back("timer"); }, 0);
    tweens::FlxTween::num(0, 1, 9, {{"onUpdate", Function([] { seen.push_back("tween"); })}});
    press("A");
    EXPECT_EQ(frame(), (Steps{"key", "tween", "timer", "old update", "sub create", "sub update", "old draw",
                              "sub draw", "listener"}));
}

TEST_F(Screens, StandUnderASubScreenAsTheyWish) {
    screen->openSubState(sub("sub"));
    frame();
    // By default a screen under a sub-screen is drawn but not updated. The two flags below turn
    // both round.
    EXPECT_EQ(frame(), (Steps{"sub update", "old draw", "sub draw"}));
    screen->persistentDraw = false;
    screen->persistentUpdate = true;
    EXPECT_EQ(frame(), (Steps{"old update", "sub update", "sub draw"}));
}

TEST_F(Screens, ASubScreenLivesToTheEndOfTheFrameInWhichItCloses) {
    Ref<SubScreen> closing = sub("sub");
    closing->onUpdate = [&] {
        closing->close();
        seen.push_back("rest of the update");
    };
    screen->openSubState(closing);
    // The parent hears of the closing at once, yet the sub-screen finishes its update and is still
    // drawn. Its callback and its destruction wait for the start of the next frame.
    EXPECT_EQ(frame(), (Steps{"old update", "sub create", "sub update", "old closeSubState",
                              "rest of the update", "old draw", "sub draw"}));
    EXPECT_EQ(frame(), (Steps{"sub closed", "sub destroy", "old update", "old draw"}));
}

TEST_F(Screens, AnotherSubScreenTakesThePlaceOfTheOpenOne) {
    Ref<SubScreen> first = sub("first");
    screen->openSubState(first);
    frame();
    screen->openSubState(sub("never opened"));
    screen->openSubState(sub("second"));
    // Only the last request of a frame counts: the one before it is neither created nor destroyed.
    // The old sub-screen is gone before the new one is created.
    EXPECT_EQ(frame(), (Steps{"first closed", "first destroy", "second create", "second update", "old draw",
                              "second draw"}));
    // It is no longer the open one, so closing it must not touch the second.
    first->close();
    EXPECT_EQ(frame(), (Steps{"second update", "old draw", "second draw"}));
}

TEST_F(Screens, SwitchOnceToTheLatestTarget) {
    Ref<Screen> latest = make<Screen>("latest");
    screen->onUpdate = [] {
        FlxG::switchState(make<Screen>("early"));
        FlxG::switchState(make<Screen>("late"));
    };
    // This request comes while the switch is already under way, and it still replaces the target.
    // The screens named early and late are therefore never created.
    screen->onDestroy = [latest] { FlxG::switchState(latest); };
    screen->openSubState(sub("sub"));
    frame();
    int ended = 0;
    // A tween of no length would end in the very next frame. That frame carries out the switch,
    // which drops running tweens first, so the count stays 0.
    tweens::FlxTween::num(0, 1, 0, {{"onComplete", Function([&] { ++ended; })}});
    FlxG::camera->zoom = 3;
    EXPECT_EQ(frame(), (Steps{"sub closed", "sub destroy", "old destroy", "latest create", "latest update",
                              "latest draw"}));
    EXPECT_EQ(frame(), (Steps{"latest update", "latest draw"}));
    EXPECT_EQ(ended, 0);
    EXPECT_EQ(FlxG::camera->zoom, 1);
    latest->onDestroy = [] { raise("A broken screen"); }; // the game ends all the same
}

TEST_F(Screens, StandStillWithoutFocus) {
    game.host().inject(0, {.kind = platform::EventKind::focusLost});
    // Without focus neither updates nor draws reach the screen.
    EXPECT_EQ(frame(), Steps{});
    game.host().inject(0, {.kind = platform::EventKind::focusGained});
    EXPECT_EQ(frame(), (Steps{"old update", "old draw"}));
}

TEST_F(Screens, AreShownAsOftenAsThereIsSomethingNewToSee) {
    lime::app::Application::current->beforePresent = nullptr;
    platform::HeadlessHost& host = game.host();
    auto shownIn = [&](int frames) {
        const int before = host.picturesShown;
        game.frames(frames);
        return host.picturesShown - before;
    };
    FlxG::game->focusLostFramerate = 60;
    host.isWatched = true;
    EXPECT_EQ(shownIn(60), 60);
    host.inject(0, {.kind = platform::EventKind::focusLost});
    // A game that stands still shows about one picture in six frames, whatever the frame rate
    // asked for above.
    EXPECT_NEAR(shownIn(60), 10, 2);
    for (const auto kind : {platform::EventKind::uncovered, platform::EventKind::resize}) {
        // Waits until a picture has just been shown. The next would be due only some frames later,
        // so one that comes right after the event was caused by it.
        while (!shownIn(1)) {
        }
        host.inject(0, {.kind = kind, .x = 64, .y = 48});
        EXPECT_EQ(shownIn(1), 1);
    }
    host.isWatched = false; // minimised
    EXPECT_EQ(shownIn(60), 0);
}

} // namespace
