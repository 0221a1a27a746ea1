#pragma once

#include "shaders/Effect.h"

class InvertShader : public EffectShader {
  public:
    InvertShader();
};

// Turns every channel around, alpha too.
class InvertColorsEffect : public Effect {
  public:
    Ref<InvertShader> shader = make<InvertShader>();
};
