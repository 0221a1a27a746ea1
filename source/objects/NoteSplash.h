#pragma once

#include "prelude.h"
#include "shaders/ColorSwap.h"

// The burst over a receptor after a good hit. It kills itself
// when it has burst, and is set up again for another.
class NoteSplash : public FlxSprite {
  public:
    NoteSplash(double x = 0, double y = 0, int note = 0);

    Ref<ColorSwap> colorSwap = make<ColorSwap>();
    String textureLoaded;

    // x and y: those of the receptor. No texture: the chart's, else "noteSplashes".
    void setupNoteSplash(double x, double y, int note = 0, String texture = nullptr, double hue = 0,
                         double saturation = 0, double brightness = 0);
    void loadAnims(String skin);

    void update(double elapsed) override;
};
