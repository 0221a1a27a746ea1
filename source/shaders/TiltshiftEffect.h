#pragma once

#include "shaders/Effect.h"

class Tiltshift : public EffectShader {
  public:
    Tiltshift();
    SHADER_PROPERTY(bluramount)
    SHADER_PROPERTY(center) // the line at half a height divided by it stays sharp
};

// Blurs a picture towards its upper and lower edge, like a photograph of a model.
class TiltshiftEffect : public Effect {
  public:
    TiltshiftEffect(double blurAmount, double center);

    Ref<Tiltshift> shader = make<Tiltshift>();
};
