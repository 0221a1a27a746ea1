#pragma once

#include "Player.h"

#include "flixel/FlxG.h"
#include "flixel/FlxGame.h"

// A game with an empty screen and a save slot, for a Player.
void openBlankGame(int width, int height);

// Such a game, whose pictures can be looked at frame by frame.
//
//     TestGame game(64, 48);
//     game.add(make<FlxSprite>(10, 10, picture));
//     EXPECT_EQ(game.frame().pixel(12, 12), 0xFFFF0000);
class TestGame : public Player {
  public:
    // One pixel of the window for each of the game.
    explicit TestGame(int width = 64, int height = 48);

    // Runs one frame and gives what the window shows.
    const platform::Image& frame();
    void frames(int count);
    // Onto the present screen.
    template <class T> Ref<T> add(const Ref<T>& object) { return flixel::FlxG::state->add(object); }

  private:
    platform::Image picture;
};

// A picture drawn with letters, row by row: "R" red, "G" green,
// "B" blue, "W" white, "K" black, "." transparent.
Ref<openfl::display::BitmapData> bitmapOf(std::initializer_list<const char*> rows);
// The same letters for what is shown in a box of a picture; "?" for every other colour.
std::vector<std::string> lettersOf(const platform::Image& picture, int x, int y, int width, int height);
