#pragma once

#include "flixel/FlxG.h"
#include "flixel/FlxGame.h"
#include "lime/app/Application.h"
#include "platform/headless_host.h"

// A whole game without a display: an empty screen, its pictures, and a clock that moves frame by frame. All tests
// share one window, since it takes longest to make.
//
//     TestGame game(64, 48);
//     game.add(make<FlxSprite>(10, 10, picture));
//     EXPECT_EQ(game.frame().pixel(12, 12), 0xFFFF0000);
class TestGame {
  public:
    // One pixel of the window for each of the game.
    explicit TestGame(int width = 64, int height = 48);
    ~TestGame();

    // Runs one frame and gives what the window shows.
    const platform::Image& frame();
    void frames(int count);
    // Onto the present screen.
    template <class T> Ref<T> add(const Ref<T>& object) { return flixel::FlxG::state->add(object); }

    static platform::HeadlessHost& host();
    // An empty stage in a window of this size, for tests that make their own game.
    static void openWindow(int width, int height);

  private:
    platform::Image picture;
};

// A picture drawn with letters, row by row: "R" red, "G" green, "B" blue, "W" white, "K" black, "." transparent.
Ref<openfl::display::BitmapData> bitmapOf(std::initializer_list<const char*> rows);
// The same letters for what is shown in a box of a picture; "?" for every other colour.
std::vector<std::string> lettersOf(const platform::Image& picture, int x, int y, int width, int height);
