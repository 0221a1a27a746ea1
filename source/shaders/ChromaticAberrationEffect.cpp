/*
 * Reads red, green and blue at three places side by side and alpha at the pixel's own.
 */
#include "shaders/ChromaticAberrationEffect.h"

ChromaticAberrationShader::ChromaticAberrationShader()
    : EffectShader(R"(
#pragma header
uniform float rOffset;
uniform float gOffset;
uniform float bOffset;

vec4 shifted(float offset) { return texture2D(bitmap, openfl_TextureCoordv - vec2(offset, 0.0)); }

void main() { gl_FragColor = vec4(shifted(rOffset).r, shifted(gOffset).g, shifted(bOffset).b, shifted(0.0).a); }
)") {}

// The shader subtracts an offset from the coordinate, so 0.01 moves red a hundredth of the width
// to the right and blue as far to the left.
void ChromaticAberrationEffect::setChrome(double chromeOffset) {
    shader->rOffset->value = {chromeOffset};
    shader->gOffset->value = {0.0};
    shader->bOffset->value = {-chromeOffset};
}
