/*
 * Checks where the pixels of a sprite end up and which sizes, copies and group values follow from
 * the calls before. Most placement rules run through a table: check() makes a fresh sprite for a
 * case, lets the case change it, compares a small window with rows of letters and removes the
 * sprite again. The camera is shared by the cases of a table, so a change to it lasts beyond its
 * own case. The later tests follow one sprite or group through a chain of calls, where each
 * expectation builds on the state left by the earlier ones.
 */
#include "support/test_game.h"

#include "flixel/FlxCamera.h"
#include "flixel/FlxSprite.h"
#include "flixel/group/FlxTypedSpriteGroup.h"
#include "flixel/system/frontEnds/FrontEnds.h"

#include <gtest/gtest.h>

using namespace flixel;
using graphics::frames::FlxAtlasFrames;
using Rows = std::vector<std::string>;

struct Case {
    const char* name;
    std::function<void(FlxSprite&)> change;
    // Needs at least one row, and rows of equal length: the first row's length is the width of the
    // window that is read.
    Rows shown; // of the window from (2, 2) on
};

// The parameter hides the make template inside this function, so make() here calls the factory of
// the caller.
static void check(TestGame& game, const std::function<Ref<FlxSprite>()>& make,
                  const std::vector<Case>& cases) {
    for (const Case& test : cases) {
        Ref<FlxSprite> sprite = game.add(make());
        test.change(*sprite);
        EXPECT_EQ(lettersOf(game.frame(), 2, 2, int(test.shown[0].size()), int(test.shown.size())),
                  test.shown)
            << test.name;
        FlxG::state->remove(sprite, true);
    }
}

// The sprite stands at (3, 3) and the window starts at (2, 2), so an unchanged picture begins in
// the second column and row. Scaled by 2 about its middle it grows by one pixel on each side and
// fills the window. The scroll case leaves the camera scrolled and has to stay the last one. There
// the factor (0.5, 0) turns a scroll of (2, 5) into a shift of one column and no rows.
TEST(Sprite, PlacesFramesByOneRule) {
    TestGame game(16, 16);
    Ref<openfl::display::BitmapData> picture = bitmapOf({"RG", "BW"});
    auto cut = [](FlxSprite& sprite, double x, double y, double width, double height) {
        // The rectangle is measured in pixels of the unscaled picture, and parts beyond the
        // picture, such as a width of 5, have no effect.
        sprite.clipRect = make<math::FlxRect>(x, y, width, height);
    };
    check(game, [&] { return make<FlxSprite>(3, 3, picture); },
          {
              {"plain", [](FlxSprite& s) {}, {"KKKK", "KRGK", "KBWK", "KKKK"}},
              {"offset moves it back",
               [](FlxSprite& s) { s.offset.set(1, -1); },
               {"KKKK", "KKKK", "RGKK", "BWKK"}},
              {"scale grows about the origin",
               [](FlxSprite& s) { s.scale.set(2, 2); },
               {"RRGG", "RRGG", "BBWW", "BBWW"}},
              {"hit box holds the scaled picture",
               [](FlxSprite& s) { s.scale.set(2, 1), s.updateHitbox(); },
               {"KKKKKK", "KRRGGK", "KBBWWK"}},
              {"origin in the corner",
               [](FlxSprite& s) { s.scale.set(2, 1), s.origin.set(); },
               {"KKKKKK", "KRRGGK", "KBBWWK"}},
              {"clockwise", [](FlxSprite& s) { s.angle = 90; }, {"KKKK", "KBRK", "KWGK", "KKKK"}},
              {"mirrored", [](FlxSprite& s) { s.flipX = true; }, {"KKKK", "KGRK", "KWBK", "KKKK"}},
              {"upside down, scaled",
               [](FlxSprite& s) { s.flipY = true, s.scale.set(1, 2); },
               {"KBWK", "KBWK", "KRGK", "KRGK"}},
              {"cut", [&](FlxSprite& s) { cut(s, 1, 0, 5, 1); }, {"KKKK", "KKGK", "KKKK"}},
              {"cut, then mirrored",
               [&](FlxSprite& s) { cut(s, 1, 0, 1, 2), s.flipX = true; },
               {"KKKK", "KGKK", "KWKK"}},
              {"cut before scaling",
               [&](FlxSprite& s) { cut(s, 0, 0.5, 2, 1.5), s.scale.set(1, 2); },
               {"KKKK", "KRGK", "KBWK", "KBWK"}},
              {"the animation's flip and its own",
               [](FlxSprite& s) {
                   // The last two arguments are the loop and the animation's own horizontal flip.
                   // Together with the sprite's vertical flip both directions are turned.
                   s.animation->add("a", {0}, 30, true, true);
                   s.animation->play("a");
                   s.flipY = true;
               },
               {"KKKK", "KWBK", "KGRK", "KKKK"}},
              {"scroll",
               [](FlxSprite& s) { s.scrollFactor.set(0.5, 0), FlxG::camera->scroll.set(2, 5); },
               {"KKKK", "RGKK", "BWKK", "KKKK"}},
          });
}

// The trimmed frame lies at (1, 2) in a source rectangle of 4 by 3. With the sprite at (3, 3) its
// red pixel lands on (4, 5), which is column 2 and row 3 of the window. Flips and cuts work within
// the source rectangle, not the stored part: mirrored both ways, the pixels change places and move
// from the bottom row to the top one.
TEST(Sprite, PutsTrimmedAndTurnedFramesBack) {
    TestGame game(16, 16);
    // On the sheet: a red and a green pixel side by side, and the same two stored a quarter turn clockwise.
    Ref<FlxAtlasFrames> frames =
        FlxAtlasFrames::fromSparrow(bitmapOf({"RGR", "..G"}), R"(<?xml version="1.0"?><TextureAtlas>
        <SubTexture name="trimmed" x="0" y="0" width="2" height="1" frameX="-1" frameY="-2" frameWidth="4" frameHeight="3"/>
        <SubTexture name="turned" x="2" y="0" width="1" height="2" rotated="true"/>
        <SubTexture name="both" x="2" y="0" width="1" height="2" frameX="-1" frameY="-2" frameWidth="4" frameHeight="3" rotated="true"/>
        </TextureAtlas>)");
    ASSERT_TRUE(frames);
    auto show = [&](const char* name) {
        Ref<FlxSprite> sprite = make<FlxSprite>(3, 3);
        sprite->frames = frames;
        sprite->animation->frameName = name;
        // Puts the origin in the corner. The flips still mirror within the source rectangle and
        // not about this point.
        sprite->origin.set();
        return sprite;
    };
    // Keeps the source columns 0 and 1. Red in column 1 stays and green in column 2 goes. Mirrored
    // afterwards, red moves to column 4 - 1 - 1 = 2.
    auto cut = [](FlxSprite& s) { s.clipRect = make<math::FlxRect>(0, 0, 2, 3); };
    for (const char* name : {"trimmed", "both"}) {
        SCOPED_TRACE(name);
        check(game, [&] { return show(name); },
              {
                  {"at its place", [](FlxSprite& s) {}, {"KKKKKK", "KKKKKK", "KKKKKK", "KKRGKK"}},
                  {"mirrored in the source rectangle",
                   [](FlxSprite& s) { s.flipX = s.flipY = true; },
                   {"KKKKKK", "KKGRKK", "KKKKKK"}},
                  {"cut in the source rectangle", cut, {"KKKKKK", "KKKKKK", "KKKKKK", "KKRKKK"}},
                  {"cut, mirrored",
                   [&](FlxSprite& s) { cut(s), s.flipX = true; },
                   {"KKKKKK", "KKKKKK", "KKKKKK", "KKKRKK"}},
              });
    }
    check(game, [&] { return show("turned"); },
          {{"turned back", [](FlxSprite& s) {}, {"KKKK", "KRGK", "KKKK"}}});
    // Stored 1 wide and 2 high, but the size is given as it is after turning back.
    EXPECT_EQ(frames->getByName("turned")->sourceSize.x, 2);
}

TEST(Sprite, PaintingPixelsLeavesOthersAlone) {
    TestGame game(16, 8);
    Ref<openfl::display::BitmapData> picture = bitmapOf({"RR", "RR"});
    Ref<FlxSprite> painted = game.add(make<FlxSprite>(0, 0, picture)),
                   other = game.add(make<FlxSprite>(4, 0, picture));
    // Sprites made from one picture share its graphic until one of them is painted on.
    EXPECT_EQ(painted->graphic, other->graphic);
    painted->pixels->fillRect(make<openfl::geom::Rectangle>(0, 0, 1, 2), util::FlxColor::LIME);
    EXPECT_EQ(lettersOf(game.frame(), 0, 0, 6, 1), (Rows{"GRKKRR"}));
    // A second painting goes on with the copy made by the first, so the lime column is still
    // there.
    painted->pixels->setPixel32(1, 0, util::FlxColor::BLUE);
    EXPECT_EQ(lettersOf(game.frame(), 0, 0, 6, 2), (Rows{"GBKKRR", "GRKKRR"}));

    Ref<FlxSprite> plain = game.add(make<FlxSprite>(8, 0)), twin = game.add(make<FlxSprite>(12, 0));
    plain->makeGraphic(2, 2, util::FlxColor::LIME);
    twin->makeGraphic(2, 2, util::FlxColor::LIME);
    // Two plain blocks of equal size and colour share a graphic as well, and painting one must
    // leave its twin unchanged.
    EXPECT_EQ(plain->graphic, twin->graphic);
    plain->pixels->setPixel32(0, 0, util::FlxColor::RED);
    EXPECT_EQ(lettersOf(game.frame(), 8, 0, 6, 1), (Rows{"RGKKGG"}));
}

TEST(Sprite, SizesFollowTheCallsThatSetThem) {
    TestGame game;
    Ref<FlxSprite> sprite = make<FlxSprite>(10, 10);
    sprite->makeGraphic(8, 4);
    sprite->setGraphicSize(16);
    // The height was not given, so both scales are 16 / 8 = 2. The hit box keeps its width of 8
    // until updateHitbox is called.
    EXPECT_EQ(sprite->scale.y, 2);
    EXPECT_EQ(sprite->width, 8);
    sprite->updateHitbox();
    EXPECT_EQ(sprite->width, 16);
    // Half the growth, taken negative: -(16 - 8) / 2 = -4. It puts the scaled picture's left edge
    // at the sprite's x.
    EXPECT_EQ(sprite->offset.x, -4);
    // The frame width of 0 is worked out as 2, so the picture, 4 wide, gives 2 frames. Loading
    // sets the hit box to one frame but leaves the scale alone.
    sprite->loadGraphic(bitmapOf({"RGBW", "RGBW"}), true, 0, 2);
    EXPECT_EQ(sprite->frames->numFrames, 2);
    EXPECT_EQ(sprite->width, 2);
    EXPECT_EQ(sprite->scale.x, 2);
    sprite->loadGraphic(make<openfl::display::BitmapData>(4096, 4096), true, 1, 1); // 16 million frames
    EXPECT_EQ(sprite->width, 0);
    // A picture that cannot be found leaves the sprite without a size. The animation calls and the
    // frame after it must cope with a sprite that has no frames.
    sprite->loadGraphic("assets/images/there is no such picture.png");
    EXPECT_EQ(sprite->width, 0);
    sprite->animation->addByPrefix("a", "a");
    sprite->animation->play("a");
    sprite->updateHitbox();
    game.add(sprite);
    game.frame();
}

TEST(SpriteGroup, MovesTintsAndFadesItsMembers) {
    TestGame game(16, 8);
    Ref<group::FlxSpriteGroup> outer = game.add(make<group::FlxSpriteGroup>(4, 0)),
                               inner = make<group::FlxSpriteGroup>(1, 1);
    Ref<FlxSprite> sprite = make<FlxSprite>(1, 1);
    sprite->makeGraphic(2, 2, util::FlxColor::WHITE);
    inner->add(sprite);
    outer->add(inner);
    outer->x += 2;
    outer->x = 6;
    // Adding to a group shifts a member by the group's place: 1 + 1 + 4 = 6. The move by 2 makes
    // it 8, and setting x to the value it already has moves nothing.
    EXPECT_EQ(sprite->x, 8);
    EXPECT_EQ(outer->width, 2);
    EXPECT_EQ(lettersOf(game.frame(), 7, 1, 4, 3), (Rows{"KKKK", "KWWK", "KWWK"}));
    outer->color = util::FlxColor::RED;
    EXPECT_EQ(lettersOf(game.frame(), 7, 2, 4, 1), (Rows{"KRRK"}));
    outer->alpha = inner->alpha = 0.5;
    // The two halves multiply while drawing: 0.25 * 255 is about 64. The sprite's own alpha is not
    // touched, unlike its angle below, which the group does write into it.
    EXPECT_NEAR(int(game.frame().pixel(8, 2) >> 16 & 255), 64, 1);
    EXPECT_EQ(sprite->alpha, 1);
    outer->alpha = inner->alpha = 1;
    outer->angle = 90;
    EXPECT_EQ(sprite->angle, 90);
    outer->remove(inner);
    EXPECT_EQ(sprite->angle, 0);
    outer->angle = 0;
    outer->add(inner);
    // The group's red tint turns this green pixel black. The flip then moves it from the left to
    // the right of the upper row.
    sprite->pixels->setPixel32(0, 0, util::FlxColor::GREEN);
    outer->flipX = true;
    EXPECT_EQ(lettersOf(game.frame(), 7, 1, 4, 3), (Rows{"KKKK", "KRKK", "KRRK"}));
    outer->velocity.x = -60;
    game.frame();
    // A frame lasts a sixtieth of a second, so a speed of -60 takes the group and its member from
    // 8 to 7.
    EXPECT_NEAR(sprite->x, 7, 0.001);
    sprite->kill();
    // Members that were killed do not count towards the width.
    EXPECT_EQ(outer->width, 0);
}
