/*
 * Declares a text that follows `sprTracker` at `offsetX` and `offsetY`, and is placed like any
 * Alphabet while that is null.
 */
#pragma once

#include "widgets/Alphabet.h"

// A text beside another sprite.
class AttachedText : public Alphabet {
  public:
    AttachedText(String text = "", double offsetX = 0, double offsetY = 0, bool bold = false,
                 double scale = 1);

    double offsetX, offsetY;
    Ref<FlxSprite> sprTracker;
    bool copyVisible = true, copyAlpha = false;

    void update(double elapsed) override;
    void destroy() override;
};
