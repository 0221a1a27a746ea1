/*
 * Starts the whole game as a player would and checks what lasts from one run to the next: volume,
 * options, full screen and the shape of the window. It also checks how a failed start leads to
 * mods being left out and what a crash leaves behind. startAgain() ends the game and opens it anew
 * in the same process, so saved files carry over, but static values do too unless a test resets
 * them. The crash tests let the game die in a child process and then read its exit code, output or
 * report.
 */
#include "ApplicationMain.h"
#include "Main.h"
#include "crash_report.h"
#include "editors/ChartingState.h"
#include "flixel/system/ui/FlxSoundTray.h"
#include "game/game_test.h"
#include "menus/ModsMenuState.h"
#include "menus/TitleState.h"
#include "platform/files/files.h"
#include "runtime/script_rights.h"
#include "screens/MusicBeatState.h"
#include "screens/create_screen.h"
#include "settings/ClientPrefs.h"
#include "settings/Paths.h"
#include "settings/PlayerSettings.h"
#include "shell/Colorblind.h"
#include "shell/FPS.h"

namespace fs = std::filesystem;

namespace {

// The game as it starts for a player, with the settings of the last run but without any pictures.
struct StartTest : GameTest {
    StartTest() : GameTest([] { ApplicationMain::open(); }) { player->wait(1); }
    // Static, so it would keep mods out of the tests that follow.
    ~StartTest() override { Paths::areModsOut = false; }
    void startAgain() {
        player.reset();
        player.emplace([] { ApplicationMain::open(); });
        player->wait(1);
    }
    // Gives the name and text of the first report in the folder, or an empty string when there is
    // none.
    static std::string reportOfThisCrash() {
        for (const std::string& name : platform::files::list("crash"))
            return name + "\n" + platform::files::read("crash/" + name);
        return "";
    }
};

TEST_F(StartTest, RemembersTheVolumeEvenWhenTheTrayStillShows) {
    // Two steps of 0.1 lead from 1 to 0.8. The restart comes while the tray is still visible, so
    // the volume must have been saved before it hides.
    player->press("MINUS");
    player->press("MINUS");
    EXPECT_NEAR(FlxG::sound->volume, 0.8, 1e-9);
    EXPECT_TRUE(FlxG::game->soundTray->visible);
    startAgain();
    EXPECT_NEAR(FlxG::sound->volume, 0.8, 1e-9);
    player->press("ZERO");
    startAgain();
    EXPECT_TRUE(FlxG::sound->muted);
}

TEST_F(StartTest, KeepsWhatWasChangedInTheOptions) {
    MusicBeatState::switchState(createScreen("options.OptionsState"));
    ASSERT_TRUE(player->until("options.OptionsState", 3));
    player->wait(1);     // for the fade
    player->press("UP"); // round the end
    player->press("ENTER");
    ASSERT_TRUE(player->until("options.GameplaySettingsSubState", 1));
    player->wait(0.1); // the first frames take no changes
    // Changes the hit sound in the first row; four rows down ENTER switches downScroll.
    player->press("RIGHT");
    for (int row = 0; row < 4; ++row) player->press("DOWN");
    player->press("ENTER");
    EXPECT_EQ(ClientPrefs::hitSounds, "VORP");
    EXPECT_TRUE(ClientPrefs::downScroll);
    player->press("ESCAPE");
    ASSERT_TRUE(player->until("options.OptionsState", 1));
    EXPECT_GT(kavo::FPS::shown->y, host().size().height / 2);
    ClientPrefs::colorblindFilter = "TRITANOPIA";
    ClientPrefs::fpsPosition = "TOP LEFT";
    ClientPrefs::saveSettings();

    // Puts static values back to their defaults, so that what is found after the restart can only
    // come from the save file.
    statics.emplace(); // as every run begins
    startAgain();
    EXPECT_EQ(ClientPrefs::hitSounds, "VORP");
    EXPECT_TRUE(ClientPrefs::downScroll);
    EXPECT_LT(kavo::FPS::shown->y, 10);
    player->wait(0.5);
    EXPECT_EQ(kavo::Colorblind::filters.length, 1);
}

TEST_F(StartTest, OpensAsItWasClosed) {
    FlxG::set_fullscreen(true);
    frame();
    // The close event is taken up in the next frame, which is when full screen has to be saved.
    host().inject(0, {.kind = platform::EventKind::close});
    frame();

    // Puts the window back to normal, so that just the saved setting can make it fill the screen
    // again.
    host().setFullscreen(false);
    TitleState::initialized = false;
    startAgain();
    EXPECT_TRUE(host().fullscreen());
    host().setFullscreen(false);
}

TEST_F(StartTest, TakesTheShapeThatThePlayerChose) {
    // The width stays 1280 and the height is rounded down: 1280 * 9 / 21 gives 548. The window
    // moves by half the difference to 720 so that its middle stays, as (853 - 720) / 2 = 66 shows.
    // Ratios that can't be read, or whose shape is extreme, fall back to 720.
    struct {
        const char* ratio;
        int height, movedUp;
    } ratios[] = {{"4:3", 960, 120},  {"3:2", 853, 66},  {"16:9", 720, 0},  {"", 720, 0},
                  {"0:9", 720, 0},    {"4", 720, 0},     {"1:999", 720, 0}, {"-4:-3", 720, 0},
                  {"1280:1", 720, 0}, {"21:9", 548, -86}};
    for (auto& wanted : ratios) {
        SCOPED_TRACE(wanted.ratio);
        ClientPrefs::aspectRatio = wanted.ratio;
        ClientPrefs::saveSettings();
        // Set anew each time, as every start may move the window.
        host().setPosition({300, 200});
        startAgain();
        EXPECT_EQ(FlxG::height, wanted.height);
        EXPECT_EQ(host().size().height, wanted.height);
        EXPECT_EQ(host().position().y, 200 - wanted.movedUp);
    }
}

TEST_F(StartTest, ScreensThatAreTooLowGetASmallerWindowOfTheSameShape) {
    // A 4:3 window would be 960 high and has to fit into 740, which makes it 740 * 4 / 3 = 986
    // wide. It is centred in the screen's area: 1 + (1364 - 986) / 2 = 190.
    struct {
        const char* ratio;
        platform::Area screen, window;
    } const cases[] = {{"4:3", {1, 20, 1364, 740}, {190, 20, 986, 740}},
                       {"16:9", {0, 24, 1024, 576}, {0, 24, 1024, 576}}};
    for (const auto& [ratio, screen, window] : cases) {
        const platform::Area before = std::exchange(host().screen, screen);
        ClientPrefs::aspectRatio = ratio;
        ClientPrefs::saveSettings();
        startAgain();
        // Put back before the checks, so that the next case and later tests find the usual screen.
        host().screen = before;
        EXPECT_EQ(std::pair(host().size().width, host().size().height),
                  std::pair(window.width, window.height));
        EXPECT_EQ(std::pair(host().position().x, host().position().y), std::pair(window.x, window.y));
    }
}

TEST_F(StartTest, TheTrayKeepsItsShareOfTheWindow) {
    host().resize({2560, 1440});
    frame();
    // Twice the width and height of 1280 by 720 doubles flixel's default scale of 2.
    EXPECT_EQ(FlxG::game->soundTray->_defaultScale, 4);
}

// Every menu, again and again, with the game's own pictures and music.
TEST_F(StartTest, MenusLeaveNothingBehind) {
    auto round = [this] {
        for (const char* menu : {"MainMenuState", "StoryMenuState", "FreeplayState", "TitleState"}) {
            FlxG::switchState(createInstance(Class::resolve(menu)).to<Ref<FlxState>>());
            player->wait(1);
        }
    };
    useAssets();
    player->fps(20);
    // A whole round through the menus must leave nothing, unlike the stages, which are allowed a
    // few objects.
    EXPECT_EQ(leftoversOf(round), Leftovers());
}

// A mod that hangs the title must not lock the player out.
TEST_F(StartTest, AfterAFailedOneModsAreLeftOut) {
    // This note exists while a start is under way and holds the number of the process. One left
    // behind by a process that is gone means that the start failed.
    const std::string note = host().saveFolder() + "/" + ClientPrefs::SAVE_FOLDER + "/starting";
    EXPECT_TRUE(fs::exists(note));
    player->send(platform::EventKind::close); // at the title, which is no failure
    EXPECT_FALSE(fs::exists(note));

    // Plays the part of an earlier run that left its note, then starts the game and tells whether
    // mods were left out.
    const auto startAfter = [&](const std::string& process) {
        write(note, process);
        host().messages.clear();
        startAgain();
        return Paths::areModsOut;
    };
    EXPECT_FALSE(startAfter(std::to_string(getppid()))); // another copy that is starting now
    EXPECT_FALSE(startAfter("999999999"));               // there are no mods
    // The same dead process now counts, because there is a mod to blame. The player gets one
    // message and the mod's picture is no longer found.
    write("mods/images/menuBG.png");
    EXPECT_TRUE(startAfter("999999999"));
    EXPECT_EQ(host().messages.size(), 1u);
    EXPECT_FALSE(Paths::fileExists("images/menuBG.png"));
    ASSERT_TRUE(fs::exists(note));
    // Two seconds in a working menu prove the start good and remove the note. Leaving the mods
    // menu then lets the mods in again.
    FlxG::switchState(make<ModsMenuState>());
    player->wait(2);
    EXPECT_FALSE(fs::exists(note)); // a living menu
    player->press("ESCAPE");
    EXPECT_FALSE(Paths::areModsOut);
    EXPECT_TRUE(Paths::fileExists("images/menuBG.png"));
}

// Nor may one that ends the game before anybody can steer.
TEST_F(StartTest, ScriptsThatEndTheGameAtOnceAreLeftOutNextTime) {
    const std::string note = host().saveFolder() + "/" + ClientPrefs::SAVE_FOLDER + "/starting";
    const auto exitByScript = [] {
        // Lives until the end of the function, so the window is closed with a script's rights and
        // the exit counts as the script's.
        const ScriptRights script(ScriptRights::Of::Script);
        lime::app::Application::current->window->close();
    };
    FlxG::switchState(make<ModsMenuState>());
    player->wait(2);
    // The note is gone before the exit, so if it is there afterwards, the exit has written it.
    ASSERT_FALSE(fs::exists(note));
    exitByScript();
    EXPECT_TRUE(fs::exists(note));
    startAgain();
    FlxG::switchState(make<ModsMenuState>());
    player->wait(2);
    // With one key pressed the player has been able to steer, and the same exit is no longer a
    // failed start.
    player->press("DOWN");
    exitByScript();
    EXPECT_FALSE(fs::exists(note));
}

using StartDeathTest = StartTest;

// In every screen, so that there is no way back.
void failAlways(const char* error) {
    // The signal belongs to the whole game and not to one state, so the error returns in each
    // frame whatever screen is open.
    FlxG::signals->postUpdate->add(Function([=] { raise(error); }));
}

TEST_F(StartDeathTest, AnErrorLeavesAReport) {
    failAlways("The drummer fell asleep");
    // Only the child process runs these frames and dies; the report it writes to the shared folder
    // is read here afterwards.
    EXPECT_EXIT(player->wait(1), testing::ExitedWithCode(1), "");
    std::string report = reportOfThisCrash();
    EXPECT_TRUE(report.starts_with("KavoEngine_2024-01-01_12'")) << report;
    EXPECT_NE(report.find("start_test.cpp (line "), report.npos) << report;
    EXPECT_NE(report.find("\n\nUncaught Error: The drummer fell asleep\n"), report.npos) << report;
}

TEST_F(StartDeathTest, TellsThePlayerEvenWithoutAReport) {
    // With a file in its place the crash folder can't be made, and the dialog can't be run either.
    // What remains is a message box from the game itself.
    write("crash", "a file where the folder should be");
    write("CrashDialog.exe", "no program");
    platform::setLogListener(nullptr);
    auto crash = [] {
        // EXPECT_EXIT compares only the error stream, so standard output is sent there too.
        dup2(STDERR_FILENO, STDOUT_FILENO);           // what the check below reads
        FlxG::state = make<editors::ChartingState>(); // as a fault finds it while it opens
        endWithCrashReport("Again", {});
    };
    EXPECT_EXIT(crash(), testing::ExitedWithCode(1), "Message box \"Error!\"");
}

} // namespace
