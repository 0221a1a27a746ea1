#pragma once

#include "flixel/text/FlxText.h"
#include "prelude.h"

namespace editors {

// A label that keeps to a sprite: it moves, turns and fades with it.
class AttachedFlxText : public text::FlxText {
  public:
    AttachedFlxText(double x = 0, double y = 0, double fieldWidth = 0, String text = nullptr, int size = 8,
                    bool embeddedFont = true);

    Ref<FlxSprite> sprTracker; // null: the label stays where it is
    double xAdd = 0, yAdd = 0;

    void update(double elapsed) override;
    void destroy() override;
};

} // namespace editors
