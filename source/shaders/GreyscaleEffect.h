#pragma once

#include "shaders/Effect.h"

class GreyscaleShader : public EffectShader {
  public:
    GreyscaleShader();
};

// Takes the colours away.
class GreyscaleEffect : public Effect {
  public:
    Ref<GreyscaleShader> shader = make<GreyscaleShader>();
};
