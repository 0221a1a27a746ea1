#pragma once

#include "openfl/display/Shader.h"

namespace openfl::display {

// A shader that draws pictures. The renderer fills these parameters
// in every draw, over whatever stands in them.
class GraphicsShader : public Shader {
  public:
    PROPERTY(Ref<ShaderInput>, bitmap);
    Ref<ShaderInput> get_bitmap() { return data.get("bitmap").to<Ref<ShaderInput>>(); }
    Ref<ShaderInput> set_bitmap(Ref<ShaderInput> value) {
        data.set("bitmap", value);
        return value;
    }
    SHADER_PROPERTY(openfl_Alpha)
    SHADER_PROPERTY(openfl_ColorMultiplier)
    SHADER_PROPERTY(openfl_ColorOffset)
    SHADER_PROPERTY(openfl_HasColorTransform)
    SHADER_PROPERTY(openfl_Matrix)
    SHADER_PROPERTY(openfl_Position)
    SHADER_PROPERTY(openfl_TextureCoord)
    SHADER_PROPERTY(openfl_TextureSize)
};

} // namespace openfl::display
