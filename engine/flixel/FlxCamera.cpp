/*
 * Moves a camera, runs its effects and draws what it sees. update() brings the scroll position
 * nearer to the target and then advances flash, fade and shake, which leave behind plain strengths
 * and shifts. For drawing, startDrawing() begins a list of quads, drawQuad() and fill() add to it,
 * and show() renders it with the background, the covers and the filters. The shifts of a shake go
 * into view(), which places the picture, and into area(), which tells how much of the camera's
 * space can be seen.
 */
#include "flixel/FlxCamera.h"

#include "flixel/FlxG.h"
#include "flixel/FlxGame.h"
#include "flixel/math/FlxRandom.h"
#include "openfl/filters/BitmapFilter.h"
#include "platform/graphics/draw_list.h"
#include "platform/numbers.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace flixel {

using util::FlxColor;

// ---- effects ----

// One run of an effect. Its callback is taken out before it is called, since it may start the next run.
struct Run {
    // `left` counts down from `duration`; a duration of 0 means that nothing runs.
    double left = 0, duration = 0; // seconds
    Function onComplete;

    bool runs() const { return duration > 0; }
    // From 0 to 1: with 0.5 of 2 seconds left it is 0.75. It divides by the duration, so it may be
    // asked only during a run.
    double done() const { return 1 - left / duration; }
    void start(double seconds, const Function& callback) {
        // Even a run of 0 seconds gets a tiny length, so that it counts as running and the next
        // update ends it and reports.
        left = duration = seconds > 0 ? seconds : 0.000001;
        onComplete = callback;
    }
    bool passes(double elapsed) { // true at the end
        left -= elapsed;
        if (left > 0) return false;
        // The run is over before its callback is called, so the callback can start another without
        // `force`.
        duration = 0;
        return true;
    }
    void report() { std::exchange(onComplete, nullptr)(); }
};

// update() turns the runs into the numbers kept here: show() paints with the two alphas, view()
// adds the shifts.
struct FlxCamera::Effects {
    Run flash, fade, shake;
    FlxColor flashColour = 0, fadeColour = 0;
    double flashAlpha = 0, fadeAlpha = 0;
    bool fadesIn = false;
    double intensity = 0;
    int axes = FlxAxes::XY;
    double shiftX = 0, shiftY = 0;

    void update(const FlxCamera& camera, double elapsed);
};

void FlxCamera::Effects::update(const FlxCamera& camera, double elapsed) {
    if (flash.runs()) {
        bool ends = flash.passes(elapsed);
        // `ends` is asked first because the duration is 0 by then, and done() would divide by it.
        flashAlpha = ends ? 0 : 1 - flash.done();
        // Reported last: a flash started by the callback sets its own strength, which must not be
        // overwritten.
        if (ends) flash.report();
    }
    if (fade.runs()) {
        bool ends = fade.passes(elapsed);
        double covered = ends ? 1 : fade.done();
        // A quarter of the way, a fade to the colour stands at 0.25 and a fade in at 0.75. A
        // finished fade to the colour stays at 1 and keeps covering the picture.
        fadeAlpha = fadesIn ? 1 - covered : covered;
        if (ends) fade.report();
    }
    if (shake.runs()) {
        bool ends = shake.passes(elapsed);
        auto shift = [&](int axis, int size) {
            // The intensity is a share of the camera's size: 0.01 of a width of 1280 moves it by
            // up to 12.8 either way. The last update gives 0, so the picture comes to rest in its
            // place.
            return !ends && axes & axis ? FlxG::random->float_(-intensity * size, intensity * size) : 0;
        };
        shiftX = shift(FlxAxes::X, camera.width);
        shiftY = shift(FlxAxes::Y, camera.height);
        if (ends) shake.report();
    }
}

void FlxCamera::flash(FlxColor colour, double duration, Function onComplete, bool force) {
    // Without `force` a running flash goes on, and the new colour and callback are dropped.
    if (effects->flash.runs() && !force) return;
    effects->flash.start(duration, onComplete);
    effects->flashColour = colour;
    effects->flashAlpha = 1;
}

void FlxCamera::fade(FlxColor colour, double duration, bool fadeIn, Function onComplete, bool force) {
    if (effects->fade.runs() && !force) return;
    effects->fade.start(duration, onComplete);
    effects->fadeColour = colour;
    effects->fadesIn = fadeIn;
    // The starting strength is set at once, so a frame drawn before the next update is right
    // already.
    effects->fadeAlpha = fadeIn ? 1 : 0;
}

void FlxCamera::shake(double intensity, double duration, Function onComplete, bool force, int axes) {
    if (effects->shake.runs() && !force) return;
    effects->shake.start(duration, onComplete);
    effects->intensity = intensity;
    effects->axes = axes;
}

// Puts fresh effects in place of the old: covers and shifts vanish, a finished fade's too, and
// waiting callbacks are dropped without being called.
void FlxCamera::stopFX() { *effects = {}; }

// ---- place and size ----

struct FlxCamera::Picture {
    platform::DrawList quads;
};

// A size of 0 or less means the game's own, and a zoom of 0 becomes 1, since area() divides by it.
FlxCamera::FlxCamera(double x, double y, int width, int height, double zoom)
    : x(x), y(y), width(width > 0 ? width : FlxG::width), height(height > 0 ? height : FlxG::height),
      zoom_(zoom != 0 ? zoom : 1), effects(std::make_unique<Effects>()),
      picture(std::make_unique<Picture>()) {}

// Defined here because deleting Effects and Picture needs their full types, which only this file
// has.
FlxCamera::~FlxCamera() = default;

void FlxCamera::destroy() {
    FlxBasic::destroy();
    stopFX();
    target = nullptr;
    filters = nullptr;
    // An empty picture and not a null pointer, since the drawing methods use it without asking.
    picture = std::make_unique<Picture>();
}

void FlxCamera::setFilters(Array<Ref<openfl::filters::BitmapFilter>> value) { filters = value; }
void FlxCamera::setSize(int width, int height) { this->width = width, this->height = height; }
void FlxCamera::setPosition(double x, double y) { this->x = x, this->y = y; }

// Nothing moves yet: updateFollowing() does that with each update. A null object ends the
// following and leaves the scroll position where it is.
void FlxCamera::follow(Ref<FlxObject> object, FlxCameraFollowStyle style, double lerp) {
    target = object;
    this->style = style;
    followLerp = lerp;
}

void FlxCamera::focusOn(Ref<math::FlxPoint> point) {
    // The scroll position is that of the top left corner: to centre 1000 in a width of 1280 it
    // becomes 360.
    scroll.set(point->x - width * 0.5, point->y - height * 0.5);
}

void FlxCamera::updateFollowing(double elapsed) {
    if (!target) return;
    double wantedX = target->x + target->width * 0.5 - width * 0.5,
           wantedY = target->y + target->height * 0.5 - height * 0.5;
    // `followLerp` is the part of the way covered in a sixtieth of a second; the power makes it
    // independent of the frame rate. With 0.1, a sixtieth covers 0.1 and a thirtieth 1 - 0.9 * 0.9
    // = 0.19. Below 0 it counts as 0, and the camera stays.
    double part = followLerp >= 1 ? 1 : 1 - std::pow(1 - std::max(followLerp, 0.0), elapsed * 60);
    // The whole way is taken directly, so no rounding keeps the camera off its goal.
    scroll.set(part == 1 ? wantedX : scroll.x + (wantedX - scroll.x) * part,
               part == 1 ? wantedY : scroll.y + (wantedY - scroll.y) * part);
}

void FlxCamera::update(double elapsed) {
    updateFollowing(elapsed);
    effects->update(*this, elapsed);
}

FlxCamera::Area FlxCamera::area() const {
    double halfWidth = width * 0.5, halfHeight = height * 0.5, size = std::abs(zoom_);
    // Zooming works around the middle: at zoom 2, a width of 1280 shows 320 to 960.
    double reachX = halfWidth / size, reachY = halfHeight / size;
    // Half the diagonal covers the view at any angle, so the area may be larger than what is seen
    // but needs no exact turning.
    if (angle != 0) reachX = reachY = std::hypot(reachX, reachY);
    if (effects->shake.runs()) reachX += std::abs(effects->shiftX), reachY += std::abs(effects->shiftY);
    return {halfWidth - reachX, halfHeight - reachY, halfWidth + reachX, halfHeight + reachY};
}

// ---- drawing ----

// Where the camera lies in the window.
static platform::Rect inWindow(const FlxCamera& camera) {
    double scale = FlxG::game->scale();
    return {float(FlxG::game->x + camera.x * scale), float(FlxG::game->y + camera.y * scale),
            float(camera.width * scale), float(camera.height * scale)};
}

static bool hasFilters(const Array<Ref<openfl::filters::BitmapFilter>>& filters) {
    return !filters.isNull() && filters.length > 0;
}

// Takes the camera's space to pixels: of the window, or of the camera's own picture when filters work on it.
platform::Matrix FlxCamera::view() const {
    double scale = FlxG::game->scale(), size = zoom_ * scale;
    double turn = angle * std::numbers::pi / 180, along = std::cos(turn) * size,
           across = std::sin(turn) * size;
    // The last two entries of the matrix make this middle land on (x, y), so zoom and angle work
    // around it. With a width of 1280, zoom 2, scale 1 and no angle the horizontal one is 640 -
    // 1280 = -640, which takes 320 to the left edge.
    double middleX = width * 0.5, middleY = height * 0.5;
    platform::Rect place = inWindow(*this);
    // The shift is scaled with the window but not with the zoom, so a shake looks equally strong
    // at any zoom.
    double x = (middleX + effects->shiftX) * scale, y = (middleY + effects->shiftY) * scale;
    if (!hasFilters(filters)) x += place.x, y += place.y;
    return {float(along),
            float(across),
            float(-across),
            float(along),
            float(x - middleX * along + middleY * across),
            float(y - middleX * across - middleY * along)};
}

// An opaque background takes the place of what lies below, which is cheaper than painting over it.
bool FlxCamera::clears() const { return bgColor.alpha == 255 && alpha == 1 && color == int(FlxColor::WHITE); }

void FlxCamera::startDrawing() {
    seen = area();
    platform::Rect place = inWindow(*this);
    // A pixel more all round: the clip rectangle is rounded when the picture shows.
    auto whole = [](double value) { return platform::wholeWithin(-1'000'000, std::floor(value), 1'000'000); };
    // Starting one pixel early and adding three makes up for both roundings: a camera at 10.6 with
    // a width of 100.7 ends at 111.3, and its clip runs from 9 to 112.
    platform::Area clip{whole(hasFilters(filters) ? 0 : place.x) - 1,
                        whole(hasFilters(filters) ? 0 : place.y) - 1, whole(place.width) + 3,
                        whole(place.height) + 3};
    picture->quads.begin(view(), clip);
    // A background that clears is left to show(), which does it before the quads.
    if (bgColor.alpha > 0 && !clears()) fill(bgColor);
}

static platform::Colour toColour(FlxColor colour, double alpha) {
    return {float(colour.red) / 255, float(colour.green) / 255, float(colour.blue) / 255,
            float(colour.alpha / 255.0 * alpha)};
}

void FlxCamera::drawQuad(const platform::Quad& quad) {
    // The usual camera changes nothing, and the quad goes on without a copy.
    if (alpha == 1 && color == int(FlxColor::WHITE) && !antialiasing) return picture->quads.draw(quad);
    platform::Quad changed = quad;
    // The alpha of the tint is not used below: only the camera's own `alpha` decides how opaque it
    // is.
    platform::Colour tint = toColour(color, alpha);
    changed.multiplier.red *= tint.red, changed.multiplier.green *= tint.green,
        changed.multiplier.blue *= tint.blue;
    changed.multiplier.alpha *= float(alpha);
    // The camera can add smoothing to a quad but never takes it away.
    changed.smooth |= antialiasing;
    picture->quads.draw(changed);
}

void FlxCamera::fill(FlxColor colour) {
    Area all = area();
    double width = all.right - all.left, height = all.bottom - all.top;
    // Written as a negation so that NaN is turned away as well as infinity, which a zoom of 0
    // gives.
    if (!(width < 1e9 && height < 1e9)) return; // zoomed out to nothing
    platform::Quad quad;
    // Larger than the view, whatever the rounding: the camera's own edge cuts it.
    quad.source = {0, 0, float(width * 1.01), float(height * 1.01)};
    // Half of the extra hundredth lies on each side: a view 1000 wide gets a quad of 1010 that
    // begins 5 before it.
    quad.matrix.tx = float(all.left - width * .005), quad.matrix.ty = float(all.top - height * .005);
    quad.multiplier = toColour(colour, 1);
    drawQuad(quad);
}

void FlxCamera::show(platform::Renderer& renderer) {
    platform::Rect place = inWindow(*this);
    // Taken anew, so that a zoom or a shift changed since startDrawing() still counts.
    picture->quads.setView(view());
    openfl::filters::renderFiltered(renderer, filters, place, [&] {
        platform::Rect clip = place;
        if (hasFilters(filters)) clip.x = clip.y = 0;
        renderer.setClip(clip);
        if (clears()) renderer.clear(toColour(bgColor, 1));
        renderer.draw(picture->quads);
        // The flash comes first and the fade on top. Both are placed by the clip and not by the
        // view, so zoom, angle and shake don't move them, and being drawn in here they pass
        // through the filters too.
        for (auto [colour, strength] : {std::pair(effects->flashColour, effects->flashAlpha),
                                        std::pair(effects->fadeColour, effects->fadeAlpha)}) {
            if (strength <= 0) continue;
            platform::Quad cover;
            cover.source = {0, 0, clip.width, clip.height};
            cover.matrix.tx = clip.x, cover.matrix.ty = clip.y;
            cover.multiplier = toColour(colour, strength * alpha);
            renderer.draw(cover);
        }
        // Otherwise the clip would still hold for whatever is drawn next.
        renderer.clearClip();
    });
}

} // namespace flixel
