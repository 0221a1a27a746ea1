#pragma once

#include "shaders/WaveEffect.h"

enum class WiggleEffectType { DREAMY, WAVY, HEAT_WAVE_HORIZONTAL, HEAT_WAVE_VERTICAL, FLAG };

class WiggleShader : public WaveShader {
  public:
    WiggleShader();
    SHADER_PROPERTY(effectType) // place in WiggleEffectType
};

// Bends a picture with a moving wave. Its owner moves it.
class WiggleEffect : public Object {
  public:
    WiggleEffect() { shader->uTime->value = {0}; }

    Ref<WiggleShader> shader = make<WiggleShader>();
    PROPERTY(Value, effectType); // a WiggleEffectType; anything else bends nothing
    Value get_effectType() const { return effectType_; }
    Value set_effectType(Value value);
    EFFECT_PROPERTY(double, waveSpeed, uSpeed)
    EFFECT_PROPERTY(double, waveFrequency, uFrequency)
    EFFECT_PROPERTY(double, waveAmplitude, uWaveAmplitude)

    void update(double elapsed) { advance(shader->uTime, elapsed); }
    void setValue(double time) { shader->uTime->setElement(0, time); }

  private:
    Value effectType_ = WiggleEffectType::DREAMY;
};
