/*
 * Draws the runs of a batch with OpenGL. paint aims at the target, sends vertices and shades once
 * and goes through the runs in order: a blend the card can do goes straight to draw, the others to
 * mix, which draws on a sheet and combines that with a copy of the target. draw points the
 * attributes at the run's part of the buffers and uses the plain, full or effect program. They
 * share OpenGL's bindings, so the order of steps matters, and texture unit 0 is left active.
 */
#include "platform/graphics/painter.h"
#include "platform/graphics/blending.h"
#include "platform/graphics/standard_programs.h"
#include "platform/numbers.h"

#include <algorithm>
#include <cmath>
#include <cstddef>
#include <epoxy/gl.h>

namespace platform {

static Tile makePixel(std::uint32_t colour) {
    Tile tile;
    tile.shown = tile.stored = {0, 0, 1, 1};
    glGenTextures(1, &tile.name);
    glBindTexture(GL_TEXTURE_2D, tile.name);
    // OpenGL's default filter expects mipmaps, without which the texture would be incomplete.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_NEAREST);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, 1, 1, 0, GL_RGBA, GL_UNSIGNED_BYTE, &colour);
    return tile;
}

// Every run counts its vertices from 0, so one list serves them all.
static unsigned makeIndices() {
    // Two triangles for each quad: quad 1 gives 4 5 6 and 4 6 7. The last corner is 16383 * 4 + 3
    // = 65535, the highest 16-bit index.
    std::vector<std::uint16_t> list;
    for (int quad = 0; quad < Batch::longestRun; ++quad)
        for (int corner : {0, 1, 2, 0, 2, 3}) list.push_back(std::uint16_t(quad * 4 + corner));
    unsigned name = 0;
    glGenBuffers(1, &name);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, name);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(list.size() * 2), list.data(), GL_STATIC_DRAW);
    return name;
}

// Needs a current OpenGL context, since textures and buffers are made here. Sheets and mixers wait
// until a blend asks for them.
Painter::Painter()
    : plain_(withVersion(true, plainVertex), withVersion(false, plainFragment)),
      full_(withVersion(true, fullVertex), withVersion(false, fullFragment)), mixers_(16),
      white_(makePixel(0xFFFFFFFF)), transparent_(makePixel(0)), indices_(makeIndices()) {
    glGenBuffers(1, &vertices_);
    glGenBuffers(1, &shades_);
}

Painter::~Painter() {
    // A sheet that was never fitted still has the name 0, which OpenGL ignores when deleting.
    for (unsigned name : {white_.name, transparent_.name, layer_.name, below_.name})
        glDeleteTextures(1, &name);
    for (unsigned name : {vertices_, shades_, indices_}) glDeleteBuffers(1, &name);
    for (unsigned name : {layer_.framebuffer, below_.framebuffer}) glDeleteFramebuffers(1, &name);
}

// A box of the target as OpenGL counts.
static Area toFramebuffer(const Area& area, const Target& target) {
    if (target.framebuffer) return area;
    // The window counts rows from the bottom: at height 600, a box at y 10 that is 50 high starts
    // at 600 - 10 - 50 = 540.
    return {area.x, target.height - area.y - area.height, area.width, area.height};
}

static void scissor(const Area& area) { glScissor(area.x, area.y, area.width, area.height); }

void Painter::aim(const Target& target) const {
    glBindFramebuffer(GL_FRAMEBUFFER, target.framebuffer);
    glViewport(0, 0, target.width, target.height);
    glEnable(GL_SCISSOR_TEST);
    scissor(toFramebuffer(target.clip, target));
}

template <class Elements> static void sendElements(unsigned buffer, const Elements& elements) {
    if (elements.empty()) return;
    glBindBuffer(GL_ARRAY_BUFFER, buffer);
    // New storage each time: the card may still be reading the old one.
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(elements.size() * sizeof elements[0]), elements.data(),
                 GL_STREAM_DRAW);
}

void Painter::paint(const Batch& batch, const Target& target) {
    aim(target);
    sendElements(vertices_, batch.vertices);
    sendElements(shades_, batch.shades);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indices_);
    // What no stream fills, programs of others read as these.
    glVertexAttrib1f(openflAlpha, 1);
    glVertexAttrib4f(openflColorMultiplier, 1, 1, 1, 1);
    glVertexAttrib4f(openflColorOffset, 0, 0, 0, 0);
    glEnable(GL_BLEND);
    for (const Run& run : batch.runs) {
        if (needsCopy(run.manner.blend)) {
            mix(run, batch, target);
            continue;
        }
        useBlending(run.manner.blend);
        draw(run, target);
    }
}

static void bindTile(Tile& tile, bool smooth) {
    glBindTexture(GL_TEXTURE_2D, tile.name);
    // The filter belongs to the texture, so the tile remembers it and the calls are spared while
    // it stays the same.
    if (tile.smooth == smooth) return;
    tile.smooth = smooth;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, smooth ? GL_LINEAR : GL_NEAREST);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, smooth ? GL_LINEAR : GL_NEAREST);
}

static void stream(Attribute attribute, int components, std::size_t element, std::size_t size,
                   std::size_t offset) {
    glEnableVertexAttribArray(attribute);
    // The pointer is a byte offset into the buffer bound at this moment, so the caller binds it
    // first. Starting at the run's first element makes index 0 its first corner.
    glVertexAttribPointer(attribute, components, GL_FLOAT, false, int(size),
                          reinterpret_cast<void*>(element * size + offset));
}

static void streamVertices(unsigned buffer, std::size_t first, bool tinted) {
    glBindBuffer(GL_ARRAY_BUFFER, buffer);
    stream(position, 2, first, sizeof(Vertex), offsetof(Vertex, x));
    stream(textureCoordinate, 2, first, sizeof(Vertex), offsetof(Vertex, u));
    if (tinted) stream(colorMultiplier, 4, first, sizeof(Vertex), offsetof(Vertex, tint));
    // An earlier run may have left these on, pointing at shades that a plain run doesn't have.
    // Switched off, alpha and colorOffset read the constants set in paint; streamShades switches
    // all three on again.
    for (Attribute other : {alpha, colorOffset, shift}) glDisableVertexAttribArray(other);
}

static void streamShades(unsigned buffer, std::size_t first) {
    glBindBuffer(GL_ARRAY_BUFFER, buffer);
    // Three components: the fourth then reads 1, since alpha travels on its own.
    stream(colorMultiplier, 3, first, sizeof(Shade), offsetof(Shade, multiplier));
    stream(alpha, 1, first, sizeof(Shade), offsetof(Shade, multiplier.alpha));
    stream(colorOffset, 4, first, sizeof(Shade), offsetof(Shade, offset));
    // Takes hue, saturation, brightness and opacity in one go, so these must stay neighbours in
    // Shade, in this order.
    stream(shift, 4, first, sizeof(Shade), offsetof(Shade, hue));
}

void Painter::draw(const Run& run, const Target& target) {
    bool plain = run.manner.look == Look::Plain;
    streamVertices(vertices_, run.firstVertex, plain);
    if (!plain) streamShades(shades_, run.firstShade);
    if (run.manner.look == Look::Effect) {
        useEffect(run, target);
    } else {
        const Program& program = plain ? plain_ : full_;
        program.use();
        double up = target.framebuffer ? 1 : -1;
        // Two factors and two offsets. For a window 600 high, y 0 gives 1, the top, and y 600
        // gives -2 + 1 = -1. In a framebuffer the sign turns, so that the top row is stored first.
        program.set("view", {2.0 / target.width, up * 2 / target.height, -1, -up});
    }
    bindTile(run.manner.tile ? *run.manner.tile : white_, run.manner.smooth);
    glDrawElements(GL_TRIANGLES, run.quads * 6, GL_UNSIGNED_SHORT, nullptr);
    ++calls;
}

void Painter::useEffect(const Run& run, const Target& target) {
    const Program& program = *run.effect.program;
    program.use();
    int unit = 0;
    // The effect's own values go first, so that those set further down win where names are the
    // same.
    for (const Uniform& uniform : run.effect.uniforms) {
        if (!program.isSampler(uniform.name)) {
            program.set(uniform.name, uniform.numbers.data(), uniform.numbers.size());
            continue;
        }
        // Unit 0 is kept for the tile being drawn; the first sampler gets unit 1.
        ++unit;
        glActiveTexture(GL_TEXTURE0 + unsigned(unit));
        Tile* tile = uniform.texture ? uniform.texture->onlyTile() : nullptr;
        // Without a single tile to read, the sampler gets the transparent pixel, and that is never
        // smoothed.
        bindTile(tile ? *tile : transparent_, tile && uniform.smooth);
        program.set(uniform.name, {double(unit)});
    }
    // draw binds the run's tile next, and it has to land on unit 0.
    glActiveTexture(GL_TEXTURE0);

    double up = target.framebuffer ? 1 : -1;
    const Area& size = run.manner.tile ? run.manner.tile->stored : Batch::whitePixel;
    program.set("bitmap", {0});
    // The same factors and offsets as `view`, written column by column as a 4 by 4 matrix.
    program.set("openfl_Matrix",
                {2.0 / target.width, 0, 0, 0, 0, up * 2 / target.height, 0, 0, 0, 0, 1, 0, -1, -up, 0, 1});
    program.set("openfl_TextureSize", {double(size.width), double(size.height)});
    program.set("hasTransform", {run.manner.wholePicture ? 0.0 : 1.0});
    program.set("hasColorTransform", {run.tinted ? 1.0 : 0.0});
}

void Painter::Sheet::fit(const Target& target) {
    // A sheet only grows, each side on its own: 800 by 600, fitted to 600 by 800, becomes 800 by
    // 800. The old pixels are lost, but mix fills the area it uses anew each time.
    if (width >= target.width && height >= target.height) return;
    width = std::max(width, target.width);
    height = std::max(height, target.height);
    if (!name) {
        glGenTextures(1, &name);
        glGenFramebuffers(1, &framebuffer);
    }
    glBindTexture(GL_TEXTURE_2D, name);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_NEAREST);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, name, 0);
}

// The pixels that a run of one quad can touch.
static Area bounds(const Vertex* corners, const Area& clip) {
    auto [left, right] = std::minmax({corners[0].x, corners[1].x, corners[2].x, corners[3].x});
    auto [top, bottom] = std::minmax({corners[0].y, corners[1].y, corners[2].y, corners[3].y});
    auto within = [](float value, int start, int length) {
        return wholeWithin(start, value, start + length);
    };
    // Rounded outwards, so that pixels covered in part count too: 10.2 to 20.7 becomes 10 to 21, a
    // width of 11.
    int x = within(std::floor(left), clip.x, clip.width), y = within(std::floor(top), clip.y, clip.height);
    return {x, y, within(std::ceil(right), clip.x, clip.width) - x,
            within(std::ceil(bottom), clip.y, clip.height) - y};
}

// Draws the quad on a sheet of its own, copies what lies below
// it, and lays the mixture of both over the target.
void Painter::mix(const Run& run, const Batch& batch, const Target& target) {
    // Four corners are the whole run, because Batch gives each quad with such a blend a run of its
    // own.
    Area area = toFramebuffer(bounds(&batch.vertices[run.firstVertex], target.clip), target);
    if (area.width <= 0 || area.height <= 0) return;
    // Fitted to the same targets, both sheets keep the same size, and one `size` serves the mixer
    // for both.
    layer_.fit(target);
    below_.fit(target);

    // fit may have left a sheet bound, and the copy reads from the framebuffer that is bound.
    glBindFramebuffer(GL_FRAMEBUFFER, target.framebuffer);
    glBindTexture(GL_TEXTURE_2D, below_.name);
    glCopyTexSubImage2D(GL_TEXTURE_2D, 0, area.x, area.y, area.x, area.y, area.width, area.height);

    // The quad must land on the empty sheet unmixed, and the mixer writes a finished result, so
    // blending stays off for both.
    glDisable(GL_BLEND);
    glBindFramebuffer(GL_FRAMEBUFFER, layer_.framebuffer);
    // The box limits clearing, drawing and mixing alike; outside it the sheets hold leftovers.
    scissor(area);
    glClearColor(0, 0, 0, 0);
    glClear(GL_COLOR_BUFFER_BIT);
    // Gets the real target, not the sheet: viewport and row order stay the same, so a pixel has
    // one place in target, layer and copy.
    draw(run, target);

    // Built when its blend first comes up, then kept. The blend's value is the index and must stay
    // below the 16 places made in the constructor.
    std::unique_ptr<Program>& mixer = mixers_[std::size_t(run.manner.blend)];
    if (!mixer) mixer = std::make_unique<Program>(mixingVertex, mixingFragment(run.manner.blend));
    glBindFramebuffer(GL_FRAMEBUFFER, target.framebuffer);
    mixer->use();
    mixer->set("layer", {0});
    mixer->set("below", {1});
    // The sheet may be larger than the target, and the program divides pixel places by the size of
    // the texture.
    mixer->set("size", {double(layer_.width), double(layer_.height)});
    glActiveTexture(GL_TEXTURE1);
    glBindTexture(GL_TEXTURE_2D, below_.name);
    glActiveTexture(GL_TEXTURE0);
    glBindTexture(GL_TEXTURE_2D, layer_.name);
    // Fills the whole viewport, since mixingVertex passes the corners on unchanged; the scissor
    // box cuts it down to the area.
    glRectf(-1, -1, 1, 1);

    glEnable(GL_BLEND);
    // Later runs rely on the box that aim set.
    scissor(toFramebuffer(target.clip, target));
}

} // namespace platform
