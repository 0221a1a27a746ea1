/*
 * Adds the alpha of a displaced copy of a picture to the picture's own alpha and leaves its
 * colours alone. Time and the wave settings are left to WaveEffect, which gets the shader from the
 * constructor here.
 */
#pragma once

#include "shaders/WaveEffect.h"

class DistortBGShader : public WaveShader {
  public:
    // Where the picture is empty and the displaced copy is opaque, the sum is (0, 0, 0, 1), which
    // is black.
    DistortBGShader()
        : WaveShader(R"(
#pragma header
uniform float uTime;
uniform float uSpeed;
uniform float uFrequency;
uniform float uWaveAmplitude;

void main() {
    vec2 at = openfl_TextureCoordv;
    vec2 phase = uTime * uSpeed * vec2(1.0, -1.0);
    vec2 shift = sin(at * uFrequency + phase) * uWaveAmplitude * vec2(at.y / at.x, 1.0);
    gl_FragColor = texture2D(bitmap, at) + vec4(vec3(0.0), texture2D(bitmap, at + shift).a);
}
)") {}
};

// Lays the dark, wavering silhouette of a picture under it.
class DistortBGEffect : public WaveEffect {
  public:
    DistortBGEffect(double waveSpeed, double waveFrequency, double waveAmplitude)
        : WaveEffect(make<DistortBGShader>(), waveSpeed, waveFrequency, waveAmplitude) {}
};
