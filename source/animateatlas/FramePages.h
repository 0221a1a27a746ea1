#pragma once

#include "openfl/display/DisplayObject.h"
#include "prelude.h"

namespace animateatlas {

// Draws the frames of an animation side by side onto a few large pictures, without their transparent margins.
class FramePages {
  public:
    explicit FramePages(int frames) : framesLeft(frames) {} // as many as will come, more or less

    // What the object shows, from its origin to the right and down; the rest is cut off. Raises an error when
    // the frames take more room than any figure needs.
    Ref<FlxFrame> draw(openfl::display::DisplayObject& object);

  private:
    struct Place {
        int x, y;
    };
    Place findRoom(int width, int height);
    void addPage(int width, int height);

    Ref<FlxGraphic> page;
    int framesLeft, rowHeight = 0;
    Place next{};
    double pixels = 0; // of all pages
};

} // namespace animateatlas
