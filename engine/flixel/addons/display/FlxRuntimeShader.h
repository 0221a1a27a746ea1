#pragma once

#include "flixel/addons/display/RuntimeShader.h"

namespace flixel::addons::display {

// The shader class of mods.
class FlxRuntimeShader : public RuntimeShader {
  public:
    SHADER_TEXTS(texts)

    FlxRuntimeShader(String fragment = nullptr, String vertex = nullptr, Value glslVersion = nullptr)
        : RuntimeShader(texts, fragment, vertex, glslVersion, nullptr) {}
    // From the files with this name and the endings ".frag" and ".vert".
    HIDDEN FlxRuntimeShader(const String& fragment, const String& vertex, const Value& glslVersion,
                            const String& file)
        : RuntimeShader(texts, fragment, vertex, glslVersion, file) {}

    void setSampler2D(String name, Ref<openfl::display::BitmapData> bitmap) {
        if (Ref<openfl::display::ShaderInput> input = findInput(name, "WARNING")) input->input = bitmap;
    }
};

} // namespace flixel::addons::display
