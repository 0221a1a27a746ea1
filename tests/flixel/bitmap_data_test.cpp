/*
 * Checks painting, copying and drawing on bitmaps, and loading them from damaged files. Small
 * pictures are written as rows of letters, with a dot for a transparent pixel, and compared after
 * each step, so later expectations in a test build on what the earlier steps left behind.
 */
#include "support/test_game.h"

#include "openfl/errors/Error.h"
#include "platform/files/files.h"

#include <gtest/gtest.h>

using namespace openfl;
using display::BitmapData;
using geom::Point;
using geom::Rectangle;
using Rows = std::vector<std::string>;

static Rows show(const Ref<BitmapData>& bitmap) {
    return lettersOf(bitmap->read(), 0, 0, bitmap->width, bitmap->height);
}

TEST(BitmapData, PaintsAndCopiesPixels) {
    Ref<BitmapData> bitmap = make<BitmapData>(4, 2, true, flixel::util::FlxColor::RED);
    bitmap->fillRect(make<Rectangle>(2, -5, 100, 6), flixel::util::FlxColor::LIME);
    // The rectangle reaches from y -5 up to, but not including, y 1, so only the first row is hit,
    // from x 2 to the edge.
    EXPECT_EQ(show(bitmap), (Rows{"RRGG", "RRRR"}));
    bitmap->fillRect(make<Rectangle>(0, 0, 1, 1), 0);
    // Filling with 0 replaces the pixel and doesn't blend. Reading outside the picture, as at x 4
    // below, gives 0 as well.
    EXPECT_EQ(bitmap->getPixel32(0, 0), 0);
    EXPECT_EQ(bitmap->getPixel32(4, 0), 0);

    Ref<BitmapData> source = bitmapOf({"B.", ".B"}), mask = bitmapOf({".W"});
    bitmap->copyPixels(source, source->rect, make<Point>(0, 0));
    // Without merging, transparent pixels of the source overwrite what was there; with it, as in
    // the next copy, they leave it alone.
    EXPECT_EQ(show(bitmap), (Rows{"B.GG", ".BRR"}));
    bitmap->copyPixels(source, source->rect, make<Point>(2, 0), nullptr, nullptr, true);
    EXPECT_EQ(show(bitmap), (Rows{"B.BG", ".BRB"}));
    bitmap->copyPixels(bitmapOf({"WW"}), make<Rectangle>(0, 0, 9, 9), make<Point>(0, 0), mask, nullptr, true);
    // The mask lets only the second pixel through, and the 9 by 9 rectangle is cut to the source.
    EXPECT_EQ(show(bitmap), (Rows{"BWBG", ".BRB"}));

    // Four bytes a pixel with alpha first: opaque red, then opaque blue. Three pixels would need
    // 12 bytes, so the last call throws.
    const uint8_t bytes[] = {255, 255, 0, 0, 255, 0, 0, 255};
    bitmap->setPixels({0, 0, 2, 1}, bytes, sizeof bytes);
    EXPECT_EQ(show(bitmap), (Rows{"RBBG", ".BRB"}));
    EXPECT_THROW(bitmap->setPixels({0, 0, 3, 1}, bytes, sizeof bytes), Error);
}

TEST(BitmapData, DrawsDisplayTreesInTheirOwnSpace) {
    TestGame game;
    Ref<display::Sprite> tree = make<display::Sprite>(), branch = make<display::Sprite>();
    tree->x = 100; // its own place doesn't count
    branch->x = 1;
    branch->scaleX = 2;
    Ref<display::Bitmap> leaf = make<display::Bitmap>(bitmapOf({"WR", "WW"}));
    leaf->x = -1;
    leaf->transform.colorTransform = make<geom::ColorTransform>(1, 0, 0); // only the red
    tree->addChild(branch);
    branch->addChild(leaf);
    Ref<BitmapData> bitmap = make<BitmapData>(4, 3, true, 0);
    bitmap->setPixel32(3, 2, flixel::util::FlxColor::BLUE);
    bitmap->draw(tree);
    // The leaf's two columns start at -1, are doubled to span -2 to 2 and then moved by 1, so they
    // cover -1 to 3 and the first is half cut off. White keeps only its red.
    EXPECT_EQ(show(bitmap), (Rows{"RRR.", "RRR.", "...B"}));
    bitmap->setPixel32(0, 0, flixel::util::FlxColor::LIME);
    bitmap->draw(bitmapOf({"W"}), make<geom::Matrix>(1, 0, 0, 1, 3, 0));
    EXPECT_EQ(show(bitmap), (Rows{"GRRW", "RRR.", "...B"}));
}

TEST(BitmapData, RefusesDamagedFilesAtOnce) {
    // The process number keeps test processes that run side by side off each other's file.
    std::string path = testing::TempDir() + "picture-" + std::to_string(getpid()) + ".png";
    platform::Image image(50, 40, 0xFF00FF00);
    ASSERT_TRUE(image.savePng(path));
    Ref<BitmapData> bitmap = BitmapData::fromFile(path);
    ASSERT_TRUE(bitmap);
    EXPECT_EQ(bitmap->width, 50);
    EXPECT_EQ(bitmap->getPixel32(49, 39), int(0xFF00FF00));

    std::string file = platform::files::read(path);
    // Cutting 20 bytes takes the closing chunk of 12 and part of the one before, and 20 bytes
    // alone end inside the header. Even a mostly complete picture is refused.
    for (size_t size : {file.size() - 20, size_t(20), size_t(0)}) {
        platform::files::write(path, file.substr(0, size));
        EXPECT_FALSE(BitmapData::fromFile(path)) << size;
    }
    platform::files::remove(path);
    EXPECT_FALSE(BitmapData::fromFile(path));
}
