/*
 * Holds the four wave uniforms and the clock that moves them, for effects whose picture code comes
 * from a subclass.
 */
#pragma once

#include "shaders/Effect.h"

class WaveShader : public EffectShader {
  public:
    SHADER_PROPERTY(uTime)
    SHADER_PROPERTY(uSpeed)
    SHADER_PROPERTY(uFrequency)
    SHADER_PROPERTY(uWaveAmplitude)

  protected:
    // The text has to declare the four uniforms above under the same names.
    explicit WaveShader(const char* fragment) : EffectShader(fragment) {}
};

// What the effects share that send waves through a picture.
class WaveEffect : public Effect {
  public:
    Ref<WaveShader> shader;
    EFFECT_PROPERTY(double, waveSpeed, uSpeed)
    EFFECT_PROPERTY(double, waveFrequency, uFrequency)
    EFFECT_PROPERTY(double, waveAmplitude, uWaveAmplitude)

    void update(double elapsed) { advance(shader->uTime, elapsed); }

  protected:
    // Inside the body `shader` means the parameter, which the member already shares, so the
    // properties can reach it.
    WaveEffect(Ref<WaveShader> shader, double speed, double frequency, double amplitude) : shader(shader) {
        shader->uTime->value = {0};
        waveSpeed = speed, waveFrequency = frequency, waveAmplitude = amplitude;
        updateWithSong(this);
    }
};
