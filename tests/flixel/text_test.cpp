/*
 * Measures texts and reads back painted pixels to pin down how FlxText, FlxTypeText and the plain
 * TextField behave. A TestGame stands at the start of each test, before the texts are made. Sizes
 * are read straight after a change, pixels from a frame of the game, and typing is driven by
 * calling update with chosen seconds.
 */
#include "flixel/addons/text/FlxTypeText.h"
#include "openfl/Lib.h"
#include "openfl/text/TextField.h"
#include "support/test_game.h"

#include <gtest/gtest.h>

using namespace flixel;
using flixel::text::FlxText;
using flixel::text::FlxTextBorderStyle;
using Rows = std::vector<std::string>;

// At size 8 each letter of the built-in font is 6 pixels wide and 12 high; 2 free pixels surround a text.
TEST(FlxText, HasItsSizeAtOnce) {
    TestGame game;
    Ref<FlxText> text = make<FlxText>(0, 0, 0, "ab");
    struct Case {
        const char* name;
        std::function<void()> change;
        double width, height;
    };
    // The cases run in order on one text, so each starts from what the one before left. "ab" is 2
    // * 6 + 4 = 16 wide; at size 16 "abcd" is 4 * 12 + 4 = 52. "ab cd" would need 64, so a field
    // of 40 breaks it into two lines, 2 * 24 + 4 = 52 high. An empty text keeps the height of one
    // line.
    const Case cases[] = {
        {"made", [] {}, 16, 16},
        {"longer", [&] { text->text = "abcd"; }, 28, 16},
        {"two lines", [&] { text->text = "abcd\ne"; }, 28, 28},
        {"larger", [&] { text->size = 16; }, 52, 52},
        {"wrapped", [&] { text->text = "ab cd", text->fieldWidth = 40; }, 40, 52},
        {"one line again", [&] { text->fieldWidth = 0; }, 64, 28},
        {"none", [&] { text->text = nullptr; }, 4, 28},
        {"the format's own size", [&] { text->setFormat(nullptr); }, 4, 16},
        {"a border takes no room", [&] { text->borderStyle = FlxTextBorderStyle::OUTLINE; }, 4, 16},
        {"destroyed", [&] { text->destroy(), text->text = "a"; }, 10, 16},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        c.change();
        EXPECT_EQ(text->width, c.width);
        EXPECT_EQ(text->height, c.height);
    }
}

TEST(FlxText, PaintsLettersAndBorder) {
    TestGame game;
    Ref<FlxText> text = game.add(make<FlxText>(10, 10, 0, "|"));
    // Five pixels in a row, one letter per colour. The text stands at 10 and has 2 free pixels, so
    // the row begins at 12 and the stroke is its third pixel, at 14.
    auto shown = [&] { return lettersOf(game.frame(), 12, 17, 5, 1)[0]; };
    EXPECT_EQ(shown(), "KKWKK");
    text->x = 9.7;
    EXPECT_EQ(shown(), "KKWKK"); // not blurred
    text->color = 0x00FF0000;    // its alpha never counts
    EXPECT_EQ(shown(), "KKRKK");
    text->setFormat(nullptr, 8, 0xFF00FF00, "left", FlxTextBorderStyle::OUTLINE, 0xFF0000FF);
    EXPECT_EQ(shown(), "KBGBK");
    // The clip is 5 wide from the text's left edge and so ends after pixel 14: the stroke stays,
    // the border at 15 goes.
    text->clipRect = make<math::FlxRect>(0, 0, 5, 16);
    EXPECT_EQ(shown(), "KBGKK");
    text->clipRect = nullptr;
    text->text = "";
    EXPECT_EQ(shown(), "KKKKK");
}

TEST(FlxText, TellsTheNameOfARegisteredFont) {
    TestGame game;
    Ref<FlxText> text = make<FlxText>();
    text->font = "assets/fonts/vcr.ttf";
    EXPECT_EQ(text->font, "VCR OSD Mono");
    // A font that cannot be found gives back the path it was set to.
    text->font = "mods/fonts/missing.ttf";
    EXPECT_EQ(text->font, "mods/fonts/missing.ttf");
}

TEST(FlxTypeText, TypesAndSkips) {
    TestGame game;
    auto line = make<addons::text::FlxTypeText>(0, 0, 0, "first");
    int completed = 0;
    line->completeCallback = [&] { ++completed; };
    EXPECT_EQ(line->text, "");
    line->start(0.5);
    line->update(0.4);
    EXPECT_EQ(line->text, "");
    line->update(0.7); // 1.1 s: two letters
    EXPECT_EQ(line->text, "fi");
    // Skipping shows the whole text at once, but the callback waits for an update and then comes
    // once, however many updates follow.
    line->skip();
    EXPECT_EQ(line->text, "first");
    EXPECT_EQ(completed, 0);
    line->update(0.1);
    line->update(0.1);
    EXPECT_EQ(completed, 1);
    line->resetText("next");
    line->start(0.5, true);
    // One long update types all four letters and completes; the callback has outlived resetText.
    line->update(10);
    EXPECT_EQ(line->text, "next");
    EXPECT_EQ(completed, 2);
}

TEST(TextField, ShowsItsTextInWindowPixels) {
    TestGame game;
    auto field = make<openfl::text::TextField>();
    // The format is set before the text, since it applies to text that is put in afterwards.
    field->defaultTextFormat = make<openfl::text::TextFormat>(nullptr, 8, 0xFFFF0000);
    field->text = "|";
    field->x = 10, field->y = 10;
    openfl::Lib::current->addChild(field);
    EXPECT_EQ(lettersOf(game.frame(), 12, 17, 5, 1), Rows{"KKRKK"});
    field->textColor = 0xFF00FF00;
    EXPECT_EQ(lettersOf(game.frame(), 12, 17, 5, 1), Rows{"KKGKK"});
}
