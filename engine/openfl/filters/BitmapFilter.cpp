/*
 * Draws content into a picture of its own and passes that through one shader effect after another
 * before it reaches the target it was meant for. Each filter supplies its part through effect();
 * ColorMatrixFilter builds one from twenty numbers. `presentTarget` ties nested calls together: an
 * inner call returns to the target that the outer one had set.
 */
#include "openfl/filters/BitmapFilter.h"

#include "lime/app/Application.h"
#include "platform/graphics/renderer.h"

#include <cmath>

namespace openfl::filters {

// What is being drawn into: a camera with filters may lie in a game with filters.
static platform::TextureRef presentTarget;

void renderFiltered(platform::Renderer& renderer, const Array<Ref<BitmapFilter>>& filters,
                    const platform::Rect& area, const std::function<void()>& content) {
    if (filters.isNull() || filters.length == 0) return content();
    std::vector<const platform::Effect*> effects;
    for (const Ref<BitmapFilter>& filter : filters)
        if (const platform::Effect* effect = filter ? filter->effect() : nullptr) effects.push_back(effect);
    // Without any effect the content still goes through the picture, and the final step needs an
    // entry to draw it with.
    if (effects.empty()) effects.push_back(nullptr);

    int width = wholeNumber(std::round(area.width)), height = wholeNumber(std::round(area.height));
    if (width <= 0 || height <= 0) return;
    platform::TextureRef outer = presentTarget, picture = renderer.scratch(width, height), next;
    auto drawInto = [&](const platform::TextureRef& target) {
        presentTarget = target;
        renderer.setTarget(target);
        // The outer target isn't cleared, as it may already hold what was drawn before.
        if (target != outer) renderer.clear({0, 0, 0, 0});
    };
    drawInto(picture);
    content();
    // All but the last effect go back and forth between two pictures: with three effects, the
    // first draws from A to B, the second from B to A, the last from A to the outer target.
    for (size_t i = 0; i + 1 < effects.size(); ++i) {
        if (!next) next = renderer.scratch(width, height);
        drawInto(next);
        renderer.drawPicture(picture, effects[i]);
        std::swap(picture, next);
    }
    drawInto(outer);
    renderer.drawPicture(picture, effects.back(), false,
                         {std::round(area.x), std::round(area.y), float(width), float(height)});
}

// ---- ColorMatrixFilter ----

static constexpr const char* matrixVertex = R"(#version 120
attribute vec4 openfl_Position;
attribute vec2 openfl_TextureCoord;
uniform mat4 openfl_Matrix;
varying vec2 coordinate;
void main() {
    coordinate = openfl_TextureCoord;
    gl_Position = openfl_Matrix * openfl_Position;
})";

// Colours come multiplied by their alpha, so that is undone before the matrix and redone after it;
// at alpha 0 nothing is divided. An offset of 51 adds 51 / 255 = 0.2.
static constexpr const char* matrixFragment = R"(#version 120
uniform sampler2D bitmap;
uniform mat4 factors;
uniform vec4 offsets;
varying vec2 coordinate;
void main() {
    vec4 colour = texture2D(bitmap, coordinate);
    if (colour.a > 0.0) colour.rgb /= colour.a;
    colour = clamp(colour * factors + offsets / 255.0, 0.0, 1.0);
    gl_FragColor = vec4(colour.rgb * colour.a, colour.a);
})";

ColorMatrixFilter::ColorMatrixFilter(Array<double> matrix)
    : values(matrix.isNull() ? Array<double>{1, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 1, 0}
                             : matrix) {}

const platform::Effect* ColorMatrixFilter::effect() {
    platform::Renderer* renderer = lime::app::Application::current->renderer();
    if (!renderer) return nullptr;
    std::vector<double> factors, offsets;
    // Four rows of five: the numbers 4, 9, 14 and 19 are the offsets, the other sixteen the
    // factors.
    for (int i = 0; i < 20; ++i) (i % 5 == 4 ? offsets : factors).push_back(values[i]);
    // OpenGL takes the numbers column by column, so the rows become columns: hence colour * factors.
    if (!present) present = std::make_unique<platform::Effect>(); // others may still hold it
    present->program = renderer->program(matrixVertex, matrixFragment);
    present->uniforms = {{.name = "factors", .numbers = factors}, {.name = "offsets", .numbers = offsets}};
    return present.get();
}

ColorMatrixFilter::~ColorMatrixFilter() = default;

} // namespace openfl::filters
