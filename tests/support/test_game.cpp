/*
 * Opens a game on a blank state and turns its frames into pictures that tests can compare as text.
 * The hook set in the TestGame constructor reads the renderer into picture before a frame is
 * presented, and frame() hands that member out. bitmapOf and lettersOf share one letter table.
 */
#include "support/test_game.h"

#include "flixel/FlxState.h"
#include "flixel/util/FlxSave.h"
#include "openfl/Lib.h"
#include "openfl/utils/Assets.h"

using namespace flixel;

void openBlankGame(int width, int height) {
    using lime::app::Application;
    // An Application that is already current is kept and opened again at the new size.
    if (!Application::current) make<Application>();
    Application::current->open({.width = width, .height = height});
    openfl::utils::Assets::registerLibraries();
    FlxG::save = make<util::FlxSave>();
    FlxG::save->bind("test", "test");
    openfl::Lib::current->addChild(make<FlxGame>(width, height, classFor<FlxState>()));
}

TestGame::TestGame(int width, int height) : Player([=] { openBlankGame(width, height); }) {
    lime::app::Application::current->beforePresent = [this](platform::Renderer& renderer) {
        picture = renderer.read();
    };
    frame(); // the first screen comes in the first frame
}

// The reference is to the one member, so the next frame overwrites it: copy the picture to compare
// two frames.
const platform::Image& TestGame::frame() {
    Player::frame();
    return picture;
}

void TestGame::frames(int count) {
    while (count-- > 0) frame();
}

static constexpr std::pair<char, uint32_t> letters[] = {{'R', 0xFFFF0000}, {'G', 0xFF00FF00},
                                                        {'B', 0xFF0000FF}, {'W', 0xFFFFFFFF},
                                                        {'K', 0xFF000000}, {'.', 0x00000000}};

Ref<openfl::display::BitmapData> bitmapOf(std::initializer_list<const char*> rows) {
    // The first row sets the width, so one must exist and none may be longer: {"RG", "B"} makes 2
    // by 2 and never sets pixel (1, 1).
    platform::Image image(int(std::string_view(*rows.begin()).size()), int(rows.size()));
    int y = 0;
    for (const char* row : rows) {
        for (int x = 0; row[x]; ++x)
            for (auto [letter, colour] : letters)
                if (letter == row[x]) image.setPixel(x, y, colour);
        ++y;
    }
    return make<openfl::display::BitmapData>(std::move(image));
}

std::vector<std::string> lettersOf(const platform::Image& picture, int x, int y, int width, int height) {
    std::vector<std::string> rows;
    for (int row = y; row < y + height; ++row) {
        std::string& text = rows.emplace_back();
        for (int column = x; column < x + width; ++column) {
            // Colours must match exactly, alpha included: 0xFFFE0000 stays '?'.
            char found = '?';
            for (auto [letter, colour] : letters)
                if (picture.pixel(column, row) == colour) found = letter;
            text += found;
        }
    }
    return rows;
}
