/*
 * Times how long it takes to parse a texture atlas, build its clip and draw 300 frames of it into
 * pages, with the files read and the sheet loaded once beforehand, outside the timed loop.
 */
#include "animateatlas/FramePages.h"
#include "animateatlas/SpriteMovieClip.h"
#include "open_game.h"
#include "runtime/std/Json.h"
#include "settings/content_files.h"

#include <benchmark/benchmark.h>

using animateatlas::displayobject::SpriteAnimationLibrary;
using animateatlas::displayobject::SpriteMovieClip;

// A figure of 28 frames, danced through until it is 300 frames long: the wait while a character is loaded.
static void drawLongAtlas(benchmark::State& state) {
    openGame();
    const String folder = "tests/scenarios/texture_atlas/mods/images/characters/clack/";
    Ref<openfl::display::BitmapData> sheet = openfl::display::BitmapData::fromFile(folder + "spritemap.png");
    const String animation = readText(folder + "Animation.json"),
                 places = readText(folder + "spritemap.json");
    // Every round parses the texts anew and makes its own clip and pages; the two strings and the
    // sheet are shared by all rounds.
    for (auto _ : state) {
        Ref<SpriteMovieClip> clip =
            make<SpriteAnimationLibrary>(haxe::Json::parse(animation).to<Record>(),
                                         haxe::Json::parse(places).to<Record>(), sheet)
                ->createAnimation(false);
        animateatlas::FramePages pages(300);
        for (int i = 0; i < 300; ++i) {
            // The index goes up to 299, far past the figure's 28 frames.
            clip->currentFrame = i;
            pages.draw(*clip);
        }
    }
}
BENCHMARK(drawLongAtlas)->Unit(benchmark::kMillisecond)->UseRealTime();
