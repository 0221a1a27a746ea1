#pragma once

#include "shaders/Effect.h"

class ChromaticAberrationShader : public EffectShader {
  public:
    ChromaticAberrationShader()
        : EffectShader(R"(
#pragma header
uniform float rOffset;
uniform float gOffset;
uniform float bOffset;

vec4 shifted(float offset) { return texture2D(bitmap, openfl_TextureCoordv - vec2(offset, 0.0)); }

void main() { gl_FragColor = vec4(shifted(rOffset).r, shifted(gOffset).g, shifted(bOffset).b, shifted(0.0).a); }
)") {}
    SHADER_PROPERTY(rOffset) // to the right, in widths of the picture
    SHADER_PROPERTY(gOffset)
    SHADER_PROPERTY(bOffset)
};

// Red and blue part to the sides, as behind a cheap lens.
class ChromaticAberrationEffect : public Effect {
  public:
    explicit ChromaticAberrationEffect(double offset = 0) { setChrome(offset); }
    void setChrome(double chromeOffset) {
        shader->rOffset->value = {chromeOffset};
        shader->gOffset->value = {0.0};
        shader->bOffset->value = {-chromeOffset};
    }

    Ref<ChromaticAberrationShader> shader = make<ChromaticAberrationShader>();
};
