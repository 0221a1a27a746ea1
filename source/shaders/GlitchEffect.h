#pragma once

#include "shaders/WaveEffect.h"

class GlitchShader : public WaveShader {
  public:
    GlitchShader();
};

// Garbles a picture with waves that grow across it.
class GlitchEffect : public WaveEffect {
  public:
    GlitchEffect(double waveSpeed, double waveFrequency, double waveAmplitude)
        : WaveEffect(make<GlitchShader>(), waveSpeed, waveFrequency, waveAmplitude) {}
};
