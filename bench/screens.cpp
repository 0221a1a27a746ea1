/*
 * Measures flixel in the window that openGame shares between benchmarks, which also clears the
 * state for the next one. Turning sprites and the sheet run whole application frames and are
 * judged by real time; the other sprite benchmarks call update and draw of the state themselves,
 * and the tween only its manager. The sprites are added to FlxG::state.
 */
#include "flixel/FlxSprite.h"
#include "flixel/system/frontEnds/FrontEnds.h"
#include "flixel/tweens/FlxTween.h"
#include "frame_times.h"
#include "open_game.h"
#include "platform/files/files.h"

#include <benchmark/benchmark.h>
#include <cmath>

using namespace flixel;

// Tests the centre of each pixel, hence the .5. With size 16 the radius is 8: pixel (8, 0) lies
// 7.52 from the middle and turns white, pixel (0, 0) lies 10.6 away and is left as it was.
static Ref<openfl::display::BitmapData> disc(int size) {
    platform::Image image(size, size);
    double radius = size / 2.0;
    for (int y = 0; y < size; ++y)
        for (int x = 0; x < size; ++x)
            if (std::hypot(x + .5 - radius, y + .5 - radius) < radius) image.setPixel(x, y, 0xFFFFFFFF);
    return make<openfl::display::BitmapData>(std::move(image));
}

// Whole frames with turning, tinted, smoothed sprites. bench/love/main.lua draws the same picture.
static void turningSprites(benchmark::State& state) {
    const int count = int(state.range(0)), size = int(state.range(1));
    openGame();
    Ref<openfl::display::BitmapData> picture = disc(size);
    std::vector<Ref<FlxSprite>> sprites;
    for (int i = 0; i < count; ++i) {
        // The large factors scatter the sprites without chance, so each run draws the same
        // picture: sprite 1 of size 16 gets x = 239 - 8 = 231 and y = 329 - 8 = 321. With 10,000
        // sprites the products reach about 1.05 billion, which still fits an int; far more sprites
        // would overflow it.
        Ref<FlxSprite> sprite = FlxG::state->add(
            make<FlxSprite>(i * 7919 % 1280 - size / 2, i * 104729 % 720 - size / 2, picture));
        // The three cycles share no factor, so a tint returns only after 11 * 7 * 5 = 385 sprites.
        sprite->color = util::FlxColor::fromRGBFloat(i % 11 / 10.0, i % 7 / 6.0, i % 5 / 4.0);
        sprite->alpha = .8;
        sprite->antialiasing = true;
        sprites.push_back(sprite);
    }
    FrameTimes times;
    // The callback holds a reference to the local times.
    lime::app::Application::current->beforePresent = [&](platform::Renderer&) { times.frameDone(); };
    int frame = 0;
    for (auto _ : state) {
        ++frame;
        // .573 degrees are about .01 radians, the step that bench/sprites.cpp uses for its quads.
        for (int i = 0; i < count; ++i) sprites[size_t(i)]->angle = (i + frame) * .573;
        lime::app::Application::current->frame();
    }
    // The application outlives this function, so the callback has to go before times does.
    lime::app::Application::current->beforePresent = nullptr;
    state.counters["processor_ms"] = times.processorTime();
    state.counters["median_ms"] = times.median();
}
BENCHMARK(turningSprites)
    ->Args({10000, 16})
    ->Args({1000, 128})
    ->Iterations(200)
    ->UseRealTime()
    ->Unit(benchmark::kMillisecond);

// What the screen itself takes of a frame, without the renderer: sprites that turn in sight, and others that
// exist and are nowhere near the screen.
static void updateAndDraw(benchmark::State& state, int count, double left, bool turning) {
    openGame();
    Ref<openfl::display::BitmapData> picture = disc(16);
    std::vector<Ref<FlxSprite>> sprites;
    for (int i = 0; i < count; ++i)
        sprites.push_back(FlxG::state->add(make<FlxSprite>(left + i % 1000, i % 700, picture)));
    for (auto _ : state) {
        // turning is part of the condition, so sprites that stand still cost not even a walk over
        // the list.
        for (size_t i = 0; turning && i < sprites.size(); ++i) sprites[i]->angle += 1;
        FlxG::state->update(1.0 / 60);
        FlxG::cameras->startDrawing();
        FlxG::state->draw();
    }
}
static void spritesInSight(benchmark::State& state) { updateAndDraw(state, 10000, 0, true); }
// From x = 5000 to 5999, far right of the 1280 pixels of the game.
static void spritesOffScreen(benchmark::State& state) { updateAndDraw(state, 20000, 5000, false); }
BENCHMARK(spritesInSight)->Unit(benchmark::kMillisecond);
BENCHMARK(spritesOffScreen)->Unit(benchmark::kMillisecond);

// From the files to the first picture.
static void loadSheet(benchmark::State& state) {
    openGame();
    std::string folder = platform::host().saveFolder(), png = folder + "/sheet.png";
    platform::Image sheet(4096, 4096);
    std::string xml = "<TextureAtlas>";
    for (int i = 0; i < 1000; ++i) {
        // 32 cells of 128 pixels fill the width of 4096, and 1000 frames need 32 rows, which fill
        // the height. Frame 33 stands at (128, 128). The loops below leave a margin of 8 pixels in
        // each cell.
        int x = i % 32 * 128, y = i / 32 * 128;
        for (int row = 8; row < 120; ++row) // soft shapes with some grain, as drawn characters have
            for (int column = 8; column < 120; ++column)
                sheet.setPixel(x + column, y + row,
                               0xFF000000u | uint32_t((column / 16 * 40 + i) << 16 |
                                                      (row / 8 * 9 + (column * row) % 3) << 8 | i % 256));
        // The negative offsets mark trimmed frames: the 128 pixel picture sits 3 right and 4 down
        // in a frame of 140.
        xml += "<SubTexture name=\"frame" + std::to_string(i) + "\" x=\"" + std::to_string(x) + "\" y=\"" +
               std::to_string(y) +
               "\" width=\"128\" height=\"128\" frameX=\"-3\" frameY=\"-4\" frameWidth=\"140\" "
               "frameHeight=\"140\"/>";
    }
    sheet.savePng(png);
    platform::files::write(folder + "/sheet.xml", xml + "</TextureAtlas>");
    for (auto _ : state) {
        Ref<graphics::FlxGraphic> graphic =
            graphics::FlxGraphic::fromBitmapData(openfl::display::BitmapData::fromFile(png), true);
        Ref<FlxSprite> sprite = FlxG::state->add(make<FlxSprite>());
        sprite->frames = graphics::frames::FlxAtlasFrames::fromSparrow(
            graphic, platform::files::read(folder + "/sheet.xml"));
        sprite->animation->addByPrefix("all", "frame");
        sprite->animation->play("all");
        lime::app::Application::current->frame();
        // Without both removals sprites would pile up in the state and graphics in the cache, and
        // later rounds would measure more than one sheet.
        FlxG::state->remove(sprite, true);
        FlxG::bitmap->remove(graphic);
    }
}
BENCHMARK(loadSheet)->UseRealTime()->Unit(benchmark::kMillisecond);

// One field of one sprite, a frame.
static void tweenOfOneField(benchmark::State& state) {
    openGame();
    Ref<FlxSprite> sprite = FlxG::state->add(make<FlxSprite>());
    // At 0.016 a step, 1e9 seconds take 62.5 billion updates, so the tween does not end while it
    // is measured.
    tweens::FlxTween::tween(sprite, Record{{"x", 100}}, 1e9);
    for (auto _ : state) tweens::FlxTween::globalManager->update(0.016);
    // The manager is global and would carry the tween into later benchmarks.
    tweens::FlxTween::globalManager->clear();
}
BENCHMARK(tweenOfOneField);
