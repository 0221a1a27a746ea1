/*
 * Turns a picture grey with a shader that has no settings, so making the effect is enough.
 */
#pragma once

#include "shaders/Effect.h"

class GreyscaleShader : public EffectShader {
  public:
    // The weights add up to 1, so white stays white, while pure green becomes 0.587.
    GreyscaleShader()
        : EffectShader(R"(
#pragma header
void main() {
    vec4 color = texture2D(bitmap, openfl_TextureCoordv);
    gl_FragColor = vec4(vec3(dot(color.rgb, vec3(0.299, 0.587, 0.114))), color.a);
}
)") {}
};

// Takes the colours away.
class GreyscaleEffect : public Effect {
  public:
    Ref<GreyscaleShader> shader = make<GreyscaleShader>();
};
