#pragma once

#include "shaders/Effect.h"

class DistortBGShader : public EffectShader {
  public:
    DistortBGShader();
    SHADER_PROPERTY(uTime)
    SHADER_PROPERTY(uSpeed)
    SHADER_PROPERTY(uFrequency)
    SHADER_PROPERTY(uWaveAmplitude)
};

// Lays the dark, wavering silhouette of a picture under it.
class DistortBGEffect : public Effect {
  public:
    DistortBGEffect(double waveSpeed, double waveFrequency, double waveAmplitude);
    void update(double elapsed) { advance(shader->uTime, elapsed); }

    Ref<DistortBGShader> shader = make<DistortBGShader>();
    EFFECT_PROPERTY(double, waveSpeed, uSpeed)
    EFFECT_PROPERTY(double, waveFrequency, uFrequency)
    EFFECT_PROPERTY(double, waveAmplitude, uWaveAmplitude)
};
