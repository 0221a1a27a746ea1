/*
 * Subtracts each of the four channels from 1.
 */
#include "shaders/InvertColorsEffect.h"

InvertShader::InvertShader()
    : EffectShader(R"(
#pragma header
void main() { gl_FragColor = 1.0 - texture2D(bitmap, openfl_TextureCoordv); }
)") {}
