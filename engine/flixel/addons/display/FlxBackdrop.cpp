#include "flixel/addons/display/FlxBackdrop.h"

#include "flixel/FlxCamera.h"

#include <algorithm>
#include <cmath>

namespace flixel::addons::display {

FlxBackdrop::FlxBackdrop(Value graphic, int repeatAxes, double spacingX, double spacingY)
    : FlxSprite(0, 0, graphic), repeatAxes(repeatAxes), spacing(spacingX, spacingY) {}

namespace {

// The numbers of the first and the last picture that can be seen along one axis.
struct Row {
    double first = 0, last = 0;
    Row(bool repeats, double start, double size, double step, double from, double to) {
        if (!repeats || step < 1) return;
        first = std::ceil((from - start - size) / step);
        last = std::floor((to - start) / step);
    }
};

} // namespace

void FlxBackdrop::drawOn(FlxCamera& camera) {
    if (frameWidth <= 0 || frameHeight <= 0) return;
    double width = frameWidth * std::abs(scale.x), height = frameHeight * std::abs(scale.y);
    double stepX = (frameWidth + spacing.x) * std::abs(scale.x),
           stepY = (frameHeight + spacing.y) * std::abs(scale.y);
    // Where the first picture's own corner lies, whatever its scale.
    double left = x - camera.scroll.x * scrollFactor.x - offset.x + origin.x - origin.x * std::abs(scale.x);
    double top = y - camera.scroll.y * scrollFactor.y - offset.y + origin.y - origin.y * std::abs(scale.y);
    FlxCamera::Area area = camera.area();
    Row columns(repeatAxes & FlxAxes::X, left, width, stepX, area.left, area.right);
    Row rows(repeatAxes & FlxAxes::Y, top, height, stepY, area.top, area.bottom);

    // Members of the sprite move for a moment; nobody is told.
    double startX = x_, startY = y_;
    for (double row = rows.first; row <= rows.last; ++row) {
        for (double column = columns.first; column <= columns.last; ++column) {
            x_ = startX + column * stepX, y_ = startY + row * stepY;
            FlxSprite::drawOn(camera);
        }
    }
    x_ = startX, y_ = startY;
}

} // namespace flixel::addons::display
