/*
 * Draws a value as two layers: the empty picture, held in the sprite's own frames, and a part of
 * the filled picture over it. Setting the value clamps it, runs the callbacks for the bounds and
 * recomputes `filled`, the rectangle drawOn() later cuts out. With a parent, update() first reads
 * the value from it by name, and the position too while tracking. Coloured pictures come from the
 * bitmap cache, so a new value paints no bitmap.
 */
#include "flixel/ui/FlxBar.h"

#include "flixel/FlxG.h"
#include "flixel/system/frontEnds/FrontEnds.h"
#include "flixel/util/FlxGradient.h"
#include "flixel/util/FlxStringUtil.h"
#include "platform/numbers.h"

#include <algorithm>
#include <cmath>

namespace flixel::ui {

using graphics::FlxGraphic;
using graphics::frames::FlxImageFrame;
using openfl::display::BitmapData;
using openfl::geom::Rectangle;
using util::FlxColor;

static constexpr int fullPercent = 100;

FlxBar::FlxBar(double x, double y, FlxBarFillDirection direction, int width, int height, Value parent,
               String variable, double min, double max, bool showBorder)
    : FlxSprite(x, y), barWidth(width), barHeight(height), parent(parent), parentVariable(variable),
      fillDirection_(direction) {
    // Setting the filled picture already computes `filled`; setRange() must follow, as it repeats
    // that with the real range.
    createFilledBar(0xFF005100, 0xFF00F400, showBorder);
    setRange(min, max);
}

// ---- value ----

void FlxBar::setRange(double min, double max) {
    // The negation makes a NaN bound raise too, and the old range is still untouched here.
    if (!(max > min)) raise("FlxBar: max cannot be less than or equal to min");
    this->min = min;
    this->max = max;
    range = max - min;
    pct = range / fullPercent;
    pxPerPercent = double(isHorizontal() ? barWidth : barHeight) / fullPercent;
    // The setter clamps the old value to the new range and may run callbacks: under 0 to 50, 80
    // becomes 50 and counts as filled. std::clamp lets NaN through, hence the restart at min.
    value = std::isnan(value_) ? min : value_;
}

// value_ is read anew after each callback, so an emptyCallback that refills the bar saves it from
// kill(). A callback runs whenever its bound is set, even if the value was there before. The
// result is the argument, not the clamped value.
double FlxBar::set_value(double value) {
    value_ = std::clamp(value, min, max);
    if (value_ == min) emptyCallback();
    if (value_ == max) filledCallback();
    if (value_ == min && killOnEmpty) kill();
    updateBar();
    return value;
}

double FlxBar::get_percent() const {
    // max is public and may be lowered below value_ directly. Rounds down: 1 in 0 to 3 gives 33.
    return value_ > max ? fullPercent : std::floor((value_ - min) / range * fullPercent);
}

double FlxBar::set_percent(double percent) {
    // Anything outside 0 to 100 leaves the value alone. From 50 to 250, pct is 2 and 25 percent
    // sets 100.
    if (percent >= 0 && percent <= fullPercent) value = min + percent * pct;
    return percent;
}

int FlxBar::set_numDivisions(int count) {
    // Zero and negative counts fall back to 100, since updateFilledBar() divides by this number.
    numDivisions_ = count > 0 ? count : 100;
    updateFilledBar();
    return count;
}

FlxBarFillDirection FlxBar::set_fillDirection(FlxBarFillDirection direction) {
    fillDirection_ = direction;
    updateFilledBar();
    return direction;
}

// ---- parent ----

void FlxBar::setParent(Value parent, String variable, bool track, int offsetX, int offsetY) {
    // Comes before trackParent(), which reads the scroll factor from this field. Without `track`,
    // a bar that already follows goes on, now after the new parent.
    this->parent = parent;
    parentVariable = variable;
    if (track) trackParent(offsetX, offsetY);
    updateValueFromParent();
}

void FlxBar::trackParent(int offsetX, int offsetY) {
    fixedPosition = false;
    positionOffset = make<math::FlxPoint>(offsetX, offsetY);
    if (auto factor = getProperty(parent, "scrollFactor").to<Ref<math::FlxPoint>>()) scrollFactor = *factor;
}

void FlxBar::stopTrackingParent(int x, int y) {
    // Frees only the position; update() still reads the value while `parent` is set.
    fixedPosition = true;
    setPosition(x, y);
}

void FlxBar::setCallbacks(Function onEmpty, Function onFilled, bool killOnEmpty) {
    // Null keeps the earlier callback, whereas killOnEmpty is overwritten, with false when left
    // out.
    if (onEmpty) emptyCallback = onEmpty;
    if (onFilled) filledCallback = onFilled;
    this->killOnEmpty = killOnEmpty;
}

// Through the setter, so a parent resting on a bound runs the callback again in each update().
void FlxBar::updateValueFromParent() { value = getProperty(parent, parentVariable).toFloat(); }

void FlxBar::update(double elapsed) {
    if (!parent.isNull()) {
        updateValueFromParent();
        if (!fixedPosition)
            setPosition(getProperty(parent, "x").toFloat() + positionOffset->x,
                        getProperty(parent, "y").toFloat() + positionOffset->y);
    }
    FlxSprite::update(elapsed);
}

// ---- the filled part ----

namespace {

enum class Anchor { Start, Middle, End };

struct Fill {
    bool horizontal;
    Anchor anchor;
    bool shrinks; // as the value rises
};

// Indexed by the number of the direction, so the rows must keep the order of FlxBarFillDirection.
constexpr Fill fills[] = {
    {true, Anchor::Start, false},   // LEFT_TO_RIGHT
    {true, Anchor::End, false},     // RIGHT_TO_LEFT
    {false, Anchor::Start, false},  // TOP_TO_BOTTOM
    {false, Anchor::End, false},    // BOTTOM_TO_TOP
    {true, Anchor::Middle, false},  // HORIZONTAL_INSIDE_OUT
    {true, Anchor::Middle, true},   // HORIZONTAL_OUTSIDE_IN
    {false, Anchor::Middle, false}, // VERTICAL_INSIDE_OUT
    {false, Anchor::Middle, true},  // VERTICAL_OUTSIDE_IN
};

} // namespace

bool FlxBar::isHorizontal() const { return fills[int(fillDirection_)].horizontal; }

void FlxBar::updateBar() { updateFilledBar(); }

void FlxBar::updateFilledBar() {
    const Fill& fill = fills[int(fillDirection_)];
    const int length = fill.horizontal ? barWidth : barHeight;
    const double fraction = (shownValue() - min) / range;
    // Cuts to whole steps: 100 pixels in 10 divisions give steps of 10, and a fraction of 0.37
    // makes 3.7, so 3 steps or 30 pixels.
    const double step = double(length) / numDivisions_;
    int shown = platform::wholeWithin(0, std::trunc(length * fraction / step) * step + 0.5, length);
    // Those 30 become 70, which the middle anchor starts at 15.
    if (fill.shrinks) shown = length - shown;
    const int start = fill.anchor == Anchor::Start ? 0
                      : fill.anchor == Anchor::End ? length - shown
                                                   : (length - shown) / 2;
    if (fill.horizontal) filled.set(start, 0, shown, barHeight);
    else filled.set(0, start, barWidth, shown);
}

void FlxBar::drawOn(FlxCamera& camera) {
    FlxSprite::drawOn(camera);
    if (!frontFrames_ || !frontFrames_->frame) return;
    math::FlxRect shown = filled;
    // Overlap of the two: filled 0 to 60 and a clip from 40 to 100 leave 20 pixels from 40.
    // Without overlap a side is zero or negative, which the test below keeps from drawing.
    if (clipRect) {
        const double left = std::max(filled.x, clipRect->x), top = std::max(filled.y, clipRect->y);
        shown.set(left, top, std::min(filled.right, clipRect->right) - left,
                  std::min(filled.bottom, clipRect->bottom) - top);
    }
    if (shown.width > 0 && shown.height > 0) drawFrame(camera, *frontFrames_->frame, &shown);
}

// ---- pictures ----

Ref<FlxImageFrame> FlxBar::set_frontFrames(Ref<FlxImageFrame> value) {
    frontFrames_ = value;
    updateFilledBar();
    return value;
}

Ref<FlxImageFrame> FlxBar::get_backFrames() const { return cast<FlxImageFrame>(frames_); }

Ref<FlxImageFrame> FlxBar::set_backFrames(Ref<FlxImageFrame> value) {
    frames = value;
    return value;
}

static String hexadecimal(FlxColor colour) {
    char text[12];
    std::snprintf(text, sizeof text, "0x%08X", unsigned(int(colour)));
    return text;
}

// A picture of the bar's size from the cache, painted when it is not there yet. `paint(bitmap)` gets the area
// inside the border.
template <class F>
static Ref<FlxImageFrame> picture(const FlxBar& bar, String key, bool showBorder, FlxColor border, F paint) {
    // The key must name whatever changes the pixels; otherwise a bar gets a picture painted for
    // another one.
    if (showBorder) key = key + ",border: " + hexadecimal(border);
    Ref<FlxGraphic> graphic = FlxG::bitmap->get(key);
    if (!graphic) {
        // The border is what the inset leaves bare: a 100 x 10 bitmap full of border colour gets
        // 98 x 8 painted from 1, 1.
        const int inset = showBorder ? 1 : 0;
        auto bitmap = make<BitmapData>(bar.barWidth, bar.barHeight, true,
                                       showBorder ? border : FlxColor(FlxColor::TRANSPARENT));
        paint(bitmap, make<Rectangle>(inset, inset, bar.barWidth - 2 * inset, bar.barHeight - 2 * inset));
        graphic = FlxG::bitmap->add(bitmap, false, key);
    }
    return graphic->imageFrame;
}

static Ref<FlxImageFrame> plain(const FlxBar& bar, const char* name, FlxColor colour, bool showBorder,
                                FlxColor border) {
    const String key = name + String(": ") + bar.barWidth + "x" + bar.barHeight + ":" + hexadecimal(colour);
    return picture(bar, key, showBorder, border,
                   [&](Ref<BitmapData> bitmap, Ref<Rectangle> area) { bitmap->fillRect(area, colour); });
}

FlxBar* FlxBar::createFilledBar(FlxColor empty, FlxColor fill, bool showBorder, FlxColor border) {
    createColoredEmptyBar(empty, showBorder, border);
    return createColoredFilledBar(fill, showBorder, border);
}

FlxBar* FlxBar::createColoredEmptyBar(FlxColor empty, bool showBorder, FlxColor border) {
    backFrames = plain(*this, "empty", empty, showBorder, border);
    return this;
}

FlxBar* FlxBar::createColoredFilledBar(FlxColor fill, bool showBorder, FlxColor border) {
    frontFrames = plain(*this, "filled", fill, showBorder, border);
    return this;
}

static Ref<FlxImageFrame> gradient(const FlxBar& bar, const Array<int>& colours, int chunkSize, int rotation,
                                   bool showBorder, FlxColor border) {
    // Doesn't tell empty from filled, so both may share a picture when size, colours and the rest
    // agree.
    String key = String("Gradient:") + bar.barWidth + "x" + bar.barHeight + ",colors:[";
    for (int colour : colours) key = key + hexadecimal(colour) + ",";
    key = key + "],chunkSize: " + chunkSize + ",rotation: " + rotation;
    return picture(bar, key, showBorder, border, [&](Ref<BitmapData> bitmap, Ref<Rectangle> area) {
        util::FlxGradient::overlayGradientOnBitmapData(bitmap, int(area->width), int(area->height), colours,
                                                       int(area->x), int(area->y), chunkSize, rotation);
    });
}

FlxBar* FlxBar::createGradientBar(Array<int> empty, Array<int> fill, int chunkSize, int rotation,
                                  bool showBorder, FlxColor border) {
    createGradientEmptyBar(empty, chunkSize, rotation, showBorder, border);
    return createGradientFilledBar(fill, chunkSize, rotation, showBorder, border);
}

FlxBar* FlxBar::createGradientEmptyBar(Array<int> empty, int chunkSize, int rotation, bool showBorder,
                                       FlxColor border) {
    backFrames = gradient(*this, empty, chunkSize, rotation, showBorder, border);
    return this;
}

FlxBar* FlxBar::createGradientFilledBar(Array<int> fill, int chunkSize, int rotation, bool showBorder,
                                        FlxColor border) {
    frontFrames = gradient(*this, fill, chunkSize, rotation, showBorder, border);
    return this;
}

FlxBar* FlxBar::createImageBar(Value empty, Value fill, FlxColor emptyBackground, FlxColor fillBackground) {
    createImageEmptyBar(empty, emptyBackground);
    return createImageFilledBar(fill, fillBackground);
}

FlxBar* FlxBar::createImageEmptyBar(Value empty, FlxColor background) {
    // A value that yields no graphic ends in the plain colour, as null does. barWidth and
    // barHeight don't follow the picture's size.
    Ref<FlxGraphic> graphic = empty.isNull() ? nullptr : FlxG::bitmap->add(empty);
    if (!graphic) return createColoredEmptyBar(background);
    backFrames = graphic->imageFrame;
    return this;
}

FlxBar* FlxBar::createImageFilledBar(Value fill, FlxColor background) {
    Ref<FlxGraphic> graphic = fill.isNull() ? nullptr : FlxG::bitmap->add(fill);
    if (!graphic) return createColoredFilledBar(background);
    frontFrames = graphic->imageFrame;
    return this;
}

void FlxBar::destroy() {
    // Past the setter, which would compute `filled` again. Clearing `parent` also keeps update()
    // from using positionOffset, null from here on.
    frontFrames_ = nullptr;
    parent = nullptr;
    positionOffset = nullptr;
    emptyCallback = filledCallback = nullptr;
    FlxSprite::destroy();
}

String FlxBar::toString() const {
    return util::FlxStringUtil::getDebugString(Record{
        {"min", min}, {"max", max}, {"range", range}, {"%", pct}, {"px/%", pxPerPercent}, {"value", value_}});
}

} // namespace flixel::ui
