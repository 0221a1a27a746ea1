#pragma once

#include "openfl/display/ShaderParameter.h"

#include <memory>

namespace platform {
class Renderer;
struct Effect;
struct Refusal;
struct Quad;
} // namespace platform

// A parameter of a shader's text as a member of its class.
#define SHADER_PROPERTY(name)                                                                                \
    PROPERTY(Ref<openfl::display::ShaderParameter>, name);                                                   \
    Ref<openfl::display::ShaderParameter> get_##name() {                                                     \
        return data.get(#name).to<Ref<openfl::display::ShaderParameter>>();                                  \
    }                                                                                                        \
    Ref<openfl::display::ShaderParameter> set_##name(Ref<openfl::display::ShaderParameter> value) {          \
        data.set(#name, value);                                                                              \
        return value;                                                                                        \
    }

namespace openfl::display {

// A program for the graphics card with its values. Every uniform and attribute that the texts declare has a
// ShaderParameter or a ShaderInput, found by reading the texts, so it is there before anything is compiled.
class Shader : public Object {
  public:
    Shader();
    ~Shader() override;

    PROPERTY(String, glFragmentSource);
    PROPERTY(String, glVertexSource);
    READ_PROPERTY(Record, data); // the parameters by name
    int precisionHint = 1;       // 1: full, else fast

    String get_glFragmentSource() const { return fragmentSource; }
    String get_glVertexSource() const { return vertexSource; }
    String set_glFragmentSource(String text);
    String set_glVertexSource(String text);
    Record get_data();

    // Makes the program ready, so that the first draw doesn't have to wait for it. False without a renderer.
    HIDDEN bool compile();
    // What the renderer takes, with the values of this moment.
    HIDDEN const platform::Effect* effect();
    // Gives the quad this shader, or values with which the standard program does the same.
    HIDDEN virtual void dress(platform::Quad& quad);

  protected:
    virtual void findParameters();
    // A text as the compiler takes it.
    virtual String completed(const String& source) const { return source; }
    // Into the log, when the texts don't compile.
    virtual void report(const platform::Refusal& refusal) const;

    String fragmentSource, vertexSource;

  private:
    void findDeclarations(const String& source, std::string_view storage);
    void declare(std::string_view type, const String& name);

    Record parameters = nullptr; // what the texts no longer declare stays in it
    Array<> declared = nullptr;  // in the order of the texts
    bool sourceChanged = true;

    std::unique_ptr<platform::Effect> present;
    platform::Renderer* compiledFor = nullptr;
};

} // namespace openfl::display
