#pragma once

#include "shaders/Effect.h"

class FuckingTriangle : public EffectShader {
  public:
    FuckingTriangle();
    SHADER_PROPERTY(rotX) // degrees
    SHADER_PROPERTY(rotY)
};

// Wraps a picture around a pyramid in front of a blue sky.
class FuckingTriangleEffect : public Effect {
  public:
    FuckingTriangleEffect(double rotX, double rotY);

    Ref<FuckingTriangle> shader = make<FuckingTriangle>();
};
