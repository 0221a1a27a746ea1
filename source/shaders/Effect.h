#pragma once

#include "flixel/graphics/tile/FlxGraphicsShader.h"
#include "prelude.h"
#include "song/PlaySession.h"

// Effects for scripts. Each is a shader, to be put on sprites and cameras, and an object that owns one and
// keeps its settings.

// A shader of the game's own. Its text begins with "#pragma header".
class EffectShader : public flixel::graphics::tile::FlxGraphicsShader {
  protected:
    explicit EffectShader(const char* fragment) : FlxGraphicsShader(withHeader(fragment)) { compile(); }
};

// A setting that is a parameter of the shader.
#define EFFECT_PROPERTY(type, name, parameter)                                                               \
    PROPERTY(type, name);                                                                                    \
    type get_##name() const { return name##_; }                                                              \
    type set_##name(type value) {                                                                            \
        shader->parameter->value = {value};                                                                  \
        return name##_ = value;                                                                              \
    }                                                                                                        \
                                                                                                             \
  private:                                                                                                   \
    type name##_ = {};                                                                                       \
                                                                                                             \
  public:

class Effect : public Object {
  public:
    // Of any shader; a parameter that it lacks is left alone.
    void setValue(Ref<openfl::display::Shader> shader, String name, double value);
};

// Adds to a time that a shader reads.
void advance(const Ref<openfl::display::ShaderParameter>& time, double elapsed);

// Calls the update() of an effect in every frame of the song that is being played. Elsewhere whoever made the
// effect may call it.
template <class T> void updateWithSong(T* effect) {
    if (PlaySession::instance && PlaySession::instance == FlxG::state)
        PlaySession::answers.callEveryFrame(
            Function(effect, [effect](double elapsed) { effect->update(elapsed); }));
}
