/*
 * Checks how sprite animations pick their frames, advance with time, report their end and outlive
 * their sprite, and which sheet descriptions are refused. The fixture builds a sprite from a text
 * sheet, and the tests add animations through its controller and read back frame numbers. Time
 * passes only through explicit updates of a tenth of a second, so at 10 frames per second each
 * update is worth one frame.
 */
#include "support/test_game.h"

#include "flixel/FlxSprite.h"

#include <gtest/gtest.h>

using namespace flixel;
using animation::FlxAnimation;
using graphics::frames::FlxAtlasFrames;

// The position of a name in the list is its frame number, from 0 for "idle 10" to 6 for "idle
// other". All seven share the same single pixel, as only names and numbers count here.
struct AnimationTest : testing::Test {
    TestGame game;
    Ref<FlxSprite> sprite = make<FlxSprite>(0, 0);

    AnimationTest() {
        std::string text;
        for (const char* name :
             {"idle 10", "idle 9", "idle 11", "sing0001", "sing0002", "singX2", "idle other"})
            text += std::string(name) + " = 0 0 1 1\n";
        sprite->frames = FlxAtlasFrames::fromSpriteSheetPacker(bitmapOf({"R"}), text);
    }
    std::vector<int> framesOf(const char* name) {
        std::vector<int> frames;
        if (Ref<FlxAnimation> animation = sprite->animation->getByName(name))
            for (int frame : animation->frames) frames.push_back(frame);
        return frames;
    }
};

TEST_F(AnimationTest, FindsFramesByName) {
    sprite->animation->addByPrefix("idle", "idle");
    // Sorted by the number after the prefix and not by place in the sheet: "idle other" has none
    // and comes first, then 9, 10 and 11, which are frames 1, 0 and 2.
    EXPECT_EQ(framesOf("idle"), (std::vector{6, 1, 0, 2}));
    sprite->animation->addByPrefix("idle", "no such frame");
    EXPECT_EQ(framesOf("idle").size(), 4u); // stays
    sprite->animation->addByIndices("sing", "sing", {2, 7, 1}, "");
    // The indices are numbers in the names, taken in the order asked: 2 finds sing0002, which is
    // frame 4, 7 finds nothing and is left out, and 1 finds frame 3. The name singX2 doesn't
    // match.
    EXPECT_EQ(framesOf("sing"), (std::vector{4, 3}));
    sprite->animation->add("sing", {0, 99, -1, 2});
    // Here the numbers are frames of the sheet itself, and those outside 0 to 6 are dropped.
    EXPECT_EQ(framesOf("sing"), (std::vector{0, 2}));
}

// What shows after each tenth of a second.
static std::string run(FlxSprite& sprite, int steps) {
    // One entry for each step: the place within the animation, with "!" once it has finished, or
    // "-" if nothing plays.
    std::string shown;
    for (int i = 0; i < steps; ++i) {
        sprite.update(0.1);
        Ref<FlxAnimation> playing = sprite.animation->curAnim;
        shown += playing ? std::to_string(playing->curFrame) + (playing->finished ? "!" : "") : "-";
    }
    return shown;
}

TEST_F(AnimationTest, PlaysEveryFrameForItsTime) {
    auto& animation = *sprite->animation;
    animation.add("loop", {0, 1, 2}, 10);
    animation.add("once", {0, 1, 2}, 10, false);
    animation.play("loop");
    EXPECT_EQ(run(*sprite, 5), "12012");
    animation.play("loop");
    EXPECT_EQ(run(*sprite, 1), "0"); // went on
    animation.play("once");
    // The last frame gets its full tenth of a second too, so "!" comes one step after the first 2.
    EXPECT_EQ(run(*sprite, 4), "122!2!");
    animation.play("once");
    EXPECT_EQ(run(*sprite, 1), "1"); // from the start
    animation.play("once", true, true);
    EXPECT_EQ(run(*sprite, 3), "100!");
    animation.curAnim->curFrame = 2;
    animation.play("once", true, false, 99);
    EXPECT_FALSE(animation.curAnim->finished);
    animation.curAnim->reverse();
    // The start at 99 was beyond the end and left the animation on its last frame, 2, so backwards
    // it shows 1 and 0 and then finishes.
    EXPECT_EQ(run(*sprite, 4), "100!0!");
    animation.play("nobody knows it");
    // An unknown name leaves the current animation in place, while null below takes it away.
    EXPECT_EQ(animation.name, "once");
    animation.play(nullptr);
    EXPECT_EQ(run(*sprite, 1), "-");
}

TEST_F(AnimationTest, ReportsAnEndOnce) {
    auto& animation = *sprite->animation;
    animation.add("once", {0, 1}, 10, false);
    int ends = 0;
    // The callback starts and finishes the same animation while its end is being reported, so the
    // controller has to cope with being called from within itself.
    animation.finishCallback = [&](String name) {
        ++ends;
        animation.play(name, true);
        animation.finish(); // no second report, no endless recursion
    };
    animation.play("once");
    run(*sprite, 5);
    EXPECT_EQ(ends, 1);
    sprite->frames = sprite->frames;
    // Assigning frames drops the current animation, even if they are the same ones.
    EXPECT_FALSE(animation.curAnim);
}

TEST_F(AnimationTest, OutlivesItsSprite) {
    sprite->animation->add("a", {0, 1});
    sprite->animation->play("a");
    Ref<FlxAnimation> playing = sprite->animation->curAnim;
    Ref<animation::FlxAnimationController> controller = sprite->animation;
    sprite->animation->add("a", {1}); // replaced while it plays
    sprite->destroy();
    sprite = nullptr;
    // By now the test holds only the controller and the replaced animation. There are no
    // expectations below: the calls just have to return.
    Object::freeUnused();
    controller->play("a");
    controller = nullptr;
    Object::freeUnused();
    playing->curFrame = 1;
    playing->finish();
}

TEST(Sheets, RefuseWhatMakesNoSense) {
    TestGame game;
    Ref<openfl::display::BitmapData> picture = bitmapOf({"RG"});
    for (const char* text : {"<TextureAtlas><SubTexture name=", "<TextureAtlas/>", "<", ""})
        EXPECT_FALSE(FlxAtlasFrames::fromSparrow(picture, text)) << text;
    for (const char* text : {"a = 1 2\n", "a = 1 2 x 4", "no sheet at all"})
        EXPECT_FALSE(FlxAtlasFrames::fromSpriteSheetPacker(picture, text)) << text;
    EXPECT_FALSE(FlxAtlasFrames::fromSparrow(nullptr, "<TextureAtlas/>"));
    // UTF-16 with a byte order mark, handed over as raw bytes, hence twice the number of
    // characters.
    const std::u16string wide = u"\uFEFF<A><SubTexture name=\"a\" width=\"1\" height=\"1\"/></A>";
    EXPECT_TRUE(FlxAtlasFrames::fromSparrow(
        picture, std::string(reinterpret_cast<const char*>(wide.data()), wide.size() * 2)));

    Ref<FlxAtlasFrames> frames = FlxAtlasFrames::fromSparrow(
        picture, "\xEF\xBB\xBF<A><SubTexture name=\"a &amp; b\" x=\"1\" y=\"0\" width=\"9\" height=\"1\"/>"
                 "<SubTexture name=\"a &amp; b\" x=\"0\" y=\"0\" width=\"1\" height=\"1\"/>"
                 "<SubTexture name=\"far\" x=\"1e30\" y=\"-7\" width=\"1\" height=\"1\"/></A>");
    ASSERT_TRUE(frames);
    // Both frames of the same name count. The first is cut from 9 pixels to 1, because it starts
    // at x 1 in a picture 2 wide, and "far" lies wholly outside and is dropped.
    EXPECT_EQ(frames->numFrames, 2);
    EXPECT_EQ(frames->getByName("a & b")->frame.width, 1); // as far as the picture goes
    Ref<FlxSprite> sprite = game.add(make<FlxSprite>());
    sprite->frames = frames;
    sprite->animation->frameIndex = 1;
    game.frame();
}
