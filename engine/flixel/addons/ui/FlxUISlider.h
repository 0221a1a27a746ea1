#pragma once

#include "flixel/text/FlxText.h"
#include "flixel/ui/Widget.h"

namespace flixel::addons::ui {

// A handle on a bar that shows and changes a variable of another object, known by its name.
class FlxUISlider : public flixel::ui::Widget {
  public:
    FlxUISlider(Value object, String varString, double x = 0, double y = 0, double minValue = 0,
                double maxValue = 10, int width = 100, int height = 15, int thickness = 3,
                util::FlxColor color = util::FlxColor::WHITE, util::FlxColor handleColor = 0xFFFFB545);

    Value object;
    String varString;
    double minValue, maxValue;
    Ref<flixel::text::FlxText> nameLabel, valueLabel; // above the bar
    int decimals = 2;                                 // that show

    void draw() override;
    void destroy() override;
    HIDDEN void pointerDown(double x, double y) override { pointerMoved(x, y); }
    HIDDEN void pointerMoved(double x, double y) override;

  protected:
    void drawOn(FlxCamera& camera) override;

  private:
    double relativePosition() const;
    int thickness, barHeight;
    util::FlxColor barColour, handleColour;
};

} // namespace flixel::addons::ui
