/*
 * Reads each pixel from a place displaced by sine waves, whose phases run in opposite directions
 * across and down.
 */
#include "shaders/GlitchEffect.h"

GlitchShader::GlitchShader()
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
