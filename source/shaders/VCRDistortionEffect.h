/*
 * Declares the tape shader with its uniforms and the effect that owns it. The constructor fills
 * the uniforms, update() keeps the time and window size current, and the setters switch single
 * parts while it runs.
 */
#pragma once

#include "shaders/Effect.h"

class VCRDistortionShader : public EffectShader {
  public:
    VCRDistortionShader();
    SHADER_PROPERTY(iTime)
    SHADER_PROPERTY(vignetteOn)
    SHADER_PROPERTY(perspectiveOn)
    SHADER_PROPERTY(distortionOn)
    SHADER_PROPERTY(scanlinesOn) // scripts may set it, nothing reads it
    SHADER_PROPERTY(vignetteMoving)
    SHADER_PROPERTY(glitchModifier)
    SHADER_PROPERTY(iResolution) // of the window
};

// A worn video tape on an old television.
class VCRDistortionEffect : public Effect {
  public:
    // `glitch` scales both the sideways tear and the roll, so 0 stops them even with `distortion`
    // on.
    VCRDistortionEffect(double glitch, bool distortion = true, bool perspective = true,
                        bool vignetteMoving = true);
    void update(double elapsed);

    Ref<VCRDistortionShader> shader = make<VCRDistortionShader>();

    // This and the setters below overwrite element 0 of arrays that the constructor has filled.
    void setVignette(bool on) { shader->vignetteOn->setElement(0, on); }
    void setPerspective(bool on) { shader->perspectiveOn->setElement(0, on); }
    void setGlitchModifier(double strength) { shader->glitchModifier->setElement(0, strength); }
    void setDistortion(bool on) { shader->distortionOn->setElement(0, on); }
    void setScanlines(bool on) { shader->scanlinesOn->setElement(0, on); }
    void setVignetteMoving(bool on) { shader->vignetteMoving->setElement(0, on); }
};
