/*
 * A tick box and its text, clicked as one area. pointerUp() flips `checked` before it runs the
 * callback and sends the event, so both find the new state.
 */
#include "flixel/addons/ui/FlxUICheckBox.h"

#include "flixel/addons/ui/FlxUI.h"

namespace flixel::addons::ui {

using flixel::ui::Part;
using flixel::ui::Sign;

static constexpr int BOX = 14, GAP = 2;

FlxUICheckBox::FlxUICheckBox(double x, double y, String text, int labelWidth, Function callback)
    : Widget(x, y, BOX, BOX), callback(callback), label(make<flixel::text::FlxText>(0, 0, labelWidth, text)) {
    label->font = flixel::ui::FONT;
    label->size = flixel::ui::TEXT_SIZE;
    if (label->letterPlaces().lines.size() > 1) label->size = 9; // two lines have to be as high as a row
    // The area covers the label too, which makes the text clickable: a labelWidth of 100 gives 14
    // + 2 + 100 = 116. It is never lower than the box.
    resizeBox(BOX + GAP + labelWidth, std::max<double>(BOX, label->height - 4));
}

FlxUICheckBox::FlxUICheckBox(double x, double y, Value, Value, String text, int labelWidth, Array<> params,
                             Function callback)
    : FlxUICheckBox(x, y, text, labelWidth, callback) {
    this->params = params;
}

void FlxUICheckBox::pointerUp(bool isOver) {
    // A press that is released elsewhere changes nothing.
    if (!isOver) return;
    checked = !checked;
    callback();
    if (broadcastToFlxUI) FlxUI::event(CLICK_EVENT, this, checked, params);
}

void FlxUICheckBox::drawOn(FlxCamera& camera) {
    paint(camera, isUnderPointer() ? Part::ButtonOver : Part::Field, 0, 0, BOX, BOX);
    if (checked) paint(camera, Sign::Tick, 1, 1, BOX - 2, 0xFFC42B54);
}

void FlxUICheckBox::draw() {
    Widget::draw();
    label->color = isUnderPointer() ? 0xFFFFE2A3 : 0xFFFFFFFF;
    // The label has no place of its own; it is put right of the box and centred from top to bottom
    // with each draw.
    drawInside(*label, BOX + GAP, std::round((height - label->height) / 2));
}

void FlxUICheckBox::destroy() {
    callback = nullptr;
    label->destroy();
    Widget::destroy();
}

} // namespace flixel::addons::ui
