#pragma once

#include "shaders/Effect.h"

class Grain : public EffectShader {
  public:
    Grain();
    SHADER_PROPERTY(uTime)
    SHADER_PROPERTY(coloramount) // scripts may set it, nothing reads it
    SHADER_PROPERTY(grainsize)   // in pixels of the picture; 0: none
    SHADER_PROPERTY(lumamount)   // how much brightness weakens the grain
    SHADER_PROPERTY(lockAlpha)   // else the whole picture becomes opaque
};

// Film grain, strongest in dark middle tones.
class GrainEffect : public Effect {
  public:
    GrainEffect(double grainSize, double lumAmount, bool lockAlpha);
    void update(double elapsed) { advance(shader->uTime, elapsed); }

    Ref<Grain> shader = make<Grain>();
};
