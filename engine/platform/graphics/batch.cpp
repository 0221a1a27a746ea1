/*
 * Turns quads into vertices and gathers them in runs that one call can draw. The first add works
 * out the place of a quad and splits it by the tiles of its texture. The second drops what misses
 * the clip rectangle, picks look and blend, lets run() continue the last run or open another, and
 * appends the corners, with shades unless the run is plain. Only the last run can grow, which
 * keeps the order of drawing.
 */
#include "platform/graphics/batch.h"
#include "platform/graphics/blending.h"
#include "platform/graphics/program.h"

#include <algorithm>

namespace platform {

void Batch::clear() {
    runs.clear();
    vertices.clear();
    shades.clear();
}

static bool fits(const Run& run, const Manner& manner) {
    const Manner& other = run.manner;
    if (other.tile != manner.tile || other.blend != manner.blend || other.smooth != manner.smooth)
        return false;
    // A blend that needs a copy gets a run for each quad, because it reads what the quads before
    // it have left on the target.
    if (other.wholePicture != manner.wholePicture || run.quads == Batch::longestRun ||
        needsCopy(manner.blend))
        return false;
    // Compares with the run's own copy, since the pointer in its manner may lead to an effect that
    // is gone.
    if (manner.look == Look::Effect) return other.look == Look::Effect && run.effect == *manner.effect;
    // The full program draws plain quads as well.
    return other.look == manner.look || other.look == Look::Full;
}

Run& Batch::run(const Manner& manner, Texture* texture) {
    if (!runs.empty() && fits(runs.back(), manner)) return runs.back();
    Run& run = runs.emplace_back();
    run.manner = manner;
    if (manner.effect) run.effect = *manner.effect;
    if (texture) run.texture = texture->shared_from_this();
    // Taken before the quad is added, so these are the places of its first corner. The two differ
    // once a plain run has added vertices without shades.
    run.firstVertex = vertices.size();
    run.firstShade = shades.size();
    return run;
}

static Rect common(const Rect& rect, const Area& area) {
    float left = std::max(rect.x, float(area.x)), top = std::max(rect.y, float(area.y));
    float right = std::min(rect.x + rect.width, float(area.x + area.width));
    float bottom = std::min(rect.y + rect.height, float(area.y + area.height));
    // Without overlap a side comes out negative, which add tests for: 0 to 10 against 20 to 30
    // gives 10 - 20 = -10.
    return {left, top, right - left, bottom - top};
}

void Batch::add(const Quad& quad, const Matrix& view, const Area& clip) {
    Matrix place = combine(quad.matrix, view);
    if (!quad.texture) return add(quad, nullptr, quad.source, place, clip);
    if (Tile* tile = quad.texture->onlyTile()) return add(quad, tile, quad.source, place, clip);
    for (Tile& tile : quad.texture->tiles_) {
        Rect part = common(quad.source, tile.shown);
        if (part.width > 0 && part.height > 0) add(quad, &tile, part, place, clip);
    }
}

static bool outside(const float (&places)[4], int start, int length) {
    // Judges one axis by the outermost corners, so a turned quad may pass and still miss the box.
    // Merely touching an edge counts as outside.
    auto [first, last] = std::minmax({places[0], places[1], places[2], places[3]});
    return last <= float(start) || first >= float(start + length);
}

static constexpr Colour noOffset{0, 0, 0, 0};

void Batch::add(const Quad& quad, Tile* tile, const Rect& part, const Matrix& place, const Area& clip,
                bool wholePicture) {
    // Each corner on its own, so that neighbouring tiles meet in exactly the same points.
    float left = part.x - quad.source.x, right = part.x + part.width - quad.source.x;
    float top = part.y - quad.source.y, bottom = part.y + part.height - quad.source.y;
    float x[] = {place.a * left + place.c * top + place.tx, place.a * right + place.c * top + place.tx,
                 place.a * right + place.c * bottom + place.tx, place.a * left + place.c * bottom + place.tx};
    float y[] = {place.b * left + place.d * top + place.ty, place.b * right + place.d * top + place.ty,
                 place.b * right + place.d * bottom + place.ty, place.b * left + place.d * bottom + place.ty};
    if (outside(x, clip.x, clip.width) || outside(y, clip.y, clip.height)) return;

    // An effect without a valid program counts as none, and the quad gets a standard look.
    bool usable = quad.effect && quad.effect->program && quad.effect->program->valid();
    const Effect* effect = usable ? quad.effect : nullptr;
    bool shifted = quad.hue || quad.saturation || quad.brightness || quad.offset != noOffset;
    Look look = effect ? Look::Effect : shifted ? Look::Full : Look::Plain;
    // The standard programs add by alpha 0 and need no other arithmetic.
    bool adds = quad.blend == Blend::Add && !effect;
    Blend blend = adds ? Blend::Normal : quad.blend;
    // The reference stays good to the end, because only other lists than `runs` grow below.
    Run& run = this->run({tile, look, blend, quad.smooth, wholePicture, effect}, quad.texture);
    run.quads++;

    const Area& stored = tile ? tile->stored : whitePixel;
    float width = float(stored.width), height = float(stored.height);
    // From pixels of the whole texture to fractions of the tile: stored from 256 and 512 wide, a
    // part at 384 that is 64 wide goes from 128 / 512 = 0.25 to 0.375.
    float u = (part.x - float(stored.x)) / width, toU = u + part.width / width;
    float v = (part.y - float(stored.y)) / height, toV = v + part.height / height;
    const Colour& colour = quad.multiplier;
    Colour mixed = tint(colour, adds);
    Vertex* vertex = addVertices();
    vertex[0] = {x[0], y[0], u, v, mixed};
    vertex[1] = {x[1], y[1], toU, v, mixed};
    vertex[2] = {x[2], y[2], toU, toV, mixed};
    vertex[3] = {x[3], y[3], u, toV, mixed};

    // Asks the run, not the quad: a plain quad that joined a full run needs shades too, or the
    // shades of later quads would no longer match their vertices.
    if (run.manner.look == Look::Plain) return;
    run.tinted |= quad.offset != noOffset || colour.red != 1 || colour.green != 1 || colour.blue != 1;
    Shade shade{colour, quad.offset, quad.hue, quad.saturation, quad.brightness, adds ? 0.0f : 1.0f};
    shades.insert(shades.end(), 4, shade);
}

} // namespace platform
