#pragma once

#include "shaders/Effect.h"

class BuildingShader : public EffectShader {
  public:
    BuildingShader();
    SHADER_PROPERTY(alphaShit) // taken from every channel of what is visible
};

// Fades a picture and darkens it on the way.
class BuildingEffect : public Object {
  public:
    BuildingEffect() { setAlpha(0); }
    void setAlpha(double alpha) { shader->alphaShit->setElement(0, alpha); }
    void addAlpha(double alpha);

    Ref<BuildingShader> shader = make<BuildingShader>();
};
