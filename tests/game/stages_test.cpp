/*
 * Opens the built-in stages in a short song and drives their scenery: car, henchmen, train,
 * windows, crowd, glow and trail. The fixture sets the frame rate, and openStage() starts the song
 * on a named stage; tests then call events and stage actions directly instead of waiting for the
 * chart to bring them. Two tests run once for each stage in the list of built-in stages, while the
 * others look at one effect on the stage that has it. Times given to playUntil are song times in
 * milliseconds, those given to wait are seconds.
 */
#include "flixel/addons/effects/FlxTrail.h"
#include "game/play_loop_test.h"
#include "play/events/actions.h"
#include "play/stages/built_in_stages.h"
#include "shell/Achievements.h"

namespace {

struct StagesTest : PlayLoop {
    StagesTest() {
        player->fps(30);
        // Set as already earned, so that it isn't won in the middle of a test.
        Achievements::achievementsMap.set("roadkill_enthusiast", true);
    }
    void openStage(const char* stage) {
        openSections({section({}, 100, true)}, "dad", stage);
        play()->practiceMode = true;
    }
    static void event(const char* name, const char* value = "") { play()->triggerEventNote(name, value, ""); }
};

// None of them has a single picture here.
struct EveryStage : StagesTest, testing::WithParamInterface<const char*> {};

TEST_P(EveryStage, PlaysAtEveryQualityWhateverHappens) {
    // Both settings are in place before the stage opens, since it is built according to them.
    struct {
        bool lowQuality, optimization;
    } qualities[] = {{false, false}, {true, false}, {false, true}};
    for (auto [lowQuality, optimization] : qualities) {
        ClientPrefs::lowQuality = lowQuality;
        ClientPrefs::optimization = optimization;
        openStage(GetParam());
        playUntil(1000);
        // These are called on every stage, also where there is no car or train to move.
        play()->lightningStrikeShit();
        play()->fastCarDrive();
        play()->trainStart();
        for (const BuiltInEvent& built : builtInEvents()) event(built.name);
        // Ends with a step 2 after the glow has been switched off by 0, so that nothing is there
        // to answer it.
        for (const char* step : {"1", "2", "0", "2"}) event("Philly Glow", step);
        player->press("ENTER");
        ASSERT_TRUE(player->isCurrent("PauseSubState"));
        player->press("ENTER");
        playUntil(8000);
        EXPECT_TRUE(player->isCurrent("PlayState"));
    }
}

TEST_P(EveryStage, GoesWithItsSong) {
    // Stops 0.2 seconds after setting things in motion, so that the stage is left while they are
    // still under way.
    const auto begin = [this] {
        openStage(GetParam());
        // Announces the event before it comes, which the test above leaves out.
        play()->eventPushed({{"event", "Philly Glow"}});
        playUntil(500);
        event("Kill Henchmen");
        play()->fastCarDrive();
        play()->trainStart();
        player->wait(0.2);
    };
    EXPECT_LT(leftoversOf(begin).first, 10);
}

// googletest calls this when it registers the parameterized tests in InitGoogleTest, after static
// objects have been built, so stages that such objects link into the list are found.
std::vector<const char*> names() {
    std::vector<const char*> names;
    for (const BuiltInStage* stage = BuiltInStage::first; stage; stage = stage->next)
        names.push_back(stage->name);
    return names;
}
INSTANTIATE_TEST_SUITE_P(, EveryStage, testing::ValuesIn(names()));

TEST_F(StagesTest, TheCarIsAsFastAtEveryFrameRate) {
    openStage("limo");
    playUntil(100);
    FlxG::random->set_initialSeed(1); // cars come by chance too
    for (double rate : {15, 60, 240}) {
        player->fps(rate);
        // Waits up to three seconds of frames, whatever the rate, for the car to be free again.
        for (int i = 0; i < 3 * rate && !play()->fastCarCanDrive; ++i) frame(); // one may be on its way
        ASSERT_TRUE(play()->fastCarCanDrive);
        play()->fastCarDrive();
        double start = play()->fastCar->x;
        player->wait(0.2);
        // In 0.2 seconds the car should go 7020 pixels, give or take 901, so a speed between about
        // 30600 and 39600 pixels a second passes.
        EXPECT_NEAR(play()->fastCar->x - start, 35100 * 0.2, 4500 * 0.2 + 1) << rate;
    }
}

TEST_F(StagesTest, SweptDancersAreReplacedAndNothingPilesUp) {
    openStage("limo");
    playUntil(100);
    int sounds = 0;
    for (int pass = 0; pass < 3; ++pass) {
        event("Kill Henchmen");
        // The second call must be ignored while the first is under way: three passes count 3
        // deaths in the end, not 6.
        event("Kill Henchmen"); // one at a time
        player->wait(0.3);
        EXPECT_GT(play()->grpLimoDancers->at(0)->x, FlxG::width);
        player->wait(6);
        EXPECT_EQ(play()->limoKillingState, 0);
        EXPECT_EQ(play()->bgLimo->x, -150);
        EXPECT_EQ(play()->grpLimoDancers->at(0)->x, 130);
        EXPECT_EQ(play()->grpLimoParticles->length, 0);
        // Counted after the second pass, when the sounds needed have been made. The third must add
        // none.
        if (pass == 1) sounds = FlxG::sound->list->length;
    }
    EXPECT_EQ(Achievements::henchmenDeath, 3);
    EXPECT_EQ(FlxG::sound->list->length, sounds);
}

TEST_F(StagesTest, TheTrainComesWithItsSoundAndGoes) {
    write("assets/sounds/train_passes.ogg", silentMusic(8));
    openStage("philly");
    playUntil(100);
    for (int pass = 0; pass < 2; ++pass) {
        // The train starts to move between 4 and 5 seconds after its sound. The 3 seconds of pause
        // don't count, or it would be moving by the first check. After 8.5 seconds of play it is
        // parked again, and the second pass shows that it can return.
        play()->trainStart();
        player->wait(4);
        player->press("ENTER");
        player->wait(3);
        player->press("ENTER"); // it has waited
        EXPECT_FALSE(play()->startedMoving);
        player->wait(1);
        EXPECT_TRUE(play()->startedMoving);
        player->wait(3.5);
        EXPECT_FALSE(play()->trainMoving);
        EXPECT_EQ(play()->phillyTrain->x, FlxG::width + 200);
        EXPECT_GE(play()->phillyTrain->x - play()->phillyTrain->offset.x, 2000); // where nobody sees it wait
    }
}

TEST_F(StagesTest, WindowsLightUpWithEachBarAndFade) {
    openStage("philly");
    playUntil(2050); // the fourth beat has come
    // The light is still strong 50 ms after the beat and nearly gone some 1.5 seconds later.
    EXPECT_GT(play()->phillyWindow->alpha, 0.8);
    EXPECT_TRUE(play()->phillyLightsColors.contains(play()->phillyWindow->color));
    playUntil(3500);
    EXPECT_LT(play()->phillyWindow->alpha, 0.2);
}

TEST_F(StagesTest, TheCrowdChangesItsMood) {
    openStage("school");
    EXPECT_FALSE(play()->bgGirls->isPissed);
    event("BG Freaks Expression");
    EXPECT_TRUE(play()->bgGirls->isPissed);
}

TEST_F(StagesTest, WhoComesOnInTheGlowGlowsToo) {
    openStage("philly");
    play()->eventPushed({{"event", "Philly Glow"}});
    play()->eventPushed({{"event", "Change Character"}, {"value1", "dad"}, {"value2", "gf"}});
    event("Philly Glow", "1");
    // Kept because the event replaces dad, and the character who has left must lose the tint as
    // well when the glow ends.
    const Ref<Character> first = play()->dad;
    play()->triggerEventNote("Change Character", "dad", "gf");
    EXPECT_EQ(play()->dad->color, first->color);
    EXPECT_NE(play()->dad->color, FlxColor::WHITE);
    event("Philly Glow", "0");
    EXPECT_EQ(first->color, FlxColor::WHITE);
}

TEST_F(StagesTest, TheTrailFollowsWhoComesOn) {
    openStage("schoolEvil");
    play()->eventPushed({{"event", "Change Character"}, {"value1", "dad"}, {"value2", "gf"}});
    play()->triggerEventNote("Change Character", "dad", "gf");
    player->wait(0.1);
    Ref<flixel::addons::effects::FlxTrail> trail;
    // The stage has no field for its trail, so the members are searched by type.
    for (const Ref<FlxBasic>& member : play()->members)
        if (auto found = cast<flixel::addons::effects::FlxTrail>(member)) trail = found;
    ASSERT_TRUE(trail);
    EXPECT_EQ(trail->target, play()->dad);
}

TEST_F(StagesTest, SpecksOfTheGlowFadeAway) {
    openStage("philly");
    play()->eventPushed({{"event", "Philly Glow"}});
    event("Philly Glow", "2"); // nothing glows yet
    EXPECT_EQ(play()->phillyGlowParticles->length, 0);
    event("Philly Glow", "1");
    event("Philly Glow", "2");
    EXPECT_GE(play()->phillyGlowParticles->length, 24);
    player->wait(3);
    // A length of 0 means that faded specks leave the group and aren't just invisible.
    EXPECT_EQ(play()->phillyGlowParticles->length, 0);
}

} // namespace
