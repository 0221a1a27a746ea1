#pragma once

#include "shaders/Effect.h"

class ThreeDShader : public EffectShader {
  public:
    ThreeDShader();
    SHADER_PROPERTY(xrot) // radians
    SHADER_PROPERTY(yrot)
    SHADER_PROPERTY(zrot)
    SHADER_PROPERTY(dept) // place along the line of sight
};

// Shows a picture as a board in space, turned by three angles. With half a turn about x, at a depth of -0.5,
// it looks as if nothing had been done.
class ThreeDEffect : public Effect {
  public:
    explicit ThreeDEffect(double xRotation = 0, double yRotation = 0, double zRotation = 0, double depth = 0);

    Ref<ThreeDShader> shader = make<ThreeDShader>();
};
