/*
 * A slider that keeps no value of its own. It reads the named property of `object` whenever it
 * draws, so changes made elsewhere show, and writes it when the pointer goes down or moves.
 * relativePosition() turns the value into a share of the range, and pointerMoved() turns a place
 * into a value.
 */
#include "flixel/addons/ui/FlxUISlider.h"

#include "flixel/math/FlxMath.h"

#include <algorithm>

namespace flixel::addons::ui {

using flixel::ui::Part;

static constexpr int LABEL_HEIGHT = 13, HANDLE = 9;

FlxUISlider::FlxUISlider(Value object, String varString, double x, double y, double minValue, double maxValue,
                         int width, int height, int thickness, util::FlxColor color,
                         util::FlxColor handleColor)
    : Widget(x, y, width, LABEL_HEIGHT + height), object(object), varString(varString), minValue(minValue),
      maxValue(maxValue), nameLabel(make<flixel::text::FlxText>(0, 0, 0, varString)),
      valueLabel(make<flixel::text::FlxText>(0, 0, width)), thickness(thickness), barHeight(height),
      barColour(color), handleColour(handleColor) {
    nameLabel->setFormat(flixel::ui::FONT, flixel::ui::TEXT_SIZE);
    valueLabel->setFormat(flixel::ui::FONT, flixel::ui::TEXT_SIZE, util::FlxColor::WHITE, "right");
}

double FlxUISlider::relativePosition() const {
    const double value = getProperty(object, varString).toFloat();
    // A value outside the range puts the handle at an end and stays as it is: 15 between 0 and 10
    // gives 1.
    return std::clamp((value - minValue) / (maxValue - minValue), 0.0, 1.0);
}

void FlxUISlider::pointerMoved(double x, double) {
    // The middle of the handle goes to the pointer, so half a handle is left out at each end: with
    // a width of 100, x = 50 gives 45.5 / 91 = 0.5, and x up to 4.5 gives 0.
    const double share = std::clamp((x - HANDLE / 2.0) / (width - HANDLE), 0.0, 1.0);
    setProperty(object, varString, minValue + share * (maxValue - minValue));
}

void FlxUISlider::drawOn(FlxCamera& camera) {
    // The way back from pointerMoved(): a share of 0.5 puts the left side of the handle at 45.5
    // and its middle at 50.
    const double middle = LABEL_HEIGHT + barHeight / 2.0, handle = relativePosition() * (width - HANDLE);
    paint(camera, Part::Groove, 0, middle - thickness / 2.0, width, thickness, barColour);
    paint(camera, isHeld() || isUnderPointer() ? Part::ButtonOver : Part::Button, handle, LABEL_HEIGHT,
          HANDLE, barHeight);
    paint(camera, Part::Knob, handle + 2, LABEL_HEIGHT + 2, HANDLE - 4, barHeight - 4, handleColour);
}

void FlxUISlider::draw() {
    // Only the text is rounded; the property keeps all its digits.
    valueLabel->text =
        Value(math::FlxMath::roundDecimal(getProperty(object, varString).toFloat(), decimals)).text();
    Widget::draw();
    drawInside(*nameLabel, 0, 0);
    // Both labels start at the left: this one is as wide as the slider and aligned to the right,
    // so they share a row.
    drawInside(*valueLabel, 0, 0);
}

void FlxUISlider::destroy() {
    object = nullptr;
    nameLabel->destroy();
    valueLabel->destroy();
    Widget::destroy();
}

} // namespace flixel::addons::ui
