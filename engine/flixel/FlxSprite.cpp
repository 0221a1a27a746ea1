/*
 * Shows a picture in the world: loads it, cuts it into frames, keeps the figures that place it,
 * and hands quads to the cameras. A new picture goes through set_frames(), which resets
 * animations, hit box and origin, while showFrames() swaps the frame alone. Changes to points and
 * angle are copied into placing, from which placement() builds the matrix. draw() tests each
 * camera against reach, a cached radius that is negative when stale, then goes on through drawOn()
 * and drawFrame(). Pixels lent to callers are checked for painting before frames, graphic or
 * pixels are read and before drawing.
 */
#include "flixel/FlxSprite.h"

#include "flixel/FlxCamera.h"
#include "flixel/FlxG.h"
#include "flixel/system/frontEnds/FrontEnds.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace flixel {

using graphics::FlxGraphic;
using graphics::frames::FlxFrame;
using graphics::frames::FlxFramesCollection;
using math::FlxPoint;
using openfl::display::BitmapData;
using util::FlxColor;

// While this constructor runs, virtual calls reach FlxSprite's own versions, so a subclass's
// set_frames() isn't run for a picture given here.
FlxSprite::FlxSprite(double x, double y, Value graphic) : FlxObject(x, y) {
    scale.watcher = offset.watcher = origin.watcher = this;
    if (!graphic.isNull()) loadGraphic(graphic);
}

FlxSprite::~FlxSprite() {
    // The controller is counted by reference and may outlive the sprite, so its way back is cut.
    if (animation_) animation_->sprite = nullptr;
}

void FlxSprite::destroy() {
    FlxObject::destroy();
    // animation_ stays set: update() calls it without a null check once animates is true.
    if (animation_) animation_->destroy();
    frames_ = nullptr;
    frame_ = nullptr;
    graphic_ = nullptr;
    lentPixels = nullptr;
    shader_ = nullptr;
}

Ref<animation::FlxAnimationController> FlxSprite::get_animation() {
    if (!animation_) animation_ = make<animation::FlxAnimationController>(this);
    animates = true;
    return animation_;
}

// ---- pictures ----

FlxSprite* FlxSprite::loadGraphic(Value source, bool animated, int width, int height, bool unique,
                                  String key) {
    Ref<FlxGraphic> picture = FlxG::bitmap->add(source, unique, key);
    if (!picture || !animated) {
        frames = picture ? picture->imageFrame : nullptr;
        return this;
    }
    // A missing size is taken from the other one; with neither, tiles are squares of the picture's
    // shorter side. A 320 x 64 picture gives 64 x 64 tiles, and a height of 24 alone gives 24 x
    // 24.
    if (width <= 0) width = height > 0 ? height : std::min(picture->width, picture->height);
    if (height <= 0) height = width;
    frames = graphics::frames::FlxTileFrames::fromGraphic(picture, make<FlxPoint>(width, height));
    graphic_ = picture;
    return this;
}

FlxSprite* FlxSprite::makeGraphic(int width, int height, FlxColor colour, bool unique, String key) {
    frames = FlxG::bitmap->plain(width, height, colour, unique, key)->imageFrame;
    return this;
}

Ref<FlxFramesCollection> FlxSprite::get_frames() {
    takePaintedPixels();
    return frames_;
}

Ref<FlxFramesCollection> FlxSprite::set_frames(Ref<FlxFramesCollection> value) {
    // Dropped first, or a painted copy of the old picture could later be put under the new frames.
    lentPixels = nullptr;
    if (animation_) animation_->destroyAnimations();
    showFrames(value);
    // The hit box takes the unscaled frame size, written past the virtual setters. Call
    // updateHitbox() afterwards if scale should count.
    width_ = frameWidth, height_ = frameHeight;
    centerOrigin();
    return value;
}

// Leaves hit box, origin and animations alone, so takePaintedPixels() can change pictures in the
// middle of an animation. Assigning frame runs set_frame(), which renews the sizes.
void FlxSprite::showFrames(const Ref<FlxFramesCollection>& collection) {
    frames_ = collection;
    graphic_ = collection ? collection->parent : nullptr;
    frame = collection ? collection->frames[animation_ ? animation_->frameIndex : 0] : nullptr;
}

Ref<FlxFrame> FlxSprite::set_frame(Ref<FlxFrame> value) {
    frame_ = value;
    frameWidth = value ? wholeNumber(value->sourceSize.x) : 0;
    frameHeight = value ? wholeNumber(value->sourceSize.y) : 0;
    reach = -1;
    return value;
}

Ref<FlxGraphic> FlxSprite::get_graphic() {
    takePaintedPixels();
    return graphic_;
}

// Painting must not leak into other sprites with the same picture. So the caller gets a copy that costs
// nothing until it is painted on, and the sprite moves over to it then.
Ref<BitmapData> FlxSprite::get_pixels() {
    takePaintedPixels();
    if (!graphic_ || !graphic_->bitmap) return nullptr;
    if (graphic_->isOwned) return graphic_->bitmap;
    // Kept, so that repeated calls get the same copy until it is painted on.
    if (!lentPixels) lentPixels = BitmapData::lazyCopy(graphic_->bitmap);
    return lentPixels;
}

void FlxSprite::takePaintedPixels() {
    if (!lentPixels || !lentPixels->isPaintedCopy()) [[likely]]
        return;
    // The painted copy becomes a graphic that belongs to this sprite; from then on get_pixels()
    // returns its bitmap directly.
    Ref<FlxGraphic> own = make<FlxGraphic>(graphic_->key, lentPixels);
    own->isOwned = true;
    lentPixels = nullptr;
    // Not set_frames(), which would drop the animations and reset the hit box.
    showFrames(frames_->copyFor(own));
}

Ref<BitmapData> FlxSprite::set_pixels(Ref<BitmapData> value) {
    // Marked as owned, so get_pixels() gives back this very bitmap and painting on it needs no
    // copy.
    Ref<FlxGraphic> own = value ? make<FlxGraphic>(nullptr, value) : nullptr;
    if (own) own->isOwned = true;
    frames = own ? own->imageFrame : nullptr;
    return value;
}

// ---- sizes ----

void FlxSprite::setGraphicSize(double width, double height) {
    // A side of zero or less follows the other one's scale. For a 200 x 100 frame, a width of 50
    // alone gives a scale of 0.25 both ways, so it shows as 50 x 25. The hit box doesn't change.
    if ((width <= 0 && height <= 0) || frameWidth == 0 || frameHeight == 0) return;
    double x = width / frameWidth, y = height / frameHeight;
    scale.set(width <= 0 ? y : x, height <= 0 ? x : y);
}

// Sizes come first, because centerOffsets() reads them. A frame 100 wide at scale 0.5 gets width
// 50, offset 25 and origin 50; its left edge is drawn at x - 25 + 50 - 25, exactly at x.
void FlxSprite::updateHitbox() {
    width = std::abs(scale.x) * frameWidth;
    height = std::abs(scale.y) * frameHeight;
    centerOffsets();
    centerOrigin();
}

void FlxSprite::centerOffsets(bool adjustPosition) {
    offset.set((frameWidth - width) * 0.5, (frameHeight - height) * 0.5);
    // Drawing subtracts offset, so adding it to the position leaves the picture where it would be
    // without any offset.
    if (adjustPosition) setPosition(x + offset.x, y + offset.y);
}

void FlxSprite::centerOrigin() { origin.set(frameWidth * 0.5, frameHeight * 0.5); }

Ref<FlxPoint> FlxSprite::getGraphicMidpoint(Ref<FlxPoint> point) const {
    if (!point) point = make<FlxPoint>();
    point->set(x + frameWidth * 0.5, y + frameHeight * 0.5);
    return point;
}

// Asking for value > 0 also turns NaN into 0.
double FlxSprite::set_alpha(double value) { return alpha_ = value > 0 ? std::min(value, 1.0) : 0; }

void FlxSprite::pointChanged(FlxPoint& point) {
    // Points are told apart by address; those of FlxObject go on to it. A subclass that overrides
    // this must pass these three on, or placing goes stale.
    if (&point != &scale && &point != &offset && &point != &origin) return FlxObject::pointChanged(point);
    placing.scaleX = scale.x, placing.scaleY = scale.y;
    placing.originX = origin.x, placing.originY = origin.y;
    placing.shiftX = origin.x - offset.x, placing.shiftY = origin.y - offset.y;
    reach = -1;
}

double FlxSprite::set_angle(double value) {
    // Sine and cosine change only here, so writing angle_ directly would leave the picture at its
    // old angle. reach holds for any angle and stays valid.
    if (value != angle_) sincos(value * std::numbers::pi / 180, &placing.sine, &placing.cosine);
    return angle_ = value;
}

// ---- frames ----

void FlxSprite::update(double elapsed) {
    FlxObject::update(elapsed);
    if (animates) animation_->update(elapsed);
}

// Adds the distance from (x, y) to the turning point and that from there to the furthest scaled
// corner, plus one pixel of slack. A 100 x 100 frame turning about its centre, without offset,
// gives 70.7 + 70.7 + 1, about 142.4.
double FlxSprite::measureReach() const {
    double width = frameWidth, height = frameHeight, left = 0, top = 0;
    if (frame_) { // pictures may be larger than their source rectangle
        bool turned = frame_->angle != 0;
        left = std::min(0.0, frame_->offset.x), top = std::min(0.0, frame_->offset.y);
        // A turned frame is stored on its side, so its width and height change places.
        width = std::max(width, frame_->offset.x + (turned ? frame_->frame.height : frame_->frame.width));
        height = std::max(height, frame_->offset.y + (turned ? frame_->frame.width : frame_->frame.height));
    }
    // Mirrored as well.
    auto furthest = [](double start, double end, double size, double from) {
        // The last two distances are those of the mirrored edges, so flipping needs no new
        // measurement.
        return std::max({std::abs(start - from), std::abs(end - from), std::abs(size - start - from),
                         std::abs(size - end - from)});
    };
    return std::hypot(origin.x - offset.x, origin.y - offset.y) +
           std::hypot(furthest(left, width, frameWidth, origin.x) * scale.x,
                      furthest(top, height, frameHeight, origin.y) * scale.y) +
           1;
}

// At x 500, a scroll of 200 and a factor of 0.5 give 400.
inline double FlxSprite::scrolledX(const FlxCamera& camera) const {
    return x_ - (scrollsFully ? camera.scroll.x : camera.scroll.x * scrollFactor.x);
}
inline double FlxSprite::scrolledY(const FlxCamera& camera) const {
    return y_ - (scrollsFully ? camera.scroll.y : camera.scroll.y * scrollFactor.y);
}

void FlxSprite::draw() {
    // Measured only when stale; set_frame() and pointChanged() mark it so.
    if (reach < 0) reach = float(measureReach());
    forEachCamera([this](FlxCamera& camera) {
        if (camera.sees(scrolledX(camera), scrolledY(camera), reach) && alpha_ * groupAlpha > 0)
            drawOn(camera);
    });
}

void FlxSprite::drawOn(FlxCamera& camera) {
    // Must come before frame_ is read, as it may replace the frame.
    takePaintedPixels();
    if (frame_) drawFrame(camera, *frame_, clipRect.get());
}

void FlxSprite::drawFrame(FlxCamera& camera, const FlxFrame& frame, const math::FlxRect* clip) {
    const Ref<FlxGraphic>& picture = frame.parent;
    if (frame.type == graphics::frames::FlxFrameType::EMPTY || !picture || !picture->bitmap) return;
    FlxFrame::Part part = frame.part(clip);
    if (part.stored.width <= 0 || part.stored.height <= 0) return;
    platform::Quad quad = look();
    quad.source = part.stored;
    // The part is first put at its place in the source rectangle, then moved with the whole
    // sprite.
    quad.matrix = platform::combine(part.place, placement(camera, frame.sourceSize.x, frame.sourceSize.y));
    picture->bitmap->dress(quad);
    camera.drawQuad(quad);
}

platform::Matrix FlxSprite::placement(const FlxCamera& camera, double sourceWidth,
                                      double sourceHeight) const {
    const animation::FlxAnimation* playing = animation_ ? animation_->current.get() : nullptr;
    // Two flips cancel out: a sprite flipped like its animation isn't mirrored.
    bool mirrorX = playing ? flipX != playing->flipX : flipX,
         mirrorY = playing ? flipY != playing->flipY : flipY;

    const Placing& p = placing;
    double scaleX = p.scaleX, scaleY = p.scaleY;
    // Mirroring starts from the far edge and runs backwards. With width 100, origin 30 and scale
    // 1, pixel 0 lands 70 right of the origin and pixel 100 lands 30 left of it.
    double startX = ((mirrorX ? sourceWidth : 0) - p.originX) * scaleX,
           startY = ((mirrorY ? sourceHeight : 0) - p.originY) * scaleY;
    if (mirrorX) scaleX = -scaleX;
    if (mirrorY) scaleY = -scaleY;
    double toX = scrolledX(camera) + p.shiftX, toY = scrolledY(camera) + p.shiftY;
    // Only the turning point is rounded down; scale and rotation keep their fractions.
    if (camera.pixelPerfectRender) toX = std::floor(toX), toY = std::floor(toY);
    return {float(scaleX * p.cosine),
            float(scaleX * p.sine),
            float(-scaleY * p.sine),
            float(scaleY * p.cosine),
            float(startX * p.cosine - startY * p.sine + toX),
            float(startX * p.sine + startY * p.cosine + toY)};
}

platform::Quad FlxSprite::look() const {
    constexpr float part = 1.0f / 255;
    platform::Quad quad;
    // Opacity comes from alpha and groupAlpha; the alpha inside color_ isn't used.
    quad.multiplier = {float(color_.red) * part, float(color_.green) * part, float(color_.blue) * part,
                       float(alpha_ * groupAlpha)};
    quad.blend = openfl::display::blendFor(blend_);
    quad.smooth = antialiasing_;
    if (shader_) shader_->dress(quad);
    return quad;
}

bool FlxSprite::isOnScreen(Ref<FlxCamera> camera) const {
    if (!camera) camera = FlxG::camera;
    platform::Matrix m = placement(*camera, frameWidth, frameHeight);
    double width = frameWidth, height = frameHeight;
    // The box around the four turned corners, relative to the first, which is the 0.0 here. It is
    // a closer test than reach, but takes no account of clipRect or alpha.
    auto [left, right] = std::minmax({0.0, m.a * width, m.c * height, m.a * width + m.c * height});
    auto [top, bottom] = std::minmax({0.0, m.b * width, m.d * height, m.b * width + m.d * height});
    return camera->area().meets(m.tx + left, m.ty + top, m.tx + right, m.ty + bottom);
}

} // namespace flixel
