/*
 * Plays short films through the video handler inside a running game, and some directly through the
 * platform's film. The fixture copies a film into the test's folder, counts how often the finish
 * callback runs, and lets frames pass until a condition holds or the time is up. Most checks
 * therefore pair the handler's own state with that count: a film that ends, fails or is skipped
 * reports once, one that is stopped or leaves with its screen doesn't report.
 */
#include "game/game_test.h"
#include "platform/film/film.h"
#include "platform/headless_host.h"
#include "vlc/MP4Handler.h"

#include <chrono>
#include <thread>

namespace fs = std::filesystem;
using vlc::MP4Handler;

namespace {

const fs::path FILM = "tests/scenarios/film/mods/videos/lantern.mp4";

// 1.6 seconds in which a square moves to the right.
class FilmTest : public GameTest {
  protected:
    // The base class has already changed into the temporary folder, so the source needs the folder
    // the test started in, while PATH is relative to the new one.
    FilmTest() { fs::copy(startFolder / FILM, PATH); }

    Ref<MP4Handler> start(const char* path) {
        Ref<MP4Handler> film = make<MP4Handler>();
        film->finishCallback = [this] { ++ends; };
        film->playVideo(path);
        return film;
    }
    // At most so many seconds.
    void runUntil(const std::function<bool()>& isReached, double seconds) {
        // The condition is asked before each frame, so no frame runs if it already holds. Reaching
        // the limit isn't an error here; callers check afterwards what they waited for.
        for (double time = 0; time < seconds && !isReached(); time += FlxG::elapsed) frame();
    }
    bool isShown(const Ref<MP4Handler>& film) const { return FlxG::game->contains(film); }

    // What stands for something else in addresses is part of a name here.
    static constexpr const char* PATH = "night #3 100%25?.mp4";
    // Counts over the whole test, for whichever film was started with start().
    int ends = 0;
};

TEST_F(FilmTest, RunsToItsEndAndGoes) {
    Ref<MP4Handler> film = start(PATH);
    runUntil([&] { return film->time > 300; }, 10);
    ASSERT_TRUE(film->isPlaying);
    EXPECT_EQ(film->videoWidth, 428);
    // The two looks at the same pixel are about 900 ms apart and both before the end at 1600, so
    // the moving square must have changed it.
    const int before = film->bitmapData->getPixel32(300, 120);
    runUntil([&] { return film->time > 1200; }, 5);
    EXPECT_NE(film->bitmapData->getPixel32(300, 120), before);
    runUntil([&] { return ends > 0; }, 5);
    frame();
    EXPECT_EQ(ends, 1);
    EXPECT_FALSE(isShown(film));
    EXPECT_TRUE(film->isDisposed);
}

TEST_F(FilmTest, MayBeOfAnotherKindThanItsNameTells) {
    fs::copy(startFolder / FILM.parent_path() / "orange.ts", "orange.mp4");
    const Ref<MP4Handler> film = start("orange.mp4");
    runUntil([&] { return ends > 0; }, 12);
    EXPECT_TRUE(film->initComplete);
}

TEST_F(FilmTest, PausesWithTheWindowAndIsSkippedByKeys) {
    Ref<MP4Handler> film = start(PATH);
    runUntil([&] { return film->time > 300; }, 10);
    FlxG::signals->focusLost->dispatch();
    FlxG::signals->focusLost->dispatch(); // sets the state, doesn't turn it around
    // A condition that never holds makes this a plain wait of 0.3 seconds.
    runUntil([&] { return false; }, 0.3);
    const int stopped = film->time;
    press("SPACE"); // not while it stands
    runUntil([&] { return false; }, 0.3);
    // Let go again, so that the press after the pause is a new one.
    press("SPACE", false);
    EXPECT_EQ(film->time, stopped);
    EXPECT_EQ(ends, 0);

    FlxG::signals->focusGained->dispatch();
    runUntil([&] { return film->time > stopped; }, 5);
    press("SPACE");
    frame();
    EXPECT_EQ(ends, 1);
}

TEST_F(FilmTest, EndsAsIfItHadRunWhenThereIsNothingToSee) {
    write("letter.mp4", "Dear Captain, this is no film.");
    // A streaming manifest is a valid text, but it only names media that lie elsewhere. It has to
    // fail like the letter and the missing file.
    write("list.mp4", R"(<MPD xmlns="urn:mpeg:dash:schema:mpd:2011" type="static"><Period><AdaptationSet>
        <Representation><BaseURL>http://localhost:1/</BaseURL></Representation></AdaptationSet></Period></MPD>)");
    for (const char* path : {"letter.mp4", "missing.mp4", "list.mp4"}) {
        // Count and log start afresh for each path, or the error of one film would pass for that
        // of the next.
        ends = 0;
        Ref<MP4Handler> film = start(path);
        runUntil([&] { return ends > 0; }, 12);
        EXPECT_EQ(ends, 1) << path;
        EXPECT_FALSE(isShown(film));
        EXPECT_NE(log.find("settin' path: "_s.std() + path), std::string::npos);
        EXPECT_NE(log.find("VLC ERROR"), std::string::npos) << path;
        log.clear();
    }
}

TEST_F(FilmTest, PlaysAgainAfterItWasStopped) {
    Ref<MP4Handler> film = start(PATH);
    // Playing a second time right after the start must not count as an end either.
    film->play(film->checkFile(PATH));
    for (int i = 0; i < 2; ++i) {
        runUntil([&] { return film->time > 300; }, 10);
        EXPECT_TRUE(film->isPlaying);
        EXPECT_GT(film->getFPS(), 0);
        film->stop();
        EXPECT_FALSE(film->isPlaying);
        frame();
        // Without this the old time could already be above 300, and the next round would not wait
        // for the film to run again.
        film->time = 0;
        film->play();
    }
    EXPECT_EQ(ends, 0);
    film->finishVideo();
}

TEST_F(FilmTest, HidesTheGameOnlyWhereAndWhileItIsShown) {
    constexpr unsigned GAME = 0xFF00FF00;
    FlxG::camera->bgColor = GAME;
    // A pixel near the lower right of the 1280 by 720 window: a film of full size covers it, one
    // of 640 by 360 leaves it free.
    const auto corner = [&] { return player->picture().pixel(1270, 710); };
    Ref<MP4Handler> film = make<MP4Handler>();
    film->finishCallback = [this] { ++ends; };
    runUntil([] { return false; }, 11); // it isn't wanted yet
    EXPECT_EQ(corner(), GAME);
    film->playVideo(PATH);
    runUntil([&] { return film->isPlaying; }, 10);
    EXPECT_NE(corner(), GAME);
    film->width = 640, film->height = 360;
    EXPECT_EQ(corner(), GAME);
    film->dispose();
    EXPECT_FALSE(isShown(film));
    // The film is already disposed here. Over both calls the callback may run only once.
    film->finishVideo();
    EXPECT_EQ(ends, 1);
}

// Players hear films: there they keep to their own clock, and so does this test.
TEST(Film, PlaysByItselfWhereItIsHeard) {
    struct Desktop : platform::HeadlessHost {
        bool wantsSoundDevice() const override { return true; }
    } desktop;
    platform::setHost(&desktop);
    const std::unique_ptr<platform::Film> film = platform::Film::open(FILM, false);
    film->play();
    platform::Image picture;
    int pictures = 0;
    // Relies on the order of the states: one that comes after ended leaves the loop too, which is
    // why the state is checked again below.
    while (film->state() < platform::Film::State::ended) {
        pictures += film->takePicture(picture);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    // The host lives on this function's stack, so the platform must let go of it before the
    // function returns.
    platform::setHost(nullptr);
    EXPECT_EQ(film->state(), platform::Film::State::ended);
    EXPECT_EQ(film->length(), 1600);
    EXPECT_GT(pictures, 0);
}

TEST_F(FilmTest, OnlySomeAreOpenAtOnce) {
    std::vector<std::unique_ptr<platform::Film>> films;
    // The failed attempt is stored as well, as a null at the end. Fewer than 20 entries therefore
    // mean at most 18 open films, and the limit of 100 only keeps the loop finite.
    do films.push_back(platform::Film::open(PATH, false));
    while (films.back() && films.size() < 100);
    EXPECT_LT(films.size(), 20u);
    // Closing them must give their places back, so that one can be opened again.
    films.clear();
    EXPECT_TRUE(platform::Film::open(PATH, false));
}

TEST_F(FilmTest, GoesWithItsScreen) {
    Ref<MP4Handler> film = start(PATH);
    frame();
    FlxG::switchState(make<FlxState>());
    runUntil([&] { return !isShown(film); }, 2);
    EXPECT_FALSE(isShown(film));
    EXPECT_EQ(ends, 0);
    EXPECT_TRUE(film->isDisposed);
}

} // namespace
