/*
 * Checks the menu widgets with the game's real pictures: how Alphabet lays out, aligns and moves
 * text, how a checkbox follows its row, how a week title flashes and what a menu character falls
 * back to. Moving widgets are added to the current state, so that the simulated player's waiting
 * and frames update them. The others are examined right after they are made or changed.
 */
#include "game/game_test.h"
#include "settings/Paths.h"
#include "widgets/AttachedText.h"
#include "widgets/CheckboxThingie.h"
#include "widgets/MenuCharacter.h"
#include "widgets/MenuItem.h"

namespace {

// With the pictures of the game.
struct WidgetsTest : GameTest {
    WidgetsTest() { useAssets(); }
};

TEST_F(WidgetsTest, TextStandsInRows) {
    // Spaces and tabs make no letters, and "_" is a space only in bold text. A typed backslash
    // with n breaks the row like a real line break. Long text wraps unless it is bold, even
    // without spaces to break at. A letter without an animation shows up as "null".
    struct {
        const char* text;
        bool bold;
        int letters, rows;
        const char* animations;
    } cases[] = {
        {"", true, 0, 0, ""},
        {"  ", true, 0, 0, ""},
        {"\n", true, 0, 1, ""},
        {"aB\n", true, 2, 2, "a bold,b bold"},
        {"a\\n\\nB", false, 2, 3, "a lowercase,b uppercase"},
        {"_=.", true, 2, 1, nullptr}, // the sheet lacks one: it comes from a font
        {"\t日.", true, 2, 1, "question bold,period bold"},
        {"_Á7", false, 3, 1, "_ normal,á uppercase,7 normal"},
        {"İyi", false, 3, 1, "null,y lowercase,i lowercase"},
        {"a very long text that has to go on below", false, 31, 2, nullptr},
        {"a very long text that has to go on below", true, 31, 1, nullptr},
        {"とても長くて次の行に続かなければならない文章です。", false, 25, 2, nullptr},
    };
    for (auto [text, bold, letters, rows, animations] : cases) {
        Ref<Alphabet> shown = make<Alphabet>(10, 20, text, bold);
        EXPECT_EQ(shown->letters.length, letters) << text;
        EXPECT_EQ(shown->rows, rows) << text;
        auto playing = [](const Ref<AlphaCharacter>& letter) { return letter->animation->name; };
        // A null pointer in the table means that the names aren't compared.
        if (animations) EXPECT_EQ(shown->letters.map(playing).join(","), animations);
    }
    Ref<Alphabet> text = make<Alphabet>(0, 0, "a  a", true);
    double letter = text->letters[0]->width;
    // Two spaces of 28 each.
    EXPECT_EQ(text->letters[1]->x, letter + 56);
    text->text = "b";
    EXPECT_EQ(text->members.length, 1); // the old letters have left
}

TEST_F(WidgetsTest, RowsStayAlignedWhateverTheScale) {
    Ref<Alphabet> text = make<Alphabet>(0, 0, "AAAA\nA", true);
    text->setAlignmentFromString(" Center ");
    for (double scale : {1., 0.5, 2.}) {
        text->scaleX = scale;
        text->scaleY = scale;
        // Letters 0 to 3 form the first row, and letter 4 stands alone in the second.
        for (int first : {0, 4}) {
            int last = first == 0 ? 3 : 4;
            auto edge = [&](int i) { return text->letters[i]->x - text->letters[i]->alignOffset; };
            double width = text->letters[last]->width;
            // Centred on x = 0, a row reaches as far to the left as to the right, at each scale.
            EXPECT_NEAR(edge(first), -(edge(last) + width), 1e-6) << scale;
            double drawn = text->letters[first]->offset.x - text->letters[first]->alignOffset;
            // The offset has to follow the scale: a letter 40 wide at scale 0.5 is 20 wide and
            // needs an offset of 10, or it would be drawn beside its box.
            EXPECT_NEAR(drawn, (text->letters[first]->frameWidth - width) / 2, 1e-6);
        }
    }
}

TEST_F(WidgetsTest, TextsGlideToTheirPlaceAndAnimateOnlyInSight) {
    Ref<Alphabet> text = FlxG::state->add(make<Alphabet>(90, 320, "A", true));
    text->isMenuItem = true;
    text->targetY = 2;
    player->wait(2);
    // Each row down adds 20 to x and 156 to y: 90 + 2 * 20 = 130 and 320 + 2 * 156 = 632.
    EXPECT_EQ(text->x, 130);
    EXPECT_EQ(text->y, 632);
    EXPECT_EQ(text->letters[0]->y, 632);

    auto frame = [&] { return text->letters[0]->animation->frameIndex; };
    auto moves = [&] {
        int before = frame();
        player->wait(0.15);
        return frame() != before;
    };
    EXPECT_TRUE(moves());
    // Row 100 is far below the screen. Snapping skips the glide, during which the text would still
    // be in sight.
    text->targetY = 100;
    text->snapToPosition();
    player->wait(0.1);
    EXPECT_FALSE(moves());
    text->targetY = 0;
    text->snapToPosition();
    player->wait(0.1);
    EXPECT_TRUE(moves());
}

TEST_F(WidgetsTest, BoxesFollowTheirRowAndTheirValue) {
    Ref<Alphabet> row = make<Alphabet>(200, 100, "Row", true);
    Ref<CheckboxThingie> box = FlxG::state->add(make<CheckboxThingie>(0, 0, true));
    box->sprTracker = row;
    // A box that starts out checked shows it at once, without the animation of being ticked.
    EXPECT_EQ(box->animation->name, "checked");
    struct {
        bool value;
        const char *moving, *resting;
    } steps[] = {
        {true, "checked", "checked"}, {false, "unchecking", "unchecked"}, {true, "checking", "checked"}};
    for (auto [value, moving, resting] : steps) {
        box->daValue = value;
        EXPECT_EQ(box->animation->name, moving);
        player->wait(1);
        EXPECT_EQ(box->animation->name, resting);
    }
    // The box keeps 130 to the left of its row and 30 below its top, although the row itself was
    // never added to the state.
    EXPECT_EQ(box->x, 70);
    EXPECT_EQ(box->y, 130);
}

TEST_F(WidgetsTest, WeekTitlesFlashOnlyWhenChosen) {
    // The title is made while frames are slow, and still has to flash at the right pace once they
    // are fast.
    player->fps(10); // a slow start
    frame();
    Ref<MenuItem> title = FlxG::state->add(make<MenuItem>(0, 0, "week1"));
    player->fps(60);
    // Counts the white frames among the next 60: every one at rest, half of them while flashing.
    auto colours = [&] {
        int white = 0;
        for (int i = 0; i < 60; ++i) frame(), white += title->color == int(FlxColor::WHITE);
        return white;
    };
    EXPECT_EQ(colours(), 60);
    EXPECT_NEAR(title->y, 480, 0.1);
    title->startFlashing();
    EXPECT_EQ(colours(), 30);
}

TEST_F(WidgetsTest, MenuCharactersWithoutAFileAreTheDefaultOne) {
    write("mods/images/menucharacters/odd.json", R"({"image": "Menu_BF", "flipX": "true", "scale": 0.5})");
    write("mods/images/menucharacters/broken.json", "{");
    // A missing file gives the default character, and so does a path that leads out of the folder.
    // A file that can't be parsed, or an empty name, hides the character. In odd, the text "true"
    // is no real true, so nothing is flipped, and without a confirm animation it has none to play.
    struct {
        const char* name;
        bool visible, confirms;
        double scale;
    } cases[] = {{"gone", true, true, 1},     {"", false, false, 1},           {"odd", true, false, 0.5},
                 {"broken", false, false, 1}, {"../../../out", true, true, 1}, {"bf", true, true, 1}};
    Ref<MenuCharacter> character = make<MenuCharacter>(0, "dad");
    for (auto [name, visible, confirms, scale] : cases) {
        character->changeCharacter(name);
        // The name asked for is kept even when the default is shown.
        EXPECT_EQ(character->character, name);
        EXPECT_EQ(character->visible, visible) << name;
        EXPECT_EQ(character->hasConfirmAnimation, confirms) << name;
        EXPECT_EQ(character->scale.x, scale) << name;
        EXPECT_FALSE(character->flipX);
    }
    write("mods/Mine/images/menucharacters/bf.json", R"({"image": "Menu_BF", "scale": 2})");
    Paths::currentModDirectory = "Mine";
    // The name is the same as before, but the mod has changed, so the file must be looked up
    // again.
    character->changeCharacter("bf");
    EXPECT_EQ(character->scale.x, 2);
}

} // namespace
