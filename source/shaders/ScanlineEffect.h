#pragma once

#include "shaders/Effect.h"

class Scanline : public EffectShader {
  public:
    Scanline()
        : EffectShader(R"(
#pragma header
uniform bool lockAlpha;

void main() {
    vec4 color = texture2D(bitmap, openfl_TextureCoordv);
    bool isBlack = mod(floor(openfl_TextureCoordv.y * openfl_TextureSize.y), 2.0) == 0.0;
    gl_FragColor = isBlack ? vec4(0.0, 0.0, 0.0, lockAlpha ? color.a : 1.0) : color;
}
)") {}
    SHADER_PROPERTY(lockAlpha) // else the black rows are opaque everywhere
};

// Blackens every other row of a picture.
class ScanlineEffect : public Effect {
  public:
    explicit ScanlineEffect(bool lockAlpha) { shader->lockAlpha->value = {lockAlpha}; }

    Ref<Scanline> shader = make<Scanline>();
};
