#pragma once

#include "shaders/Effect.h"

class GlitchShader : public EffectShader {
  public:
    GlitchShader();
    SHADER_PROPERTY(uTime)
    SHADER_PROPERTY(uSpeed)
    SHADER_PROPERTY(uFrequency)
    SHADER_PROPERTY(uWaveAmplitude)
};

// Garbles a picture with waves that grow across it.
class GlitchEffect : public Effect {
  public:
    GlitchEffect(double waveSpeed, double waveFrequency, double waveAmplitude);
    void update(double elapsed) { advance(shader->uTime, elapsed); }

    Ref<GlitchShader> shader = make<GlitchShader>();
    EFFECT_PROPERTY(double, waveSpeed, uSpeed)
    EFFECT_PROPERTY(double, waveFrequency, uFrequency)
    EFFECT_PROPERTY(double, waveAmplitude, uWaveAmplitude)
};
