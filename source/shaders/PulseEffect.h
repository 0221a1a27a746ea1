#pragma once

#include "shaders/Effect.h"

class PulseShader : public EffectShader {
  public:
    PulseShader();
    SHADER_PROPERTY(uampmul) // strength, times the amplitude; nothing changes at 0
    SHADER_PROPERTY(uTime)
    SHADER_PROPERTY(uSpeed)
    SHADER_PROPERTY(uFrequency)
    SHADER_PROPERTY(uEnabled) // scripts may set it, nothing reads it
    SHADER_PROPERTY(uWaveAmplitude)
};

// Turns the colours of a picture into shifting noise, as soon as a script raises the shader's `uampmul`.
class PulseEffect : public Effect {
  public:
    PulseEffect(double waveSpeed, double waveFrequency, double waveAmplitude);
    void update(double elapsed) { advance(shader->uTime, elapsed); }

    Ref<PulseShader> shader = make<PulseShader>();
    EFFECT_PROPERTY(double, waveSpeed, uSpeed)
    EFFECT_PROPERTY(double, waveFrequency, uFrequency)
    EFFECT_PROPERTY(double, waveAmplitude, uWaveAmplitude)
    EFFECT_PROPERTY(bool, Enabled, uEnabled)
};
