/*
 * Checks which pixels of a bar are filled for a direction, a value, a number of steps or a watched
 * variable of a parent. Each test draws a real frame and turns the bar's pixels into letters, so
 * the expected strings are what a player would see.
 */
#include "flixel/ui/FlxBar.h"
#include "runtime/error.h"
#include "support/test_game.h"

#include <gtest/gtest.h>

using namespace flixel;
using ui::FlxBar;
using enum ui::FlxBarFillDirection;

// A bar of 8 pixels, as one row of letters: green is filled, red is empty.
static std::string shown(TestGame& game, const Ref<FlxBar>& bar) {
    // Rows are joined from top to bottom, so an upright bar one pixel wide reads like a flat one.
    std::string letters;
    for (const std::string& row :
         lettersOf(game.frame(), int(bar->x), int(bar->y), bar->barWidth, bar->barHeight))
        letters += row;
    return letters;
}

TEST(FlxBar, FillsFromTheNamedSide) {
    struct Case {
        ui::FlxBarFillDirection direction;
        double value;
        std::string shown;
    };
    // With the default range up to 100, a value of 25 fills 2 of 8 pixels. Outside in works the
    // other way round: the green middle shrinks as the value grows, so 25 leaves 6 pixels and 100
    // leaves none. Values beyond the range count as its ends.
    const Case cases[] = {
        {LEFT_TO_RIGHT, 25, "GGRRRRRR"},          {RIGHT_TO_LEFT, 25, "RRRRRRGG"},
        {TOP_TO_BOTTOM, 25, "GGRRRRRR"},          {BOTTOM_TO_TOP, 25, "RRRRRRGG"},
        {HORIZONTAL_INSIDE_OUT, 25, "RRRGGRRR"},  {VERTICAL_INSIDE_OUT, 25, "RRRGGRRR"},
        {HORIZONTAL_OUTSIDE_IN, 25, "RGGGGGGR"},  {VERTICAL_OUTSIDE_IN, 25, "RGGGGGGR"},
        {HORIZONTAL_OUTSIDE_IN, 100, "RRRRRRRR"}, {LEFT_TO_RIGHT, -5, "RRRRRRRR"},
        {LEFT_TO_RIGHT, 500, "GGGGGGGG"},
    };
    TestGame game;
    for (const Case& c : cases) {
        SCOPED_TRACE(c.shown);
        const bool upright = c.direction == TOP_TO_BOTTOM || c.direction == BOTTOM_TO_TOP ||
                             c.direction == VERTICAL_INSIDE_OUT || c.direction == VERTICAL_OUTSIDE_IN;
        Ref<FlxBar> bar = game.add(make<FlxBar>(5, 5, c.direction, upright ? 1 : 8, upright ? 8 : 1));
        bar->createFilledBar(0xFFFF0000, 0xFF00FF00);
        bar->value = c.value;
        EXPECT_EQ(shown(game, bar), c.shown);
        // The next bar goes to the same place, so this one has to leave first.
        FlxG::state->remove(bar, true);
    }
}

TEST(FlxBar, SnapsToWholeSteps) {
    struct Case {
        int length, divisions;
        double value;
        int filled;
    };
    TestGame game(128, 16);
    // The share is rounded down to whole steps before it becomes pixels: 50 percent of 3 steps is
    // 1, a third of 100 pixels, so 33. With 2 steps 99 percent still shows one half, and 0 steps
    // means no snapping.
    for (const Case& c :
         {Case{100, 3, 50, 33}, {100, 100, 50.5, 50}, {40, 800, 50, 20}, {8, 2, 99, 4}, {8, 0, 50, 4}}) {
        Ref<FlxBar> bar = game.add(make<FlxBar>(0, 0, LEFT_TO_RIGHT, c.length, 1));
        bar->createFilledBar(0xFFFF0000, 0xFF00FF00);
        bar->numDivisions = c.divisions;
        bar->value = c.value;
        EXPECT_EQ(shown(game, bar),
                  std::string(size_t(c.filled), 'G') + std::string(size_t(c.length - c.filled), 'R'));
        FlxG::state->remove(bar, true);
    }
}

TEST(FlxBar, FollowsItsParentByName) {
    TestGame game;
    Ref<FlxSprite> parent = make<FlxSprite>();
    Ref<FlxBar> bar = game.add(make<FlxBar>(5, 5, LEFT_TO_RIGHT, 8, 1, parent, "alpha", 0, 2));
    bar->createGradientBar({int(0xFFFF0000)},
                           {int(0xFF00FF00), int(0xFF0000FF)}); // the first colour on the right
    // The parent's alpha is 1 in a range from 0 to 2, so 4 of 8 pixels are filled. A "?" is a
    // mixed colour of the gradient.
    EXPECT_EQ(shown(game, bar).substr(0, 5), "B???R");
    parent->alpha = 0.5;
    EXPECT_EQ(shown(game, bar).substr(0, 3), "B?R");
    EXPECT_EQ(bar->percent, 25);
    bar->setParent(parent, "no such variable");
    // A variable that doesn't exist empties the bar instead of leaving the old value.
    EXPECT_EQ(shown(game, bar), "RRRRRRRR");
}

TEST(FlxBar, RefusesAnEmptyRange) {
    TestGame game;
    Ref<FlxBar> bar = make<FlxBar>();
    EXPECT_THROW(bar->setRange(5, 5), Error);
    // The refused range has changed nothing.
    EXPECT_EQ(bar->max, 100);
}
