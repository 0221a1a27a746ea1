#pragma once

#include "shaders/WaveEffect.h"

class DistortBGShader : public WaveShader {
  public:
    DistortBGShader();
};

// Lays the dark, wavering silhouette of a picture under it.
class DistortBGEffect : public WaveEffect {
  public:
    DistortBGEffect(double waveSpeed, double waveFrequency, double waveAmplitude)
        : WaveEffect(make<DistortBGShader>(), waveSpeed, waveFrequency, waveAmplitude) {}
};
