/*
 * A button that can be resized, centres its label from top to bottom and colours it by status.
 */
#include "flixel/addons/ui/FlxUIButton.h"

namespace flixel::addons::ui {

FlxUIButton::FlxUIButton(double x, double y, String label, Function onClick) : FlxButton(x, y, label) {
    onUp->callback = onClick;
}

void FlxUIButton::resize(double newWidth, double newHeight) {
    resizeBox(newWidth, newHeight);
    // Before centring: the width decides how the label wraps, and so the height that
    // autoCenterLabel() reads.
    label->fieldWidth = newWidth;
    autoCenterLabel();
}

void FlxUIButton::autoCenterLabel() {
    for (const Ref<math::FlxPoint>& offset : labelOffsets)
        offset->y = std::round((height - label->height) / 2);
}

bool FlxUIButton::isAt(double x, double y) const { return !skipButtonUpdate && FlxButton::isAt(x, y); }

void FlxUIButton::draw() {
    // Set anew with each draw, so a colour written to the label itself doesn't last.
    label->color = status == NORMAL ? up_color : status == HIGHLIGHT ? over_color : down_color;
    FlxButton::draw();
}

void FlxUIButton::destroy() {
    onDown->callback = onUp->callback = nullptr;
    FlxButton::destroy();
}

} // namespace flixel::addons::ui
