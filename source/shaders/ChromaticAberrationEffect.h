#pragma once

#include "shaders/Effect.h"

class ChromaticAberrationShader : public EffectShader {
  public:
    ChromaticAberrationShader();
    SHADER_PROPERTY(rOffset) // to the right, in widths of the picture
    SHADER_PROPERTY(gOffset)
    SHADER_PROPERTY(bOffset)
};

// Red and blue part to the sides, as behind a cheap lens.
class ChromaticAberrationEffect : public Effect {
  public:
    explicit ChromaticAberrationEffect(double offset = 0) { setChrome(offset); }
    void setChrome(double chromeOffset);

    Ref<ChromaticAberrationShader> shader = make<ChromaticAberrationShader>();
};
