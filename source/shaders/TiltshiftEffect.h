#pragma once

#include "shaders/Effect.h"

class Tiltshift : public EffectShader {
  public:
    Tiltshift()
        : EffectShader(R"(
#pragma header
uniform float bluramount;
uniform float center;

void main() {
    float distance = 2.0 * openfl_TextureCoordv.y * center - 1.0;
    float spacing = distance * distance * bluramount * 0.004;
    vec4 sum = vec4(0.0, 0.0, 0.0, 1.0);
    for (int x = -1; x <= 1; ++x)
        for (int y = -1; y <= 1; ++y)
            sum += texture2D(bitmap, openfl_TextureCoordv + vec2(float(x), float(y)) * spacing);
    gl_FragColor = sum / 9.0;
}
)") {}
    SHADER_PROPERTY(bluramount)
    SHADER_PROPERTY(center) // the line at half a height divided by it stays sharp
};

// Blurs a picture towards its upper and lower edge, like a photograph of a model.
class TiltshiftEffect : public Effect {
  public:
    TiltshiftEffect(double blurAmount, double center) {
        shader->bluramount->value = {blurAmount};
        shader->center->value = {center};
    }

    Ref<Tiltshift> shader = make<Tiltshift>();
};
