/*
 * Measures the renderer without flixel on top: one benchmark opens its own window, makes a texture
 * of a white disc and draws it many times a frame, each quad with its own angle, place and tint.
 * FrameTimes supplies the two counters.
 */
#include "frame_times.h"
#include "platform/graphics/renderer.h"
#include "support/windowed_host.h"

#include <benchmark/benchmark.h>
#include <cmath>

using namespace platform;

// The batch alone: turning, tinted, smoothed pictures, all different. bench/love/main.lua draws the same.
static void turningQuads(benchmark::State& state) {
    const int count = int(state.range(0)), size = int(state.range(1));
    // Declared first and so destroyed last, after the texture and the renderer that were made
    // while its window was open.
    WindowedHost host(1280, 720);
    std::unique_ptr<Renderer> renderer = Renderer::create();
    Image disc(size, size);
    float radius = float(size) / 2;
    for (int y = 0; y < size; ++y)
        for (int x = 0; x < size; ++x)
            if (std::hypot(float(x) + .5f - radius, float(y) + .5f - radius) < radius)
                disc.setPixel(x, y, 0xFFFFFFFF);
    TextureRef texture = Texture::create(disc);

    FrameTimes times;
    int frame = 0;
    for (auto _ : state) {
        renderer->begin(1280, 720);
        for (int i = 0; i < count; ++i) {
            float angle = float(i + frame) * .01f, sine = std::sin(angle), cosine = std::cos(angle);
            float x = float(i * 7919 % 1280), y = float(i * 104729 % 720);
            Quad quad{.texture = texture.get(), .source = {0, 0, float(size), float(size)}, .smooth = true};
            // Turns the disc about its middle: the last two numbers are chosen so that the point
            // (radius, radius) lands on (x, y) at every angle. At angle 0 they are x - radius and
            // y - radius.
            quad.matrix = {
                cosine, sine, -sine, cosine, x - radius * (cosine - sine), y - radius * (sine + cosine)};
            quad.multiplier = {float(i % 11) / 10, float(i % 7) / 6, float(i % 5) / 4, .8f};
            renderer->draw(quad);
        }
        renderer->end();
        // Comes after end, so that the fence stands behind this frame's drawing.
        times.frameDone();
        host.present();
        ++frame;
    }
    state.counters["processor_ms"] = times.processorTime();
    state.counters["median_ms"] = times.median();
}
BENCHMARK(turningQuads)
    ->Args({10000, 16})
    ->Args({1000, 128})
    ->Iterations(200)
    ->UseRealTime()
    ->Unit(benchmark::kMillisecond);
