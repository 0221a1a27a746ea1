#pragma once

#include "shaders/Effect.h"

class BloomShader : public EffectShader {
  public:
    BloomShader();
    SHADER_PROPERTY(intensity)
    SHADER_PROPERTY(blurSize) // a ninth of the glow, in widths and heights of the picture
};

// Bright areas glow into their surroundings.
class BloomEffect : public Effect {
  public:
    BloomEffect(double blurSize, double intensity);

    Ref<BloomShader> shader = make<BloomShader>();
};
