#pragma once

#include "flixel/FlxSprite.h"

namespace flixel::addons::display {

// A sprite whose picture repeats without end on the chosen axes, wherever it lies.
class FlxBackdrop : public FlxSprite {
  public:
    explicit FlxBackdrop(Value graphic = nullptr, int repeatAxes = FlxAxes::XY, double spacingX = 0,
                         double spacingY = 0);

    int repeatAxes;
    math::FlxPoint spacing; // between two pictures, unscaled
    bool isOnScreen(Ref<FlxCamera> camera = nullptr) const override { return true; }

  protected:
    void drawOn(FlxCamera& camera) override;
    double measureReach() const override { return 1e30; }
};

} // namespace flixel::addons::display
