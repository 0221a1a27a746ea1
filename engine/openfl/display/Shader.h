#pragma once

#include "runtime/reflect.h"

namespace platform {
struct Effect;
}

namespace openfl::display {

// Programs for the graphics card with their values; see ShaderParameter.h for the values.
class Shader : public Object {
  public:
    PROPERTY(String, glFragmentSource);
    PROPERTY(String, glVertexSource);
    READ_PROPERTY(Record, data); // one ShaderParameter or ShaderInput for each uniform of the texts
    int precisionHint = 1;
    String get_glFragmentSource() const { return fragmentSource; }
    String get_glVertexSource() const { return vertexSource; }
    virtual String set_glFragmentSource(String text);
    virtual String set_glVertexSource(String text);
    Record get_data();

    // What the renderer takes, with the values of this moment; null while it can only draw normally.
    HIDDEN virtual const platform::Effect* effect() { return nullptr; }

  protected:
    String fragmentSource, vertexSource;
    Record parameters = nullptr;
    bool sourceChanged = true;
};

} // namespace openfl::display
