/*
 * Adds a blurred, brightened copy of a picture to the picture itself. For each pixel the shader
 * sums the pixel and sixteen neighbours on a cross, scales the sum by the intensity and adds the
 * colour. The effect only owns the shader and fills in its two parameters.
 */
#pragma once

#include "shaders/Effect.h"

class BloomShader : public EffectShader {
  public:
    BloomShader()
        : EffectShader(R"(
#pragma header
uniform float intensity;
uniform float blurSize;

vec4 at(float x, float y) { return flixel_texture2D(bitmap, openfl_TextureCoordv + blurSize * vec2(x, y)); }
vec4 around(float distance) { return at(-distance, 0.0) + at(distance, 0.0) + at(0.0, -distance) + at(0.0, distance); }

void main() {
    vec4 color = at(0.0, 0.0);
    vec4 glow = 0.32 * color + 0.15 * around(1.0) + 0.12 * around(2.0) + 0.09 * around(3.0) + 0.05 * around(4.0);
    gl_FragColor = intensity * glow + color; // "glow * intensity" loses a colour in Mesa 26's software renderer
}
)") {}
    // In an even area the weights add up to 0.32 + 4 * 0.41 = 1.96, so 0.5 nearly doubles a colour
    // and 0 changes nothing.
    SHADER_PROPERTY(intensity)
    SHADER_PROPERTY(blurSize) // a ninth of the glow, in widths and heights of the picture
};

// Bright areas glow into their surroundings.
class BloomEffect : public Effect {
  public:
    BloomEffect(double blurSize, double intensity) {
        shader->blurSize->value = {blurSize};
        shader->intensity->value = {intensity};
    }

    Ref<BloomShader> shader = make<BloomShader>();
};
