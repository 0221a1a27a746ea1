#pragma once

#include "shaders/Effect.h"

class BuildingShader : public EffectShader {
  public:
    BuildingShader()
        : EffectShader(R"(
#pragma header
uniform float alphaShit;

void main() {
    vec4 color = flixel_texture2D(bitmap, openfl_TextureCoordv);
    if (color.a > 0.0) color -= alphaShit;
    gl_FragColor = color;
}
)") {}
    SHADER_PROPERTY(alphaShit) // taken from every channel of what is visible
};

// Fades a picture and darkens it on the way.
class BuildingEffect : public Object {
  public:
    BuildingEffect() { setAlpha(0); }
    void setAlpha(double alpha) { shader->alphaShit->setElement(0, alpha); }
    void addAlpha(double alpha) {
        const double before = shader->alphaShit->element(0).toFloat();
        trace(before);
        setAlpha(before + alpha);
    }

    Ref<BuildingShader> shader = make<BuildingShader>();
};
