/*
 * Replaces red, green and blue by their weighted sum and keeps alpha.
 */
#include "shaders/GreyscaleEffect.h"

GreyscaleShader::GreyscaleShader()
    : EffectShader(R"(
#pragma header
void main() {
    vec4 color = texture2D(bitmap, openfl_TextureCoordv);
    gl_FragColor = vec4(vec3(dot(color.rgb, vec3(0.299, 0.587, 0.114))), color.a);
}
)") {}
