#include "platform/graphics/renderer.h"
#include "platform/graphics/painter.h"
#include "platform/graphics/premultiply.h"
#include "platform/log.h"

#include <SDL.h>
#include <algorithm>
#include <cmath>
#include <epoxy/gl.h>

namespace platform {

Renderer* Renderer::current_ = nullptr;

struct Renderer::State {
    Painter painter;
    Batch batch;
    std::unordered_map<std::string, std::unique_ptr<Program>> programs;
    int screenWidth = 0, screenHeight = 0;
    TextureRef texture; // drawn into; null: the screen
    Target target;      // of width 0 when nothing can be drawn
};

std::unique_ptr<Renderer> Renderer::create() {
    // Asking libepoxy for anything without a context ends the program.
    if (!SDL_GL_GetCurrentContext()) {
        log("Can't draw: there is no OpenGL context");
        return nullptr;
    }
    int version = epoxy_gl_version();
    if (version < 21 || (version < 30 && !epoxy_has_gl_extension("GL_ARB_framebuffer_object"))) {
        log("Can't draw: OpenGL 2.1 with framebuffers is needed, the driver offers " +
            std::string(reinterpret_cast<const char*>(glGetString(GL_VERSION))));
        return nullptr;
    }
    return std::unique_ptr<Renderer>(new Renderer);
}

Renderer::Renderer() : state_(std::make_unique<State>()) {
    static unsigned count = 0;
    number_ = ++count;
    current_ = this;
    glGetIntegerv(GL_MAX_TEXTURE_SIZE, &longestTexture_);
}

Renderer::~Renderer() {
    // Textures let go here still need the renderer to free their memory.
    state_->batch.clear();
    state_->texture = nullptr;
    current_ = nullptr;
}

void Renderer::begin(int screenWidth, int screenHeight) {
    state_->screenWidth = screenWidth;
    state_->screenHeight = screenHeight;
    state_->painter.calls = 0;
    setTarget(nullptr);
    clear({0, 0, 0, 1});
}

bool Renderer::setTarget(const TextureRef& texture) {
    flush();
    State& state = *state_;
    view_ = {};
    state.texture = texture;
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
    glClearColor(colour.red * colour.alpha, colour.green * colour.alpha, colour.blue * colour.alpha,
                 colour.alpha);
    glClear(GL_COLOR_BUFFER_BIT);
}

void Renderer::setClip(const Rect& clip) {
    Target& target = state_->target;
    auto whole = [](float value, int limit) {
        return int(std::clamp(std::round(value), 0.0f, float(limit)));
    };
    int left = whole(clip.x, target.width), top = whole(clip.y, target.height);
    int right = whole(clip.x + clip.width, target.width), bottom = whole(clip.y + clip.height, target.height);
    Area area{left, top, std::max(0, right - left), std::max(0, bottom - top)};
    if (area == target.clip) return;
    flush();
    target.clip = area;
}

void Renderer::clearClip() { setClip({0, 0, float(state_->target.width), float(state_->target.height)}); }

static Rect common(const Rect& rect, const Area& area) {
    float left = std::max(rect.x, float(area.x)), top = std::max(rect.y, float(area.y));
    float right = std::min(rect.x + rect.width, float(area.x + area.width));
    float bottom = std::min(rect.y + rect.height, float(area.y + area.height));
    return {left, top, right - left, bottom - top};
}

void Renderer::draw(const Quad& quad) {
    if (!quad.texture) return put(quad, state_->painter.white, quad.source, false);
    if (Tile* tile = quad.texture->onlyTile()) return put(quad, *tile, quad.source, false);
    for (Tile& tile : quad.texture->tiles_) {
        Rect part = common(quad.source, tile.shown);
        if (part.width > 0 && part.height > 0) put(quad, tile, part, false);
    }
}

void Renderer::drawPicture(const TextureRef& picture, const Effect* effect, bool smooth) {
    Tile* tile = picture ? picture->onlyTile() : nullptr;
    if (!tile) return;
    Quad quad;
    quad.texture = picture.get();
    quad.source = {0, 0, float(picture->width()), float(picture->height())};
    const Target& target = state_->target;
    quad.matrix.a = float(target.width) / quad.source.width;
    quad.matrix.d = float(target.height) / quad.source.height;
    quad.smooth = smooth;
    quad.effect = effect;
    Matrix view = std::exchange(view_, {});
    put(quad, *tile, quad.source, true);
    view_ = view;
}

static bool outside(const float (&places)[4], int start, int length) {
    auto [first, last] = std::minmax({places[0], places[1], places[2], places[3]});
    return last <= float(start) || first >= float(start + length);
}

static constexpr Colour noOffset{0, 0, 0, 0};

static Colour tint(const Colour& colour, bool adds) {
    float alpha = colour.alpha;
    return {colour.red * alpha, colour.green * alpha, colour.blue * alpha, adds ? 0 : alpha};
}

// `part` is what the tile shows of the quad's source.
void Renderer::put(const Quad& quad, Tile& tile, const Rect& part, bool wholePicture) {
    State& state = *state_;
    if (quad.texture && quad.texture == state.texture.get()) return;

    // Each corner on its own, so that neighbouring tiles meet in exactly the same points.
    Matrix place = combine(quad.matrix, view_);
    float left = part.x - quad.source.x, right = part.x + part.width - quad.source.x;
    float top = part.y - quad.source.y, bottom = part.y + part.height - quad.source.y;
    float x[] = {place.a * left + place.c * top + place.tx, place.a * right + place.c * top + place.tx,
                 place.a * right + place.c * bottom + place.tx, place.a * left + place.c * bottom + place.tx};
    float y[] = {place.b * left + place.d * top + place.ty, place.b * right + place.d * top + place.ty,
                 place.b * right + place.d * bottom + place.ty, place.b * left + place.d * bottom + place.ty};
    const Area& clip = state.target.clip;
    if (outside(x, clip.x, clip.width) || outside(y, clip.y, clip.height)) return;

    bool usable = quad.effect && quad.effect->program && quad.effect->program->valid();
    const Effect* effect = usable ? quad.effect : nullptr;
    bool shifted = quad.hue || quad.saturation || quad.brightness || quad.offset != noOffset;
    Look look = effect ? Look::Effect : shifted ? Look::Full : Look::Plain;
    // The standard programs add by alpha 0 and need no other arithmetic.
    bool adds = quad.blend == Blend::Add && !effect;
    Blend blend = adds ? Blend::Normal : quad.blend;
    Run& run = state.batch.run({&tile, look, blend, quad.smooth, wholePicture, effect}, quad.texture);
    run.quads++;

    float width = float(tile.stored.width), height = float(tile.stored.height);
    float u = (part.x - float(tile.stored.x)) / width, toU = u + part.width / width;
    float v = (part.y - float(tile.stored.y)) / height, toV = v + part.height / height;
    const Colour& colour = quad.multiplier;
    Colour mixed = tint(colour, adds);
    Vertex* vertex = state.batch.addVertices();
    vertex[0] = {x[0], y[0], u, v, mixed};
    vertex[1] = {x[1], y[1], toU, v, mixed};
    vertex[2] = {x[2], y[2], toU, toV, mixed};
    vertex[3] = {x[3], y[3], u, toV, mixed};

    if (run.manner.look == Look::Plain) return;
    run.tinted |= quad.offset != noOffset || colour.red != 1 || colour.green != 1 || colour.blue != 1;
    Shade shade{colour, quad.offset, quad.hue, quad.saturation, quad.brightness, adds ? 0.0f : 1.0f};
    state.batch.shades.insert(state.batch.shades.end(), 4, shade);
}

void Renderer::draw(const Corner (&corners)[4], Texture* texture, Blend blend, bool smooth) {
    State& state = *state_;
    Tile* tile = texture ? texture->onlyTile() : &state.painter.white;
    if (!tile || (texture && texture == state.texture.get())) return;
    bool adds = blend == Blend::Add;
    Manner manner{tile, Look::Plain, adds ? Blend::Normal : blend, smooth, false, nullptr};
    Run& run = state.batch.run(manner, texture);
    run.quads++;
    Vertex* vertex = state.batch.addVertices();
    for (const Corner& corner : corners) {
        float x = view_.a * corner.x + view_.c * corner.y + view_.tx;
        float y = view_.b * corner.x + view_.d * corner.y + view_.ty;
        float u = corner.u / float(tile->stored.width), v = corner.v / float(tile->stored.height);
        *vertex++ = {x, y, u, v, tint(corner.colour, adds)};
        if (run.manner.look == Look::Full)
            state.batch.shades.push_back({corner.colour, noOffset, 0, 0, 0, adds ? 0.0f : 1.0f});
    }
}

const Program* Renderer::program(std::string_view vertex, std::string_view fragment) {
    std::string key = std::string(vertex) + '\0' + std::string(fragment);
    std::unique_ptr<Program>& program = state_->programs[key];
    if (!program) program = std::make_unique<Program>(vertex, fragment);
    return program.get();
}

Image Renderer::read() {
    flush();
    const Target& target = state_->target;
    Image image(target.width, target.height);
    if (image.empty()) return image;
    state_->painter.aim(target);
    glReadPixels(0, 0, target.width, target.height, GL_RGBA, GL_UNSIGNED_BYTE, image.row(0));
    std::size_t pixels = std::size_t(target.width) * target.height;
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
    if (state_->target.width) state_->painter.paint(state_->batch, state_->target);
    state_->batch.clear();
}

} // namespace platform
