/*
 * Collects quads into one batch and has the painter send them to the present target when something
 * forces it. A new target, a changed clip rectangle, a clear, a recorded list and a read each
 * flush first, so that what was drawn earlier lands before them and under the old settings. The
 * view is worked into each quad as it is added, so changing it needs no flush. Textures find the
 * latest renderer through `current_` and flush it as well before their pixels change or are read.
 */
#include "platform/graphics/renderer.h"
#include "platform/graphics/draw_list.h"
#include "platform/graphics/painter.h"
#include "platform/graphics/premultiply.h"
#include "platform/numbers.h"

#include <SDL.h>
#include <algorithm>
#include <cmath>
#include <epoxy/gl.h>
#include <stdexcept>

namespace platform {

Renderer* Renderer::current_ = nullptr;

struct Renderer::State {
    Painter painter;
    Batch batch;
    // The key holds both texts, see `program`.
    std::unordered_map<std::string, std::unique_ptr<Program>> programs;
    struct Scratch {
        TextureRef texture;
        bool used; // since the last `begin`
    };
    std::vector<Scratch> scratches;
    // Kept from `begin`, so that `setTarget` can come back to the screen in the middle of a
    // picture.
    int screenWidth = 0, screenHeight = 0;
    TextureRef texture; // drawn into; null: the screen
    Target target;      // of width 0 when nothing can be drawn
};

std::unique_ptr<Renderer> Renderer::create() {
    // Asking libepoxy for anything without a context ends the program.
    if (!SDL_GL_GetCurrentContext()) throw std::runtime_error("There is no OpenGL context");
    // Version 2.1 reads as 21. Framebuffers belong to OpenGL itself from 3.0 on, so only older
    // contexts are asked for the extension.
    int version = epoxy_gl_version();
    if (version < 21 || (version < 30 && !epoxy_has_gl_extension("GL_ARB_framebuffer_object")))
        throw std::runtime_error(
            "The game needs OpenGL 2.1 with framebuffers. This display's driver offers less: " +
            std::string(reinterpret_cast<const char*>(glGetString(GL_VERSION))));
    return std::unique_ptr<Renderer>(new Renderer);
}

Renderer::Renderer() : state_(std::make_unique<State>()) {
    // Numbers start at 1, so the 0 in a texture made without a renderer matches none.
    static unsigned count = 0;
    number_ = ++count;
    // Renderers form a stack: each remembers the one before it and puts it back when it goes, so
    // the latest has to go first.
    before_ = std::exchange(current_, this);
    glGetIntegerv(GL_MAX_TEXTURE_SIZE, &longestTexture_);
}

Renderer::~Renderer() {
    // Textures let go here still need the renderer to free their memory.
    state_->batch.clear();
    // A texture deletes its OpenGL names only while `current_` bears its renderer's number, so
    // these references have to go before `current_` changes.
    state_->texture = nullptr;
    state_->scratches.clear();
    current_ = before_;
}

void Renderer::begin(int screenWidth, int screenHeight) {
    // The size has to be stored before `setTarget`, which copies it for the screen.
    state_->screenWidth = screenWidth;
    state_->screenHeight = screenHeight;
    state_->painter.calls = 0;
    // A scratch outlives one picture in which nobody asked for it, no more: used in picture 1, it
    // is kept and unmarked at the start of picture 2, and dropped at the start of picture 3 if
    // picture 2 didn't use it.
    std::erase_if(state_->scratches, [](const State::Scratch& scratch) { return !scratch.used; });
    for (State::Scratch& scratch : state_->scratches) scratch.used = false;
    setTarget(nullptr);
    clear({0, 0, 0, 1});
}

bool Renderer::setTarget(const TextureRef& texture) {
    // What was collected belongs to the old target and has to be painted before that changes.
    flush();
    State& state = *state_;
    view_ = {};
    state.texture = texture;
    // The width stays 0 when `framebuffer` gives 0, as for several tiles or none. Later flushes
    // then drop their quads instead of painting them.
    state.target = {};
    if (!texture) {
        state.target = {0, state.screenWidth, state.screenHeight, {}};
    } else if (unsigned framebuffer = texture->framebuffer()) {
        state.target = {framebuffer, texture->width(), texture->height(), {}};
    }
    clearClip();
    return state.target.width;
}

void Renderer::clear(const Colour& colour) {
    flush();
    if (!state_->target.width) return;
    state_->painter.aim(state_->target);
    // Targets hold premultiplied colours: red 1 with alpha 0.5 is stored as 0.5, 0, 0, 0.5.
    glClearColor(colour.red * colour.alpha, colour.green * colour.alpha, colour.blue * colour.alpha,
                 colour.alpha);
    glClear(GL_COLOR_BUFFER_BIT);
}

void Renderer::setClip(const Rect& clip) {
    Target& target = state_->target;
    auto whole = [](float value, int limit) { return wholeWithin(0, std::round(value), limit); };
    // The edges are rounded, not the size, so that rectangles side by side share an edge without
    // gap or overlap. With x = 10.4 and a width of 5.2 the edges are 10 and 16, which makes 6
    // columns, where rounding the width would give 5. A negative size becomes an empty area.
    int left = whole(clip.x, target.width), top = whole(clip.y, target.height);
    int right = whole(clip.x + clip.width, target.width), bottom = whole(clip.y + clip.height, target.height);
    Area area{left, top, std::max(0, right - left), std::max(0, bottom - top)};
    // Setting the same rectangle again must not break up the batch.
    if (area == target.clip) return;
    flush();
    target.clip = area;
}

void Renderer::clearClip() { setClip({0, 0, float(state_->target.width), float(state_->target.height)}); }

void Renderer::draw(const Quad& quad) {
    // OpenGL leaves undefined what comes of reading a texture while drawing into it, so the target
    // is skipped as a source.
    if (!quad.texture || quad.texture != state_->texture.get())
        state_->batch.add(quad, view_, state_->target.clip);
}

void Renderer::draw(const DrawList& list) {
    // Quads collected so far come before the list. The list's batch is painted directly and not
    // cleared, so it can be drawn again.
    flush();
    if (state_->target.width && !list.batch.empty()) state_->painter.paint(list.batch, state_->target);
}

TextureRef Renderer::scratch(int width, int height) {
    for (State::Scratch& scratch : state_->scratches) {
        const TextureRef& texture = scratch.texture;
        // A count of 1 means that only this list holds the texture. The present target is held by
        // the state too, and so is not handed out.
        if (texture.use_count() > 1 || texture->width() != width || texture->height() != height) continue;
        scratch.used = true;
        return texture;
    }
    state_->scratches.push_back({Texture::create(width, height), true});
    return state_->scratches.back().texture;
}

void Renderer::drawPicture(const TextureRef& picture, const Effect* effect, bool smooth, const Rect& place) {
    Tile* tile = picture ? picture->onlyTile() : nullptr;
    const Target& target = state_->target;
    if (!tile || picture == state_->texture) return;
    // A place of width 0 stands for the whole target.
    Rect area = place.width ? place : Rect{0, 0, float(target.width), float(target.height)};
    Quad quad;
    quad.texture = picture.get();
    quad.source = {0, 0, float(picture->width()), float(picture->height())};
    // Scales the picture to the area: 100 columns over an area 400 wide give a factor of 4. The
    // matrix goes to the batch as it is, without the view.
    quad.matrix = {area.width / quad.source.width, 0, 0, area.height / quad.source.height, area.x, area.y};
    quad.smooth = smooth;
    quad.effect = effect;
    state_->batch.add(quad, tile, quad.source, quad.matrix, target.clip, true);
}

void Renderer::draw(const Corner (&corners)[4], Texture* texture, Blend blend, bool smooth) {
    State& state = *state_;
    Tile* tile = texture ? texture->onlyTile() : nullptr;
    if (texture && (!tile || texture == state.texture.get())) return;
    // Corners count in pixels, OpenGL from 0 to 1, so u = 50 on a tile 200 wide becomes 0.25.
    // Without a texture the size of the white pixel's area serves as divisor.
    const Area& stored = tile ? tile->stored : Batch::whitePixel;
    bool adds = blend == Blend::Add;
    // Additive quads go in as normal ones whose tint has alpha 0, so they can share a run with
    // normal quads.
    Manner manner{tile, Look::Plain, adds ? Blend::Normal : blend, smooth, false, nullptr};
    Run& run = state.batch.run(manner, texture);
    run.quads++;
    Vertex* vertex = state.batch.addVertices();
    for (const Corner& corner : corners) {
        float x = view_.a * corner.x + view_.c * corner.y + view_.tx;
        float y = view_.b * corner.x + view_.d * corner.y + view_.ty;
        float u = corner.u / float(stored.width), v = corner.v / float(stored.height);
        *vertex++ = {x, y, u, v, Batch::tint(corner.colour, adds)};
        // Plain is only what was asked for: the run handed back may be a full one, and there each
        // vertex needs a shade beside it. The last number is what remains of alpha, 0 for additive
        // quads.
        if (run.manner.look == Look::Full)
            state.batch.shades.push_back({corner.colour, {0, 0, 0, 0}, 0, 0, 0, adds ? 0.0f : 1.0f});
    }
}

const Program* Renderer::program(std::string_view vertex, std::string_view fragment, Refusal* refusal) {
    // The zero between the texts keeps pairs apart that would read the same when joined, such as
    // "ab" with "c" and "a" with "bc".
    std::string key = std::string(vertex) + '\0' + std::string(fragment);
    std::unique_ptr<Program>& program = state_->programs[key];
    // A program that failed to compile is kept too, so it is not tried again, and `refusal` is
    // filled in by the first call only.
    if (!program) program = std::make_unique<Program>(vertex, fragment, refusal);
    return program.get();
}

Image Renderer::read() {
    flush();
    const Target& target = state_->target;
    Image image(target.width, target.height);
    // A target without size gives an empty image, which has no row to read into.
    if (image.empty()) return image;
    state_->painter.aim(target);
    glReadPixels(0, 0, target.width, target.height, GL_RGBA, GL_UNSIGNED_BYTE, image.row(0));
    std::size_t pixels = std::size_t(target.width) * target.height;
    // A texture's rows already run from the top, but its colours are premultiplied. The screen
    // below needs the opposite: its rows are turned over and its colours stay.
    if (target.framebuffer) {
        unpremultiply(image.row(0), pixels);
        return image;
    }
    // The screen counts its rows from the bottom.
    for (int y = 0; y < target.height / 2; ++y)
        std::swap_ranges(image.row(y), image.row(y) + std::size_t(target.width) * 4,
                         image.row(target.height - 1 - y));
    for (std::size_t i = 0; i < pixels; ++i) image.row(0)[i * 4 + 3] = 255;
    return image;
}

int Renderer::drawCalls() const { return state_->painter.calls; }

void Renderer::flush() {
    if (state_->batch.empty()) return;
    // Without a target to paint on the quads are still cleared, or they would turn up on the next
    // one.
    if (state_->target.width) state_->painter.paint(state_->batch, state_->target);
    state_->batch.clear();
}

} // namespace platform
