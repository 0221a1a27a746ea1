/*
 * Checks small helpers of CoolUtil with plain values: number ranges, rounding, difficulty suffixes
 * and the main colour of a picture. The suffixes depend on static lists, which their test sets and
 * puts back.
 */
#include "game/game_test.h"
#include "openfl/display/BitmapData.h"
#include "settings/CoolUtil.h"
#include "song/PlaySession.h"

namespace {

TEST(CoolUtil, CountsAndRounds) {
    EXPECT_EQ(CoolUtil::numberArray(5, 2).join(","), "2,3,4");
    EXPECT_EQ(CoolUtil::numberArray(3, 3).length, 0);
    EXPECT_EQ(CoolUtil::boundTo(5, 0, 1), 1);
    EXPECT_EQ(CoolUtil::boundTo(0.5, 2, 1), 2); // the lower bound wins
    // 1.125 * 4 is 4.5, which rounds up to 5, and 5 / 4 is 1.25.
    EXPECT_EQ(CoolUtil::quantize(1.125, 4), 1.25);
    EXPECT_EQ(CoolUtil::listFromString(" a \r\n\r\n b\r\n").join("|"), "a||b");
}

TEST(CoolUtil, ChartsOfTheDefaultDifficultyHaveNoSuffix) {
    CoolUtil::difficulties = {"Easy", "Normal", "Erect Mode"};
    PlaySession::storyDifficulty = 2; // stands in for null
    struct {
        // Normal has no suffix, and neither has 3, which is past the end of the list.
        Value number;
        const char* suffix;
    } cases[] = {{0, "-easy"}, {1, ""}, {2, "-erect-mode"}, {3, ""}, {nullptr, "-erect-mode"}};
    for (auto& [number, suffix] : cases) EXPECT_EQ(CoolUtil::getDifficultyFilePath(number), suffix);
    CoolUtil::difficulties = {};
    PlaySession::storyDifficulty = 1;
}

struct DominantColour : GameTest {};

TEST_F(DominantColour, PassesOverBlackAndClearPixels) {
    Ref<FlxSprite> sprite = make<FlxSprite>();
    // The picture is unique, so drawing on it can't change a cached one that others share.
    sprite->makeGraphic(4, 4, FlxColor::BLACK, true);
    EXPECT_EQ(CoolUtil::dominantColor(sprite), int(FlxColor::BLACK));
    sprite->pixels->fillRect(make<openfl::geom::Rectangle>(0, 0, 4, 2), 0);
    sprite->pixels->setPixel32(1, 1, 0xFF112233), sprite->pixels->setPixel32(2, 1, 0xFF112233);
    sprite->pixels->setPixel32(0, 1, 0xFF445566);
    // Three clear pixels of one colour and eight black ones outnumber the two of 112233, yet these
    // win.
    for (const int x : {0, 1, 2}) sprite->pixels->setPixel32(x, 0, 0x00778899);
    EXPECT_EQ(CoolUtil::dominantColor(sprite), int(0xFF112233));
}

} // namespace
