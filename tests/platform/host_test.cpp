/*
 * Checks the platform layer around the pictures: the simulated host with its clock and dialogs,
 * the ages of events, the pace of frames, the codes of keys, the text of message boxes and the end
 * of forked copies. Most tests hand in moments or texts and compare exact results, so nothing
 * waits for real time. Times are in microseconds unless noted.
 */
#include "platform/background.h"
#include "platform/frame_pacer.h"
#include "platform/keys.h"
#include "platform/window/event_ages.h"
#include "platform/window/message_box.h"
#include "platform/window/sdl_codes.h"
#include "support/windowed_host.h"

#include <epoxy/gl.h>
#include <gtest/gtest.h>

#include <csignal>
#include <filesystem>
#include <set>

using namespace platform;

TEST(HeadlessHost, DeliversEventsAtTheirTimesBetweenFrames) {
    HeadlessHost host;
    host.setFrameRate(100);
    host.inject(20'000, {.kind = EventKind::keyUp, .code = 4});
    host.inject(12'345, {.kind = EventKind::keyDown, .code = 1});
    host.inject(12'345, {.kind = EventKind::keyUp, .code = 2});
    host.inject(-5, {.kind = EventKind::keyDown, .code = 0});
    std::vector<std::pair<std::int64_t, int>> seen; // code of the event, -1 for a frame
    // nextEvent() moves the clock to whatever is due next and returns nothing when that is a
    // frame. At 100 frames a second these come every 10'000.
    while (host.now() < 40'000) {
        std::optional<Event> event = host.nextEvent();
        if (event) EXPECT_EQ(event->time, host.now());
        seen.emplace_back(host.now(), event ? event->code : -1);
        if (event && event->code == 2) host.inject(0, {.kind = EventKind::keyUp, .code = 3}); // at once
        if (host.now() == 30'000) host.setFrameRate(200);
    }
    // The event for -5 comes at 0, as the clock does not run backwards. Equal moments keep the
    // order of injection, and at 20'000 the event precedes the frame. The new rate counts from the
    // frame at 30'000, so the next one comes at 35'000.
    EXPECT_EQ(seen, (std::vector<std::pair<std::int64_t, int>>{{0, 0},
                                                               {10'000, -1},
                                                               {12'345, 1},
                                                               {12'345, 2},
                                                               {12'345, 3},
                                                               {20'000, 4},
                                                               {20'000, -1},
                                                               {30'000, -1},
                                                               {35'000, -1},
                                                               {40'000, -1}}));
}

TEST(HeadlessHost, ShowsPicturesWithoutADisplay) {
    WindowedHost host(320, 200);
    host.resize({500, 400});
    EXPECT_EQ(host.nextEvent()->kind, EventKind::resize);
    glViewport(0, 0, 500, 400);
    glClearColor(1, 0.5, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT);
    unsigned char pixel[4] = {};
    // This corner lies outside the first 320 by 200 pixels, so it shows that the surface has grown
    // with the window.
    glReadPixels(499, 399, 1, 1, GL_RGBA, GL_UNSIGNED_BYTE, pixel);
    EXPECT_EQ(pixel[0], 255);
    EXPECT_NEAR(pixel[1], 128, 1);
    EXPECT_EQ(pixel[2], 0);
    host.present();
}

TEST(HeadlessHost, KeepsItsDealingsToItself) {
    std::string folder;
    {
        HeadlessHost host;
        folder = host.saveFolder();
        EXPECT_TRUE(std::filesystem::is_empty(folder));
        // Answers are used up in turn. The second question finds none left and counts as refused,
        // but is still recorded.
        host.answers = {true};
        EXPECT_TRUE(host.ask("Quit?", "Game"));
        EXPECT_FALSE(host.ask("Really?", "Game"));
        EXPECT_EQ(host.messages.at(1).text, "Really?");

        for (const char* address : {"https://a.b/?x=`id`", "HTTP://a.b"})
            EXPECT_TRUE(host.openAddress(address));
        for (const char* address :
             {"", "file:///etc/passwd", "ftp://a", "--help", "https:/a", "javascript:http://"})
            EXPECT_FALSE(host.openAddress(address)) << address;
        EXPECT_EQ(host.addresses.size(), 2u);
    }
    EXPECT_FALSE(std::filesystem::exists(folder));
}

TEST(EventAges, AreTakenFromClocksOfThisMachineOnly) {
    // The moment is in milliseconds and 32 bits wide, the clock in microseconds. In the first case
    // 5'016'700 - 5'000'500 = 16'200.
    struct {
        std::uint32_t moment;
        std::int64_t clock, age;
    } const cases[] = {
        {5000, 5'016'700, 16'200}, // it was about the middle of that millisecond
        {5000, 5'000'100, 0},      {4'294'967'290, 4'294'967'306'500, 16'000}, // the count has started over
        {5100, 5'000'000, 0},                                                  // to come
        {5000, 900'000'000, 0},                                                // nobody waits so long
    };
    for (const auto& [moment, clock, age] : cases) EXPECT_EQ(ageOf(moment, clock), age) << clock;
}

TEST(FramePacer, HoldsTheRateAndMakesUpForNothing) {
    FramePacer pacer;
    pacer.setRate(100);
    pacer.beginFrame(12'000); // 2 ms late: the next one is due in time
    EXPECT_EQ(pacer.due(), 20'000);
    // The frames missed meanwhile are dropped: the next is due one interval after this one, not at
    // 30'000.
    pacer.beginFrame(500'000); // after a load
    EXPECT_EQ(pacer.due(), 510'000);
    // Rates that give no usable interval end up as 10. NaN is among them because comparisons with
    // it are false, which a plain lower limit can miss.
    for (double rate : {0.0, -5.0, std::nan("")}) {
        pacer.setRate(rate);
        EXPECT_EQ(pacer.rate(), 10) << rate;
    }
}

TEST(Keys, HaveOneNameAndOneCode) {
    for (auto names : {keyNames(), gamepadNames()}) {
        std::set<std::string_view> texts;
        std::set<int> codes;
        for (auto& [name, code] : names) {
            // insert() reports false for a text that is already there, so a duplicate is named in
            // the failure.
            EXPECT_TRUE(texts.insert(name).second) << name;
            EXPECT_TRUE(codes.insert(code).second) << code;
        }
    }
    EXPECT_EQ(keyCode("QUOTE"), 222);
    EXPECT_EQ(keyCode("quote"), unknownCode);
    // A code without a name gives a view with no data at all, not just an empty text.
    EXPECT_EQ(keyName(108).data(), nullptr);
    EXPECT_EQ(gamepadCode("RIGHT_STICK_DIGITAL_LEFT"), 41);
}

// Every key that has a name can be pressed.
TEST(Keys, OfTheDesktopReachEveryName) {
    const WindowedHost host(320, 200); // without one there are no keys
    std::set<int> reached;
    for (int place = 0; place < SDL_NUM_SCANCODES; place++) {
        // Pairs each place with the letter that the current layout puts there, as a real key press
        // would.
        SDL_Keysym key{SDL_Scancode(place), SDL_GetKeyFromScancode(SDL_Scancode(place))};
        if (std::optional<int> code = codeOf(key)) reached.insert(*code);
    }
    for (auto& [name, code] : keyNames())
        if (code > 0) EXPECT_TRUE(reached.contains(code)) << name;

    struct {
        SDL_Scancode place;
        SDL_Keycode letter;
        std::string_view name;
    } cases[] = {
        {SDL_SCANCODE_Q, SDLK_a, "A"},           // French
        {SDL_SCANCODE_1, SDLK_AMPERSAND, "ONE"}, // French
        {SDL_SCANCODE_D, 0x432, "D"},            // Russian
        {SDL_SCANCODE_MINUS, 0xDF, "MINUS"},     // German
        {SDL_SCANCODE_KP_ENTER, SDLK_KP_ENTER, "ENTER"},
    };
    for (auto& [place, letter, name] : cases) EXPECT_EQ(keyName(codeOf({place, letter}).value_or(0)), name);
}

TEST(MessageBox, LeavesRoomForItsButtons) {
    EXPECT_EQ(inBox("a\r\nb\n"), "a\nb\n");
    // 100 characters but 101 bytes, as ö takes two. The break after exactly 100 shows that
    // characters are counted and none is torn apart.
    const std::string word(40, 'w'), letters = std::string(99, '-') + "ö";
    EXPECT_EQ(inBox(word + " " + word + " " + word), word + " " + word + "\n" + word);
    EXPECT_EQ(inBox(letters + letters), letters + "\n" + letters);

    std::string list = "first";
    for (int i = 2; i <= 75; ++i) list += "\n" + std::to_string(i);
    // Of 76 lines the first 20 and the last 3 stay, and one line tells of the 76 - 23 = 53
    // between. These 24 lines have 23 breaks, and the question at the end survives.
    const std::string cut = inBox(list + "\nYes or no?");
    EXPECT_EQ(std::ranges::count(cut, '\n'), 23);
    EXPECT_TRUE(cut.starts_with("first\n2\n"));
    EXPECT_TRUE(cut.ends_with("\n20\n... and 53 more lines, see the log\n74\n75\nYes or no?")) << cut;
}

// As those do that show message boxes when the desktop ends.
TEST(HostDeathTest, CopiesOfTheGameEndWithoutItsThreads) {
    // Makes sure that there is a background thread. A fork takes along the calling thread alone,
    // so the copy must not wait for the others when it ends.
    platform::runInBackground([] {});
    EXPECT_EXIT(std::exit(0), testing::ExitedWithCode(1), "");
    const auto before = std::signal(SIGTERM, [](int) {}); // SDL's does no more than to remember it
    // The copy inherits a handler that does nothing and must die of the signal all the same.
    EXPECT_EXIT(std::raise(SIGTERM), testing::KilledBySignal(SIGTERM), "");
    std::signal(SIGTERM, before);
}
