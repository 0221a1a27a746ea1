/*
 * Turns the pointer's state into one of three statuses in each update() and draws by it: a frame
 * of the button's own picture, or else a painted face with an optional sign. The label follows on
 * top, at the offset for the status.
 */
#include "flixel/ui/FlxButton.h"

namespace flixel::ui {

static constexpr int WIDTH = 80, HEIGHT = 20;

FlxButton::FlxButton(double x, double y, String text, Function onClick)
    : Widget(x, y, WIDTH, HEIGHT), label(make<text::FlxText>(0, 0, WIDTH, text)), onClick(onClick) {
    label->setFormat(FONT, TEXT_SIZE, INK, "center");
    for (double y : {1, 1, 2}) labelOffsets.push(make<math::FlxPoint>(0, y));
}

void FlxButton::updateHitbox() {
    Widget::updateHitbox();
    const double top = std::round((height - label->height) / 2);
    // The label moves down by one while pressed: in height 20 a label of 14 gets 3, 3 and 4.
    for (int i = 0; i < labelOffsets.length; ++i) labelOffsets[i]->y = top + (i == PRESSED);
}

void FlxButton::showStatus() {
    // Held but dragged off shows NORMAL, matching pointerUp(), which clicks only if released over
    // the button.
    status = !isUnderPointer() ? NORMAL : isHeld() ? PRESSED : HIGHLIGHT;
    if (frames_ && status < frames_->frames.length) animation->frameIndex = status;
}

void FlxButton::update(double elapsed) {
    Widget::update(elapsed);
    showStatus();
}

void FlxButton::pointerUp(bool isOver) {
    if (isOver) click();
}

Part FlxButton::face() const {
    return status == NORMAL ? Part::Button : status == HIGHLIGHT ? Part::ButtonOver : Part::ButtonPressed;
}

void FlxButton::drawOn(FlxCamera& camera) {
    if (frames_) return Widget::drawOn(camera);
    paint(camera, face(), 0, 0, frameWidth, frameHeight);
    if (sign == Sign::None) return;
    constexpr double size = 9;
    paint(camera, sign, (frameWidth - size) / 2, (frameHeight - size) / 2, size, INK);
}

void FlxButton::draw() {
    Widget::draw();
    drawInside(*label, labelOffsets[status]->x, labelOffsets[status]->y);
}

void FlxButton::destroy() {
    onClick = nullptr;
    label->destroy();
    Widget::destroy();
}

} // namespace flixel::ui
