/*
 * Displaces the pixels of a picture by waves that depend on place and time. The constructor hands
 * the shader and the three settings to WaveEffect.
 */
#pragma once

#include "shaders/WaveEffect.h"

class GlitchShader : public WaveShader {
  public:
    // The strength is amplitude * y / x across and amplitude * x / y down: at (0.5, 0.25) half and
    // twice the amplitude.
    GlitchShader()
        : WaveShader(R"(
#pragma header
uniform float uTime;
uniform float uSpeed;
uniform float uFrequency;
uniform float uWaveAmplitude;

void main() {
    vec2 at = openfl_TextureCoordv;
    vec2 phase = uTime * uSpeed * vec2(1.0, -1.0);
    vec2 shift = sin(at.yx * uFrequency + phase) * (uWaveAmplitude / at) * at.yx;
    gl_FragColor = texture2D(bitmap, at + shift);
}
)") {}
};

// Garbles a picture with waves that grow across it.
class GlitchEffect : public WaveEffect {
  public:
    GlitchEffect(double waveSpeed, double waveFrequency, double waveAmplitude)
        : WaveEffect(make<GlitchShader>(), waveSpeed, waveFrequency, waveAmplitude) {}
};
