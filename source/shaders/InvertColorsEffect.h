/*
 * Makes the negative of a picture, with nothing to set.
 */
#pragma once

#include "shaders/Effect.h"

class InvertShader : public EffectShader {
  public:
    // Opaque red (1, 0, 0, 1) becomes (0, 1, 1, 0).
    InvertShader()
        : EffectShader(R"(
#pragma header
void main() { gl_FragColor = 1.0 - texture2D(bitmap, openfl_TextureCoordv); }
)") {}
};

// Turns every channel around, alpha too.
class InvertColorsEffect : public Effect {
  public:
    Ref<InvertShader> shader = make<InvertShader>();
};
