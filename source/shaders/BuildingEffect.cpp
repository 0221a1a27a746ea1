/*
 * Subtracts one amount from all four channels of visible pixels and lets callers raise it step by
 * step.
 */
#include "shaders/BuildingEffect.h"

BuildingShader::BuildingShader()
    : EffectShader(R"(
#pragma header
uniform float alphaShit;

void main() {
    vec4 color = flixel_texture2D(bitmap, openfl_TextureCoordv);
    if (color.a > 0.0) color -= alphaShit;
    gl_FragColor = color;
}
)") {}

// The sum lives in the shader's parameter alone, so the last setAlpha() is the starting point.
void BuildingEffect::addAlpha(double alpha) {
    const double before = shader->alphaShit->element(0).toFloat();
    trace(before);
    setAlpha(before + alpha);
}
