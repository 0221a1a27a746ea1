#pragma once

#include "flixel/ui/Widget.h"

namespace flixel::addons::ui {

// A box of any size whose corners keep theirs. Clicks on it don't reach what lies below.
class FlxUI9SliceSprite : public flixel::ui::Widget {
  public:
    // Without a picture: the kit's own box. `slices`: x and y of the first cut, then of the second, in pixels
    // of the picture; its corners are drawn as they are, the rest is stretched.
    FlxUI9SliceSprite(double x = 0, double y = 0, Value picture = nullptr,
                      Ref<openfl::geom::Rectangle> size = nullptr, Array<int> slices = nullptr);
    HIDDEN FlxUI9SliceSprite(double x, double y, double width, double height, flixel::ui::Part part);

    void resize(double width, double height) { resizeBox(width, height); }

  protected:
    void drawOn(FlxCamera& camera) override;

  private:
    flixel::ui::Part part = flixel::ui::Part::List;
    Array<int> slices;
};

} // namespace flixel::addons::ui
