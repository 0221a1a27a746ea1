#pragma once

#include "flixel/ui/FlxBar.h"
#include "prelude.h"

namespace kavo {

// A bar whose filled part glides to the value instead of jumping there.
class SmoothBar : public flixel::ui::FlxBar {
  public:
    SmoothBar(double x = 0, double y = 0,
              flixel::ui::FlxBarFillDirection direction = flixel::ui::FlxBarFillDirection::LEFT_TO_RIGHT,
              int width = 100, int height = 10, Value parent = nullptr, String variable = "", double min = 0,
              double max = 100, bool showBorder = false);

    bool _lerp = true;
    double _lerpValue = 0; // what shows

    void update(double elapsed) override;

  protected:
    double shownValue() const override { return _lerpValue; }
};

} // namespace kavo
