#pragma once

#include "shaders/WaveEffect.h"

class PulseShader : public WaveShader {
  public:
    PulseShader()
        : WaveShader(R"(
#pragma header
uniform float uampmul;
uniform float uTime;
uniform float uSpeed;
uniform float uFrequency;
uniform bool uEnabled;
uniform float uWaveAmplitude;

void main() {
    vec4 c = texture2D(bitmap, openfl_TextureCoordv);
    if (uampmul > 0.0) {
        vec3 phase = uTime * uSpeed * vec3(1.0, -0.5, 1.0 / 3.0);
        vec3 wave = sin(c.grb * uFrequency * vec3(1.0, 2.0, 0.5) + phase);
        float weight = uWaveAmplitude * uampmul;
        // Each channel builds on the new ones before it.
        c.r = mix(c.r, sin(c.r / 2.0 * c.g + 5.0 * wave.x * c.b), weight);
        c.g = mix(c.g, sin(c.g / 3.0 * c.b + 2.0 * wave.z - c.r), weight);
        c.b = mix(c.b, sin(c.b / 6.0 * c.r * wave.y - 50.0 * wave.z * c.b * wave.x), weight);
    }
    gl_FragColor = c;
}
)") {}
    SHADER_PROPERTY(uampmul)  // strength, times the amplitude; nothing changes at 0
    SHADER_PROPERTY(uEnabled) // scripts may set it, nothing reads it
};

// Turns the colours of a picture into shifting noise, as soon as a script raises the shader's `uampmul`.
class PulseEffect : public WaveEffect {
  public:
    PulseEffect(double waveSpeed, double waveFrequency, double waveAmplitude)
        : WaveEffect(make<PulseShader>(), waveSpeed, waveFrequency, waveAmplitude) {
        setValue(shader, "uampmul", 0);
        Enabled = false;
    }
    PROPERTY(bool, Enabled);
    bool get_Enabled() const { return Enabled_; }
    bool set_Enabled(bool value) {
        cast<PulseShader>(shader)->uEnabled->value = {value};
        return Enabled_ = value;
    }

  private:
    bool Enabled_ = false;
};
