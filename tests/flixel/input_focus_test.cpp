/*
 * Clicks and types into buttons, text fields and tabs, and checks who receives the input. The
 * fixture's buttons write their names into one shared string, which grows over a test, so each
 * expectation holds the whole history of clicks. A frame is run after a change of the scene and
 * before the next click, so that the input meets the new state.
 */
#include "flixel/FlxCamera.h"
#include "flixel/addons/ui/FlxUIInputText.h"
#include "flixel/addons/ui/FlxUINumericStepper.h"
#include "flixel/addons/ui/FlxUITabMenu.h"
#include "flixel/input/FlxKeyboard.h"
#include "flixel/input/FlxMouse.h"
#include "flixel/system/frontEnds/FrontEnds.h"
#include "support/test_game.h"

#include <gtest/gtest.h>

using namespace flixel;
using namespace flixel::addons::ui;
using flixel::ui::FlxButton;

struct InputFocusTest : testing::Test {
    Ref<FlxButton> addButton(double x, double y, const char* name) {
        // Names passed in end with a space, which keeps them apart in the joined string. The
        // callback keeps the bare pointer, so a name has to be a literal or live as long as the
        // button.
        return game.add(make<FlxButton>(x, y, name, [this, name] { clicked += name; }));
    }
    TestGame game{400, 300};
    std::string clicked;
};

TEST_F(InputFocusTest, TheTopmostThatShowsIsHit) {
    addButton(10, 10, "below ");
    Ref<FlxButton> above = addButton(50, 10, "above ");
    above->scrollFactor.set(1, 1);
    game.frame();
    // Both buttons cover this place, since the lower one reaches more than 50 to the right. The
    // one added later wins.
    game.click(60, 20);
    EXPECT_EQ(clicked, "above ");
    game.click(20, 20);
    EXPECT_EQ(clicked, "above below ");
    above->active = false; // rests, like a screen below a question
    game.frame();
    game.click(60, 20);
    EXPECT_EQ(clicked, "above below below ");
}

TEST_F(InputFocusTest, PlacesAreThoseOfTheCameraThatDraws) {
    // At zoom 2 the 200 pixels show 100 of the game. The view's middle is (1100, 100), so its top
    // left corner is (1050, 50).
    Ref<FlxCamera> camera = FlxG::cameras->add(make<FlxCamera>(200, 100, 200, 200, 2), false);
    camera->bgColor = 0;
    camera->scroll.set(1000, 0);
    Ref<FlxButton> button = addButton(1050, 50, "seen ");
    button->scrollFactor.set(1, 1);
    button->camera = camera;
    addButton(200, 100, "below "); // a lower camera
    game.frame();
    game.click(205, 105); // the camera shows (1050, 50) at its top left corner
    EXPECT_EQ(clicked, "seen ");
    // Here the button would lie if only the scroll were taken off: (1050 - 1000, 50) is (50, 50).
    game.click(100, 60);
    EXPECT_EQ(clicked, "seen ");
}

TEST_F(InputFocusTest, WhoTypesHasAllKeysUntilTheyAreReleased) {
    Ref<FlxUIInputText> field = game.add(make<FlxUIInputText>(10, 10, 100));
    int heard = 0;
    FlxG::stage->addEventListener("keyDown", [&] { ++heard; });
    game.frame();
    EXPECT_FALSE(game.host().textInput);
    game.click(20, 15);
    EXPECT_TRUE(field->hasFocus && game.host().textInput);
    game.type("a b");
    game.down("ENTER");
    game.frame();
    EXPECT_FALSE(field->hasFocus || game.host().textInput);
    // ENTER ended the typing and is still held down, but it belongs to the field until its
    // release. Only the next press reaches the game.
    EXPECT_FALSE((*FlxG::keys->pressed)["ENTER"]);
    game.up("ENTER");
    EXPECT_EQ(heard, 0);
    game.down("ENTER");
    game.frame();
    EXPECT_TRUE((*FlxG::keys->pressed)["ENTER"]);
    EXPECT_EQ(field->text, "a b");
}

TEST_F(InputFocusTest, AHiddenPageLosesTheKeys) {
    Ref<FlxUITabMenu> menu = make<FlxUITabMenu>(nullptr, FlxUITabMenu::tabs({"One", "Two"}));
    Ref<FlxUI> page = make<FlxUI>(nullptr, menu);
    page->name = "One";
    Ref<FlxUINumericStepper> stepper = page->add(make<FlxUINumericStepper>(10, 10, 1, 5, 0, 50));
    menu->addGroup(page);
    game.add(menu);
    game.frame();
    game.click(15, 35);
    game.type("9");
    // The field now holds 59 or 95, but the value changes only when the field loses the focus.
    // Either number is then cut to the upper bound of 50.
    EXPECT_EQ(stepper->value, 5);
    menu->selected_tab = 1;
    game.frame();
    EXPECT_FALSE(stepper->text_field->hasFocus);
    EXPECT_EQ(stepper->value, 50); // what was typed counts, within the bounds
    EXPECT_EQ(menu->selected_tab_id, "Two");
    // With two tabs the last index is 1, so 2 selects none.
    menu->selected_tab = 2;
    EXPECT_EQ(menu->selected_tab, -1);
}
