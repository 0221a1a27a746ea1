/*
 * Opens a screen full of objects that refer to one another, leaves it, and expects nothing to
 * remain. Reference counting alone cannot free such circles, so the test depends on the work done
 * when a screen is left.
 */
#include "support/leftovers.h"
#include "support/test_game.h"

#include "flixel/FlxCamera.h"
#include "flixel/addons/effects/FlxTrail.h"
#include "flixel/system/frontEnds/FrontEnds.h"
#include "flixel/text/FlxText.h"
#include "flixel/tweens/FlxTween.h"

#include <gtest/gtest.h>

using namespace flixel;
using graphics::frames::FlxAtlasFrames;

// A screen with some of everything that refers to something else.
struct BusyScreen : FlxState {
    void create() override {
        Ref<graphics::FlxGraphic> sheet =
            graphics::FlxGraphic::fromBitmapData(bitmapOf({"RG"}), false, "sheet");
        Ref<FlxSprite> singer = add(make<FlxSprite>());
        singer->frames = FlxAtlasFrames::fromSpriteSheetPacker(sheet, "a0 = 0 0 1 1\na1 = 1 0 1 1");
        singer->animation->addByPrefix("a", "a", 24, false);
        // The callback holds the singer, whose animation holds the callback: a circle.
        singer->animation->finishCallback =
            Function(this, [singer](String) { singer->animation->play("a", true); });
        singer->animation->play("a");
        singer->pixels->setPixel32(0, 0, util::FlxColor::BLUE);
        add(make<addons::effects::FlxTrail>(singer));
        add(make<text::FlxText>(0, 0, 0, "text"));
        add(make<FlxSprite>(0, 0, sheet));
        Ref<FlxCamera> above = FlxG::cameras->add(make<FlxCamera>());
        above->follow(singer);
        // The fade and the tween below last a second, and the screen is left after 5 frames, so
        // both are still running and hold their targets then.
        above->fade(util::FlxColor::BLACK, 1, false, Function(this, [this] { clear(); }));
        tweens::FlxTween::tween(singer, {{"x", 100}}, 1);
        Array<> circle{make<FlxSprite>()};
        // An array that contains itself and hangs on no screen, so destroying the screen's members
        // does not reach it.
        circle.push(circle);
    }
};

TEST(BusyScreens, LeaveNothingBehind) {
    TestGame game;
    const auto visit = [&game] {
        FlxG::switchState(make<BusyScreen>());
        game.frames(5);
        FlxG::switchState(make<FlxState>());
        // A switch takes place within a frame, not in the call, so frames must follow before the
        // old screen is gone.
        game.frames(3);
    };
    EXPECT_EQ(leftoversOf(visit, 20), Leftovers());
}
