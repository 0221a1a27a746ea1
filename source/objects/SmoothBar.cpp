/*
 * Keeps an eased copy of the bar's value, moves it closer in each update and hands it out through
 * shownValue.
 */
#include "objects/SmoothBar.h"

#include <algorithm>

namespace kavo {

SmoothBar::SmoothBar(double x, double y, flixel::ui::FlxBarFillDirection direction, int width, int height,
                     Value parent, String variable, double min, double max, bool showBorder)
    : FlxBar(x, y, direction, width, height, parent, variable, min, max, showBorder) {
    if (!parent.isNull()) updateValueFromParent();
    // Starts on the value itself, so that a new bar doesn't glide there from 0.
    _lerpValue = value;
    updateBar();
}

void SmoothBar::update(double elapsed) {
    constexpr double SPEED = 40; // at 60 frames a second two thirds of the gap close in each
    // From 0.025 s a frame on, the factor is clamped to 0: a slow frame lands on the value instead
    // of overshooting it.
    if (!parent.isNull() && _lerp)
        _lerpValue = value + (_lerpValue - value) * std::clamp(1 - SPEED * elapsed, 0.0, 1.0);
    FlxBar::update(elapsed);
    if (!parent.isNull() && !_lerp) _lerpValue = value;
}

} // namespace kavo
