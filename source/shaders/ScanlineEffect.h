#pragma once

#include "shaders/Effect.h"

class Scanline : public EffectShader {
  public:
    Scanline();
    SHADER_PROPERTY(lockAlpha) // else the black rows are opaque everywhere
};

// Blackens every other row of a picture.
class ScanlineEffect : public Effect {
  public:
    explicit ScanlineEffect(bool lockAlpha) { shader->lockAlpha->value = {lockAlpha}; }

    Ref<Scanline> shader = make<Scanline>();
};
