/*
 * Places, colours, measures and draws a tree of display objects. Positions are kept as separate
 * numbers, which placement() turns into a matrix; render() and measure() go down from a container
 * to its children, combining each child's matrix with the one from outside, until Bitmap hands a
 * quad to the renderer or adds its corners to the bounds. addChildAt() and removeChild() keep
 * children and parent_ in step, and the stage is found by following parent_ upwards.
 * Stage::frame() sends each frame down the same tree.
 */
#include "openfl/display/DisplayObject.h"

#include "platform/graphics/renderer.h"
#include "platform/host.h"
#include "runtime/error.h"
#include "runtime/script_call.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace openfl::display {

using geom::ColorTransform;
using geom::Matrix;
using platform::combine;

static constexpr double TO_RADIANS = std::numbers::pi / 180;

// The own colours apply first, then the outer ones. Own times 0.5 plus 10 inside outer times 2
// plus 5 gives times 1 plus 25, since the inner offset is multiplied too.
static ColorTransform combine(const ColorTransform& own, const ColorTransform& outer) {
    return {own.redMultiplier * outer.redMultiplier,
            own.greenMultiplier * outer.greenMultiplier,
            own.blueMultiplier * outer.blueMultiplier,
            own.alphaMultiplier * outer.alphaMultiplier,
            own.redOffset * outer.redMultiplier + outer.redOffset,
            own.greenOffset * outer.greenMultiplier + outer.greenOffset,
            own.blueOffset * outer.blueMultiplier + outer.blueOffset,
            own.alphaOffset * outer.alphaMultiplier + outer.alphaOffset};
}

// ---- Transform ----

Transform::Transform(DisplayObject* owner) : owner(owner) { embedIn(owner); }

Ref<Matrix> Transform::get_matrix() const { return make<Matrix>(owner->placement()); }

Ref<Matrix> Transform::set_matrix(Ref<Matrix> value) {
    owner->x = value->tx, owner->y = value->ty;
    // Scales come out positive, so mirroring goes into the angles: a -1, b 0, c 0 and d 1 give
    // scaleX 1, rotation 180 and skew -180, from which placement() makes the same matrix again.
    owner->scaleX = std::hypot(value->a, value->b);
    owner->scaleY = std::hypot(value->c, value->d);
    owner->rotation = std::atan2(value->b, value->a) / TO_RADIANS;
    // Skew is what the y axis turns beyond the x axis, so rotation must be set before.
    owner->skew = std::atan2(-value->c, value->d) / TO_RADIANS - owner->rotation;
    return value;
}

Ref<ColorTransform> Transform::get_colorTransform() const { return make<ColorTransform>(owner->colours); }
Ref<ColorTransform> Transform::set_colorTransform(Ref<ColorTransform> value) {
    owner->colours = *value;
    return value;
}

// ---- DisplayObject ----

DisplayObject::DisplayObject() : transform(this) {}

Ref<LoaderInfo> DisplayObject::get_loaderInfo() const {
    static Ref<LoaderInfo> info = make<LoaderInfo>();
    return info;
}

Ref<DisplayObjectContainer> DisplayObject::get_parent() const { return parent_; }

Ref<Stage> DisplayObject::get_stage() const {
    const DisplayObject* top = this;
    while (top->parent_) top = top->parent_;
    return dynamic_cast<Stage*>(const_cast<DisplayObject*>(top));
}

// Scale comes first, then the turning, then the move; skew turns only the y axis. With rotation
// 90, scaleX 2 and no skew, the point (1, 0) comes to (x, y + 2).
Matrix DisplayObject::placement() const {
    double along = rotation * TO_RADIANS, across = (rotation + skew) * TO_RADIANS;
    return {std::cos(along) * scaleX,
            std::sin(along) * scaleX,
            -std::sin(across) * scaleY,
            std::cos(across) * scaleY,
            x,
            y};
}

void DisplayObject::Bounds::add(const Matrix& world, double width, double height) {
    // Bit 0 of corner chooses the right side, bit 1 the bottom. All four are needed, because after
    // a rotation any of them can lie outermost.
    for (int corner = 0; corner < 4; ++corner) {
        double cx = corner & 1 ? width : 0, cy = corner & 2 ? height : 0;
        double px = world.a * cx + world.c * cy + world.tx, py = world.b * cx + world.d * cy + world.ty;
        left = std::min(left, px), right = std::max(right, px);
        top = std::min(top, py), bottom = std::max(bottom, py);
    }
}

DisplayObject::Bounds DisplayObject::ownBounds() const {
    Bounds bounds;
    measure(bounds, {});
    return bounds;
}

Ref<geom::Rectangle> DisplayObject::getBounds(Ref<DisplayObject> target) const {
    auto toRoot = [](const DisplayObject* object) {
        Matrix world;
        for (; object; object = object->parent_) world = combine(world, object->placement());
        return world;
    };
    // The way goes from this up to the root and back down into target; without a target it ends at
    // the root. With this at x 30 and target at x 10 in the same parent, contents that begin at 0
    // have their left at 20.
    Matrix out = target ? toRoot(target.get()) : Matrix();
    double size = out.a * out.d - out.b * out.c;
    Bounds bounds;
    // A target that is scaled to 0, itself or by a parent, has no inverse; the rectangle is empty
    // then.
    if (size != 0) {
        Matrix back(out.d / size, -out.b / size, -out.c / size, out.a / size,
                    (out.c * out.ty - out.d * out.tx) / size, (out.b * out.tx - out.a * out.ty) / size);
        measure(bounds, combine(toRoot(this), back));
    }
    if (bounds.isEmpty()) return make<geom::Rectangle>();
    return make<geom::Rectangle>(bounds.left, bounds.top, bounds.right - bounds.left,
                                 bounds.bottom - bounds.top);
}

double DisplayObject::get_width() const {
    Bounds bounds = ownBounds();
    return bounds.isEmpty() ? 0 : (bounds.right - bounds.left) * std::abs(scaleX);
}
double DisplayObject::get_height() const {
    Bounds bounds = ownBounds();
    return bounds.isEmpty() ? 0 : (bounds.bottom - bounds.top) * std::abs(scaleY);
}
double DisplayObject::set_width(double value) {
    Bounds bounds = ownBounds();
    // Contents 50 wide set to 100 give scaleX 2; contents of no width leave the scale alone. As
    // ownBounds() leaves the scale out, a width of 0 can be undone later.
    if (bounds.right > bounds.left) scaleX = value / (bounds.right - bounds.left);
    return value;
}
double DisplayObject::set_height(double value) {
    Bounds bounds = ownBounds();
    if (bounds.bottom > bounds.top) scaleY = value / (bounds.bottom - bounds.top);
    return value;
}

void DisplayObject::enterStage() { dispatchEvent(make<events::Event>("addedToStage")); }

// ---- DisplayObjectContainer ----

DisplayObjectContainer::~DisplayObjectContainer() {
    // Children that others hold live on, and parent_ must not lead them to a container that is
    // gone.
    for (const Ref<DisplayObject>& child : children) child->parent_ = nullptr;
}

Ref<DisplayObject> DisplayObjectContainer::addChild(Ref<DisplayObject> child) {
    return addChildAt(child, children.length);
}

Ref<DisplayObject> DisplayObjectContainer::addChildAt(Ref<DisplayObject> child, int index) {
    // A loop of parents would keep get_stage() and the other walks upwards from ending.
    for (const DisplayObject* outer = this; outer; outer = outer->parent_)
        if (child == outer) raise("A display object can't lie in itself");
    // Asked before the child leaves its old parent, so that a move within the stage doesn't send
    // addedToStage again.
    bool wasOnStage = bool(child->stage);
    if (child->parent_) child->parent_->removeChild(child);
    // The index is clamped after the removal, as the list is shorter by then if the child was
    // already here.
    children.insert(std::clamp(index, 0, int(children.length)), child);
    child->parent_ = this;
    // The stage is found through parent_, which must be set by now.
    if (!wasOnStage && child->stage) child->enterStage();
    return child;
}

Ref<DisplayObject> DisplayObjectContainer::removeChild(Ref<DisplayObject> child) {
    if (children.remove(child)) child->parent_ = nullptr;
    return child;
}

Ref<DisplayObject> DisplayObjectContainer::removeChildAt(int index) {
    Ref<DisplayObject> child = children[index];
    return child ? removeChild(child) : nullptr;
}

Ref<DisplayObject> DisplayObjectContainer::getChildAt(int index) const { return children[index]; }
int DisplayObjectContainer::getChildIndex(Ref<DisplayObject> child) const { return children.indexOf(child); }

bool DisplayObjectContainer::contains(Ref<DisplayObject> child) const {
    for (const DisplayObject* object = child.get(); object; object = object->parent_)
        if (object == this) return true;
    return false;
}

void DisplayObjectContainer::render(platform::Renderer& renderer, const Matrix& world,
                                    const ColorTransform& outer) {
    const Level level;
    for (const Ref<DisplayObject>& child : children) {
        // Skips everything below the child as well. measure() doesn't: invisible children count
        // for the bounds.
        if (!child->visible || child->alpha <= 0) continue;
        ColorTransform own = child->colours;
        own.alphaMultiplier *= child->alpha;
        child->render(renderer, combine(child->placement(), world), combine(own, outer));
    }
}

void DisplayObjectContainer::measure(Bounds& bounds, const Matrix& world) const {
    const Level level;
    for (const Ref<DisplayObject>& child : children)
        child->measure(bounds, combine(child->placement(), world));
}

void DisplayObjectContainer::enterStage() {
    const Level level;
    DisplayObject::enterStage();
    // A copy, as listeners may add or remove children meanwhile.
    for (const Ref<DisplayObject>& child : children.copy()) child->enterStage();
}

void DisplayObjectContainer::enterFrameAll(int deltaTime) {
    const Level level;
    __enterFrame(deltaTime);
    for (const Ref<DisplayObject>& child : children.copy()) child->enterFrameAll(deltaTime);
}

// ---- Bitmap ----

Bitmap::Bitmap(Ref<BitmapData> bitmapData, PixelSnapping pixelSnapping, bool smoothing)
    : pixelSnapping(pixelSnapping), smoothing(smoothing), data(bitmapData) {}

Ref<BitmapData> Bitmap::set_bitmapData(Ref<BitmapData> value) {
    smoothing = false;
    return data = value;
}

double Bitmap::set_width(double value) {
    if (data && data->width > 0) scaleX = value / data->width;
    return value;
}
double Bitmap::set_height(double value) {
    if (data && data->height > 0) scaleY = value / data->height;
    return value;
}

platform::Rect Bitmap::shownPart() const {
    // A part of width 0 stands for the whole picture. data must not be null here; render() and
    // measure() check it first.
    return part.width > 0 ? part : platform::Rect{0, 0, float(data->width), float(data->height)};
}

void Bitmap::render(platform::Renderer& renderer, const Matrix& world, const ColorTransform& colours) {
    if (!data || data->width == 0) return;
    platform::Quad quad;
    quad.source = shownPart();
    quad.matrix = {float(world.a), float(world.b),  float(world.c),
                   float(world.d), float(world.tx), float(world.ty)};
    quad.multiplier = {float(colours.redMultiplier), float(colours.greenMultiplier),
                       float(colours.blueMultiplier), float(colours.alphaMultiplier)};
    quad.offset = {float(colours.redOffset), float(colours.greenOffset), float(colours.blueOffset),
                   float(colours.alphaOffset)};
    quad.smooth = smoothing;
    quad.blend = blendFor(blendMode);
    // Comes after the multipliers are set, because a plain picture multiplies its colour into
    // them.
    data->dress(quad);
    renderer.draw(quad);
}

void Bitmap::measure(Bounds& bounds, const Matrix& world) const {
    if (data) bounds.add(world, shownPart().width, shownPart().height);
}

// ---- Stage ----

int Stage::get_stageWidth() const { return platform::host().size().width; }
int Stage::get_stageHeight() const { return platform::host().size().height; }

void Stage::frame(int deltaTime) {
    // Listeners of the stage run first, before __enterFrame() goes down the tree.
    dispatchEvent(make<events::Event>("enterFrame"));
    enterFrameAll(deltaTime);
}

} // namespace openfl::display
