/*
 * Shifts the place where a picture is read by a sine wave, in one of five ways chosen by
 * `effectType`. The setter turns the script's value into the number that the shader compares.
 */
#include "shaders/WiggleEffect.h"

// The numbers follow the order of WiggleEffectType, so both must change together.
WiggleShader::WiggleShader()
    : WaveShader(R"(
#pragma header
uniform float uTime;
uniform int effectType;
uniform float uSpeed;
uniform float uFrequency;
uniform float uWaveAmplitude;

float wave(float place) { return uWaveAmplitude * sin(place * uFrequency + uTime * uSpeed); }

void main() {
    vec2 at = openfl_TextureCoordv;
    vec2 shift = vec2(0.0);
    if (effectType == 0) shift.x = wave(at.y);
    else if (effectType == 1) shift.y = wave(at.x);
    else if (effectType == 2) shift.x = wave(at.x);
    else if (effectType == 3) shift.y = wave(at.y);
    else if (effectType == 4)
        shift = uWaveAmplitude * sin(at * uFrequency + vec2(5.0, 10.0) * at.yx + uTime * uSpeed);
    gl_FragColor = texture2D(bitmap, at + shift);
}
)") {}

// A foreign value becomes -1, which matches no branch, so the shift stays zero; WAVY becomes 1 and
// moves columns up and down.
Value WiggleEffect::set_effectType(Value value) {
    const WiggleEffectType type = value.to<WiggleEffectType>(); // the first one for what is none
    const bool isType = value == type;
    shader->effectType->value = {isType ? int(type) : -1};
    return effectType_ = isType ? value : nullptr;
}
