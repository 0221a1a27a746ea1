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
    double count() const { return std::max(last - first + 1, 0.0); }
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

    // A speck, or a view from far away: nobody could tell the pictures
    // apart, and drawing them would take for ever.
    constexpr double most = 100'000;
    if (!(columns.count() * rows.count() <= most)) return;

    // The sprite itself moves for a moment; nobody is told.
    double startX = x_, startY = y_;
    for (int row = 0; row < int(rows.count()); ++row) {
        for (int column = 0; column < int(columns.count()); ++column) {
            x_ = startX + (columns.first + column) * stepX, y_ = startY + (rows.first + row) * stepY;
            FlxSprite::drawOn(camera);
        }
    }
    x_ = startX, y_ = startY;
}

} // namespace flixel::addons::display
