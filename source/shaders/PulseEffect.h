#pragma once

#include "shaders/WaveEffect.h"

class PulseShader : public WaveShader {
  public:
    PulseShader();
    SHADER_PROPERTY(uampmul)  // strength, times the amplitude; nothing changes at 0
    SHADER_PROPERTY(uEnabled) // scripts may set it, nothing reads it
};

// Turns the colours of a picture into shifting noise, as soon as a script raises the shader's `uampmul`.
class PulseEffect : public WaveEffect {
  public:
    PulseEffect(double waveSpeed, double waveFrequency, double waveAmplitude);
    PROPERTY(bool, Enabled);
    bool get_Enabled() const { return Enabled_; }
    bool set_Enabled(bool value);

  private:
    bool Enabled_ = false;
};
