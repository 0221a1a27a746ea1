/*
 * Builds frames from an exported texture atlas and compares them with a plain sheet of the same
 * figure, then tries caching, broken input and the timeline underneath. TextureAtlas copies a real
 * atlas into mods and overwrites its files where a test needs broken ones. Timeline skips the
 * disk: it parses a small animation from a string and moves the resulting clip by hand.
 */
#include "animateatlas/AtlasFrameMaker.h"
#include "game/game_test.h"
#include "objects/Character.h"
#include "runtime/std/Json.h"
#include "settings/Paths.h"

namespace fs = std::filesystem;
using animateatlas::AtlasFrameMaker;
using animateatlas::displayobject::SpriteAnimationLibrary;
using animateatlas::displayobject::SpriteMovieClip;
using animateatlas::displayobject::SpriteSymbol;
using openfl::display::BitmapData;

namespace {

// With the crab that art/make_atlas_crab.py exports, once as an atlas and once as a sheet.
class TextureAtlas : public GameTest {
  protected:
    TextureAtlas() {
        // The copy below makes only the last folder of its target, so the parent has to be there
        // first.
        fs::create_directories("mods");
        fs::copy(startFolder / "tests/scenarios/texture_atlas/mods/images", "mods/images",
                 fs::copy_options::recursive);
        // One call isn't enough: an atlas that was used lately outlives the first and goes with
        // the second, as the caching test below shows.
        Paths::clearStoredMemory(); // of the tests before
        Paths::clearStoredMemory();
    }

    static const std::string ATLAS;
};
const std::string TextureAtlas::ATLAS = "mods/images/characters/clack/";

// Premultiplied, at a place of the untrimmed frame.
std::array<double, 4> pixelOf(const FlxFrame& frame, int x, int y) {
    // Trimmed frames store only their filled part. With an offset of 10, x = 12 reads column 2 of
    // the stored picture, and places outside it count as clear.
    const double u = x - frame.offset.x, v = y - frame.offset.y;
    if (u < 0 || v < 0 || u >= frame.frame.width || v >= frame.frame.height) return {};
    const FlxColor colour = frame.parent->bitmap->getPixel32(int(frame.frame.x + u), int(frame.frame.y + v));
    // Weighting by alpha keeps colours that can hardly be seen from counting as differences: a red
    // of 200 at alpha 51 becomes 40.
    const double alpha = colour.alpha / 255.0;
    return {colour.red * alpha, colour.green * alpha, colour.blue * alpha, double(colour.alpha)};
}

TEST_F(TextureAtlas, LooksLikeTheSameFigureAsASheet) {
    const Ref<FlxFramesCollection> frames = AtlasFrameMaker::construct("characters/clack");
    const Ref<FlxFramesCollection> sheet = Paths::getSparrowAtlas("characters/clack-sheet");
    ASSERT_TRUE(frames && sheet);
    ASSERT_EQ(frames->numFrames, sheet->numFrames);
    // Frames are paired by index, so atlas and sheet must hold them in the same order.
    for (int i = 0; i < frames->numFrames; ++i) {
        const FlxFrame &made = *frames->frames[i], &drawn = *sheet->frames[i];
        double difference = 0;
        int wrong = 0;
        for (int y = 0; y < 340; ++y) {
            for (int x = 0; x < 360; ++x) {
                const std::array a = pixelOf(made, x, y), b = pixelOf(drawn, x, y);
                // A pixel counts by its worst channel. The average of these over 360 * 340 pixels
                // must stay below 1, which leaves room for softer edges; the count of pixels off
                // by more than 100 catches a small part that is missing or misplaced, which the
                // average would hide.
                double most = 0;
                for (int channel = 0; channel < 4; ++channel)
                    most = std::max(most, std::abs(a[channel] - b[channel]));
                difference += most / (360 * 340);
                wrong += most > 100;
            }
        }
        EXPECT_LT(difference, 1) << made.name.std();
        EXPECT_LT(wrong, 40) << made.name.std();
    }
}

TEST_F(TextureAtlas, FramesAreCalledAfterLabelsAndKeptForTheNextSong) {
    const Ref<FlxFramesCollection> frames = AtlasFrameMaker::construct("characters/clack");
    ASSERT_TRUE(frames);
    EXPECT_EQ(frames->findByPrefix("crab idle").length, 12);
    EXPECT_EQ(frames->findByIndices("crab left", {3, 0}, "").length, 2);
    // Given a list of labels, only their frames are built.
    EXPECT_EQ(AtlasFrameMaker::construct("characters/clack", {"crab up"})->numFrames, 4);

    Paths::clearStoredMemory();
    // Asking for it here also marks it as used again, which is why it takes two more calls to drop
    // it.
    EXPECT_EQ(AtlasFrameMaker::construct("characters/clack"), frames);
    Paths::clearStoredMemory();
    Paths::clearStoredMemory(); // no song has asked for it in between
    EXPECT_NE(AtlasFrameMaker::construct("characters/clack"), frames);
}

TEST_F(TextureAtlas, BrokenOnesCostOneLine) {
    const std::string sheet = R"({"ATLAS":{"SPRITES":[]}})";
    // A symbol with one layer, one frame and one element, which is an instance of another symbol.
    // The duration goes in as bare text, so it arrives as a number.
    auto symbol = [](const std::string& name, const std::string& contains,
                     const std::string& duration = "1") {
        return R"({"SYMBOL_name":")" + name +
               R"(","TIMELINE":{"LAYERS":[{"Frames":[{"index":0,"name":"all","duration":)" + duration +
               R"(,"elements":[{"SYMBOL_Instance":{"SYMBOL_name":")" + contains + R"("}}]}]}]}})";
    };
    auto file = [](const std::string& main, const std::string& other = "") {
        return R"({"ANIMATION":)" + main + R"(,"SYMBOL_DICTIONARY":{"Symbols":[)" + other + "]}}";
    };
    // In turn: a and b that hold each other, a frame count far too large to build, JSON that
    // breaks off, a record without its animation, and an array where a record belongs.
    const std::pair<std::string, const char*> cases[] = {
        {file(symbol("a", "b"), symbol("b", "a")), "contains itself"},
        {file(symbol("a", "b", "2000000000")), "too long"},
        {"{\"ANIMATION\":", "line 1"},
        {"{}", "a symbol is missing"},
        {"[]", "holds no record"},
    };
    write(ATLAS + "spritemap.json", sheet);
    for (const auto& [text, reason] : cases) {
        SCOPED_TRACE(text);
        write(ATLAS + "Animation.json", text);
        log.clear();
        EXPECT_FALSE(AtlasFrameMaker::construct("characters/clack"));
        EXPECT_NE(log.find(reason), log.npos) << log;
        // Exactly one line: the failure must neither repeat itself nor bring others after it.
        EXPECT_EQ(std::ranges::count(log, '\n'), 1) << log;
    }

    // An instance of a symbol that isn't in the dictionary is no failure. The atlas is made all
    // the same, with a first frame one pixel wide.
    write(ATLAS + "Animation.json", file(symbol("a", "nothing")));
    const Ref<FlxFramesCollection> empty = AtlasFrameMaker::construct("characters/clack");
    ASSERT_TRUE(empty);
    EXPECT_EQ(empty->frames[0]->sourceSize.x, 1);

    write(ATLAS + "spritemap1.json");
    frame(); // where files lie is known until the frame ends
    log.clear();
    EXPECT_FALSE(AtlasFrameMaker::construct("characters/clack"));
    EXPECT_NE(log.find("Adobe Animate 2018"), log.npos) << log;
}

// ---- the timeline ----

struct Timeline : GameTest {
    // A main animation of ten frames, with the given elements in the last five.
    Ref<SpriteMovieClip> clipWith(const std::string& elements) {
        // Label A covers frames 0 to 4 and stays empty, B covers 5 to 9. The part is four frames
        // long, shorter than B, so that its loop modes can differ.
        Record data =
            haxe::Json::parse(R"({"ANIMATION": {"SYMBOL_name": "main", "TIMELINE": {"LAYERS": [{"Frames": [
            {"index": 0, "duration": 5, "name": "A", "elements": []},
            {"index": 5, "duration": 5, "name": "B", "elements": [)" +
                              elements + R"(]}]}]}},
          "SYMBOL_DICTIONARY": {"Symbols": [{"SYMBOL_name": "part", "TIMELINE": {"LAYERS": [{"Frames": [
            {"index": 0, "duration": 4, "elements": []}]}]}}]}})")
                .to<Record>();
        Record sheet;
        // The library is held by a temporary alone, so the clip must keep alive whatever it still
        // needs of it.
        return make<SpriteAnimationLibrary>(data, sheet, make<BitmapData>(8, 8))->createAnimation(false);
    }
    static Ref<SpriteSymbol> partOf(const Ref<SpriteMovieClip>& clip, int index = 0) {
        return cast<SpriteSymbol>(clip->symbol->getLayer(0)->getChildAt(index));
    }
};

TEST_F(Timeline, NestedSymbolsFollowInTheirWay) {
    struct Case {
        const char* instance;
        int frame; // of the part, when the whole stands at frame 7
    };
    // B starts at frame 5, so at frame 7 two frames have passed. From firstFrame 3 that makes 5:
    // looping over four frames gives 1, playing once stops at 3. A single frame stays at 3, and a
    // movie clip doesn't follow its parent, so it is still at 0.
    const Case cases[] = {
        {R"("firstFrame": 3, "loop": "loop")", 1},
        {R"("firstFrame": 3, "loop": "playonce")", 3},
        {R"("firstFrame": 3, "loop": "singleframe")", 3},
        {R"("firstFrame": 3, "symbolType": "movieclip")", 0},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.instance);
        // The empty record comes first so that the part lands at index 1: an element without
        // content must not move the ones behind it.
        Ref<SpriteMovieClip> clip =
            clipWith(R"({}, {"SYMBOL_Instance": {"SYMBOL_name": "part", )" + std::string(c.instance) + "}}");
        clip->currentFrame = 7;
        EXPECT_EQ(partOf(clip, 0)->symbolName, SpriteAnimationLibrary::BITMAP_SYMBOL_NAME); // holds its place
        EXPECT_EQ(partOf(clip, 1)->currentFrame, c.frame);
    }
}

TEST_F(Timeline, LeavesNothingBehind) {
    auto play = [this] {
        Ref<SpriteMovieClip> clip = clipWith(R"({"SYMBOL_Instance": {"SYMBOL_name": "part"}})");
        // Frames 0 and 2 lie in the empty half, the others in the half with the part.
        for (int frame : {0, 7, 2, 8, 9}) clip->currentFrame = frame; // parts come, go, and come again
        // The clip has to go before the count is taken, or it would be a leftover itself.
        clip = nullptr;
        Object::freeUnused();
    };
    EXPECT_EQ(leftoversOf(play), Leftovers());
}

TEST_F(Timeline, WrapsStopsAndKnowsItsLabels) {
    Ref<SpriteMovieClip> clip = clipWith("");
    // The clip has ten frames. Below zero both modes count back from the end: -1 gives 9 and -25
    // gives -25 + 30 = 5. Past the end only looping wraps, so 12 becomes 2, while playing once
    // stays on the last frame, 9.
    for (auto [wanted, looping, once] : {std::array{-1, 9, 9}, {12, 2, 9}, {-25, 5, 5}, {3, 3, 3}}) {
        clip->loopMode = "loop", clip->currentFrame = wanted;
        EXPECT_EQ(clip->currentFrame, looping);
        clip->loopMode = "playonce", clip->currentFrame = wanted;
        EXPECT_EQ(clip->currentFrame, once);
    }
    EXPECT_THROW(clip->loopMode = "backwards", Error);

    clip->loopMode = "loop", clip->currentFrame = 7;
    EXPECT_EQ(clip->currentLabel, "B");
    // B is the last label, so the search goes on from the start.
    EXPECT_EQ(clip->symbol->getNextLabel(), "A");
    EXPECT_EQ(clip->getFrame("C"), -1);
    // Time is in milliseconds and a frame lasts about 41.7 of them: 100 hold two whole frames,
    // from 7 to 9, and 60 backwards hold one, from 9 to 8.
    clip->update(100); // at 24 frames a second
    EXPECT_EQ(clip->currentFrame, 9);
    clip->update(-60);
    EXPECT_EQ(clip->currentFrame, 8);
}

} // namespace
