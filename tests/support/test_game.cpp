#include "support/test_game.h"

#include "flixel/FlxState.h"
#include "openfl/Lib.h"

using namespace flixel;

platform::HeadlessHost& TestGame::host() {
    static platform::HeadlessHost host;
    return host;
}

void TestGame::openWindow(int width, int height) {
    using lime::app::Application;
    platform::setHost(&host());
    if (!Application::current) make<Application>()->open({});
    platform::Size size = host().size();
    if (size.width != width || size.height != height) host().resize({width, height});
    FlxG::stage = make<openfl::display::Stage>();
    FlxG::stage->addChild(openfl::Lib::current = make<openfl::display::Sprite>());
}

TestGame::TestGame(int width, int height) {
    openWindow(width, height);
    openfl::Lib::current->addChild(make<FlxGame>(width, height, classFor<FlxState>()));
    lime::app::Application::current->beforePresent = [this](platform::Renderer& renderer) { picture = renderer.read(); };
    frame(); // the first screen comes in the first frame
}

TestGame::~TestGame() {
    FlxG::state->destroy();
    FlxG::state = nullptr;
    lime::app::Application::current->beforePresent = nullptr;
}

const platform::Image& TestGame::frame() {
    lime::app::Application::current->frame();
    return picture;
}

void TestGame::frames(int count) {
    while (count-- > 0) frame();
}

static constexpr std::pair<char, uint32_t> letters[] = {{'R', 0xFFFF0000}, {'G', 0xFF00FF00}, {'B', 0xFF0000FF},
                                                        {'W', 0xFFFFFFFF}, {'K', 0xFF000000}, {'.', 0x00000000}};

Ref<openfl::display::BitmapData> bitmapOf(std::initializer_list<const char*> rows) {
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
            char found = '?';
            for (auto [letter, colour] : letters)
                if (picture.pixel(column, row) == colour) found = letter;
            text += found;
        }
    }
    return rows;
}
