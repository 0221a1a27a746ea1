/*
 * Draws scenes of a few pixels and compares the window with rows of letters, one letter to a
 * pixel: K for black, R, G, B and W for red, lime, blue and white, and ? for a colour in between.
 * Each test makes its TestGame first, then adds sprites and changes a camera, a backdrop, a grid
 * or a trail. Such a change shows only in the next picture, so the expectations ask for a new
 * frame before they read letters.
 */
#include "support/test_game.h"

#include "flixel/FlxCamera.h"
#include "flixel/FlxSprite.h"
#include "flixel/addons/display/FlxBackdrop.h"
#include "flixel/addons/display/FlxGridOverlay.h"
#include "flixel/addons/effects/FlxTrail.h"
#include "flixel/system/frontEnds/FrontEnds.h"
#include "openfl/filters/BitmapFilter.h"

#include <gtest/gtest.h>

using namespace flixel;
using openfl::filters::BitmapFilter;
using openfl::filters::ColorMatrixFilter;
using util::FlxColor;
using Rows = std::vector<std::string>;

static Ref<FlxSprite> block(double x, double y, int width, int height, FlxColor colour) {
    Ref<FlxSprite> sprite = make<FlxSprite>(x, y);
    sprite->makeGraphic(width, height, colour);
    return sprite;
}

// Zoom 2 about the middle (6, 4) takes the sprite's left edge from 5 to 6 + (5 - 6) * 2 = 4 and
// its right edge from 7 to 8. Red therefore fills columns 4 to 7 and, by the same sum, rows 2 and
// 3.
TEST(Camera, ZoomsAboutItsMiddleAndCutsAtItsEdge) {
    TestGame game(12, 8);
    Ref<FlxSprite> sprite = game.add(block(5, 3, 2, 1, FlxColor::RED));
    FlxG::camera->zoom = 2;
    EXPECT_EQ(lettersOf(game.frame(), 3, 1, 6, 4), (Rows{"KKKKKK", "KRRRRK", "KRRRRK", "KKKKKK"}));
    // A scroll factor of zero keeps the sprite in place however far the camera scrolls, while the
    // zoom still applies to it.
    sprite->scrollFactor.set();
    FlxG::camera->scroll.set(100, 100);
    EXPECT_EQ(lettersOf(game.frame(), 3, 2, 6, 1), (Rows{"KRRRRK"}));

    Ref<FlxCamera> small = FlxG::cameras->add(make<FlxCamera>(2, 1, 4, 2), false);
    small->bgColor = FlxColor::BLUE;
    small->bgColor.alpha = 0;
    // Reaches far beyond the small camera on three sides, so it is the camera's own edges that cut
    // the lime to columns 2 to 5 of row 2. Row 1 stays black because the blue background has alpha
    // 0.
    Ref<FlxSprite> wide = game.add(block(-5, 1, 50, 50, FlxColor::LIME));
    wide->camera = small;
    EXPECT_EQ(lettersOf(game.frame(), 1, 0, 8, 4), (Rows{"KKKKKKKK", "KKKKKKKK", "KGGGGRRK", "KKKRRRRK"}));
    FlxG::cameras->remove(small);
    EXPECT_EQ(lettersOf(game.frame(), 1, 2, 8, 1), (Rows{"KKKRRRRK"}));
}

TEST(Camera, FollowsAndFades) {
    TestGame game(12, 8);
    Ref<FlxSprite> target = game.add(block(20, 30, 2, 2, FlxColor::RED));
    FlxG::camera->follow(target);
    game.frame();
    // The target's middle (21, 31) less half the view (6, 4) gives the scroll (15, 27).
    EXPECT_EQ(FlxG::camera->scroll.x, 15);
    EXPECT_EQ(FlxG::camera->scroll.y, 27);

    int done = 0;
    auto count = [&done] { ++done; };
    FlxG::camera->fade(FlxColor::LIME, 0.1, false, count);
    FlxG::camera->fade(FlxColor::BLUE, 0.1, true, count); // the first one runs
    // Twelve frames of a sixtieth of a second outlast the fade of 0.1 seconds. The second call
    // changed neither the colour nor the callback, so the count is 1 and the screen stays lime.
    game.frames(12);
    EXPECT_EQ(done, 1);
    EXPECT_EQ(lettersOf(game.frame(), 0, 0, 2, 1), (Rows{"GG"}));
    FlxG::camera->fade(FlxColor::BLUE, 0, true);
    FlxG::camera->flash(FlxColor::WHITE, 1);
    game.frame();
    EXPECT_EQ(lettersOf(game.frame(), 0, 0, 2, 1), (Rows{"??"})); // the flash over black
    FlxG::camera->stopFX();
    EXPECT_EQ(lettersOf(game.frame(), 0, 0, 2, 1), (Rows{"KK"}));
}

TEST(Camera, FiltersItsOwnPicture) {
    TestGame game(8, 4);
    game.add(block(0, 0, 4, 4, FlxColor::RED));
    Ref<FlxCamera> above = FlxG::cameras->add(make<FlxCamera>(4, 0, 4, 4), false);
    above->bgColor = 0;
    game.add(block(0, 0, 2, 2, FlxColor::RED))->camera = above;
    // Four rows of five numbers, for red, green, blue and alpha: the new red is the old green and
    // the new green is the old red, so applying it twice restores a colour.
    Array<Ref<BitmapFilter>> redToGreen{
        make<ColorMatrixFilter>(Array<double>{0, 1, 0, 0, 0, 1, 0, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 1, 0})};
    above->setFilters(redToGreen);
    EXPECT_EQ(lettersOf(game.frame(), 0, 0, 8, 3), (Rows{"RRRRGGKK", "RRRRGGKK", "RRRRKKKK"}));
    FlxG::game->setFilters(redToGreen);
    // The game's filter works on the finished picture, after the camera's own. The upper sprite
    // goes from red to green and back to red, while the lower one is turned only once.
    EXPECT_EQ(lettersOf(game.frame(), 0, 0, 8, 1), (Rows{"GGGGRRKK"}));
    above->setFilters({});
    FlxG::game->setFilters({});
    EXPECT_EQ(lettersOf(game.frame(), 0, 0, 8, 1), (Rows{"RRRRRRKK"}));
}

TEST(Camera, ShowsTheLastPictureWhileTheGameStandsStill) {
    TestGame game(8, 4);
    Ref<FlxSprite> sprite = game.add(block(1, 1, 2, 2, FlxColor::RED));
    game.frame();
    TestGame::host().inject(0, {.kind = platform::EventKind::focusLost});
    sprite->x = 5;
    EXPECT_EQ(lettersOf(game.frame(), 0, 1, 8, 1), (Rows{"KRRKKKKK"}));
    TestGame::host().inject(0, {.kind = platform::EventKind::focusGained});
    EXPECT_EQ(lettersOf(game.frame(), 0, 1, 8, 1), (Rows{"KKKKKRRK"}));
}

TEST(Camera, FitsTheGameIntoTheWindow) {
    TestGame game(8, 4);
    game.add(block(0, 0, 8, 1, FlxColor::RED));
    // The scale is the smaller of 20 / 8 and 8 / 4, which is 2. The picture is then 16 wide and
    // leaves 2 black columns on either side.
    TestGame::host().resize({20, 8});
    EXPECT_EQ(lettersOf(game.frame(), 0, 0, 20, 3),
              (Rows{"KKRRRRRRRRRRRRRRRRKK", "KKRRRRRRRRRRRRRRRRKK", "KKKKKKKKKKKKKKKKKKKK"}));
}

TEST(Backdrop, RepeatsWhereverItLies) {
    TestGame game(8, 4);
    Ref<addons::display::FlxBackdrop> backdrop =
        game.add(make<addons::display::FlxBackdrop>(bitmapOf({"RG", "BW"})));
    backdrop->setPosition(-999, 1);
    // The picture is 2 wide and -999 is odd, so column 0 shows its right half. In the same way y =
    // 1 puts its lower row into row 0.
    EXPECT_EQ(lettersOf(game.frame(), 0, 0, 8, 4), (Rows{"WBWBWBWB", "GRGRGRGR", "WBWBWBWB", "GRGRGRGR"}));
    backdrop->repeatAxes = FlxAxes::X;
    backdrop->spacing.x = 1;
    backdrop->x = 2;
    // A width of 2 and a gap of 1 repeat every 3 columns, so from x = 2 copies start at -1, 2 and
    // 5. Down the screen there is just the one copy, in rows 1 and 2.
    EXPECT_EQ(lettersOf(game.frame(), 0, 0, 8, 4), (Rows{"KKKKKKKK", "GKRGKRGK", "WKBWKBWK", "KKKKKKKK"}));
}

TEST(Backdrop, SurvivesAbsurdPlaces) {
    TestGame game(64, 48);
    Ref<addons::display::FlxBackdrop> backdrop =
        game.add(make<addons::display::FlxBackdrop>(bitmapOf({"RG", "BW"})));
    // Nothing is compared here: the test passes if each frame comes to an end. At zoom 1e-9 a view
    // 64 wide spans 6.4e10 pixels of the game, far too many copies to draw one by one.
    for (double place : {1e300, -double(INFINITY), double(NAN)}) {
        backdrop->setPosition(place, 0);
        game.frame();
    }
    backdrop->setPosition(0, 0);
    for (double zoom : {0.0, 1e-9, 1e9}) {
        FlxG::camera->zoom = zoom;
        game.frame();
    }
}

TEST(GridOverlay, AlternatesAndPaintsOnDemand) {
    TestGame game(8, 4);
    Ref<FlxSprite> grid = game.add(
        addons::display::FlxGridOverlay::create(2, 1, 5, 40000, true, FlxColor::RED, FlxColor::BLUE));
    Rows shown{"RRBBRKKK", "BBRRBKKK", "RRBBRKKK"};
    // Row 20000 comes to the top of the window. It is even, so it starts with red like row 0.
    grid->y = -20000;
    EXPECT_EQ(lettersOf(game.frame(), 0, 0, 8, 3), shown);
    EXPECT_EQ(grid->pixels->getPixel32(2, 1), int(FlxColor::RED));
    EXPECT_EQ(lettersOf(game.frame(), 0, 0, 8, 3), shown);
}

TEST(Trail, ShowsWhereItsTargetWas) {
    TestGame game(8, 2);
    Ref<FlxSprite> target = block(0, 0, 1, 1, FlxColor::WHITE);
    // The target itself is not added to the game, so what shows is drawn by the trail alone.
    game.add(make<addons::effects::FlxTrail>(target, nullptr, 2, 1, 1.0, 0.5));
    for (int i = 0; i < 4; ++i) {
        target->x = i;
        game.frame();
    }
    EXPECT_EQ(lettersOf(game.frame(), 0, 0, 5, 1), (Rows{"KKKWK"}));
    // The trail holds two places: the newest, 5, at full strength and the one before, 3, at half.
    // In the frame before, both places were 3, which is why a single white pixel showed.
    target->x = 5;
    EXPECT_EQ(lettersOf(game.frame(), 0, 0, 6, 1), (Rows{"KKK?KW"}));
}
