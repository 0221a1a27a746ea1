#pragma once

#include "flixel/addons/display/RuntimeShader.h"

// Shaders as people write them for a well-known web page.
namespace shadertoy {

class FlxRuntimeShader : public flixel::addons::display::RuntimeShader {
  public:
    SHADER_TEXTS(texts)

    FlxRuntimeShader(String fragment = nullptr, String vertex = nullptr, Value glslVersion = nullptr)
        : RuntimeShader(texts, fragment, vertex, glslVersion, nullptr) {}

    Ref<openfl::display::BitmapData> getBitmapData(String name) {
        Ref<openfl::display::ShaderInput> input = findInput(name);
        return input ? input->input : nullptr;
    }
    void setBitmapData(String name, Ref<openfl::display::BitmapData> bitmap) {
        if (Ref<openfl::display::ShaderInput> input = findInput(name)) input->input = bitmap;
    }

  protected:
    using RuntimeShader::RuntimeShader;
};

// Runs a body that defines mainImage() and reads iResolution, iTime, iTimeDelta, iFrame and iMouse.
class FlxShaderToyRuntimeShader : public FlxRuntimeShader {
  public:
    // What a body stands between, the body for those who bring none, and the vertex text.
    static String headerStuff, exampleFrag, shaderConverter, vert;

    FlxShaderToyRuntimeShader(String fragment, double width, double height, Value glslVersion = nullptr)
        : FlxShaderToyRuntimeShader(fragment, width, height, glslVersion, nullptr) {}
    // `file` is named, without its ending ".frag", when the body doesn't compile.
    HIDDEN FlxShaderToyRuntimeShader(const String& fragment, double width, double height,
                                     const Value& glslVersion, const String& file);

    double elapsedtime = 0; // seconds
    String fragment, finalShit;

    void collateShit() { finalShit = headerStuff + fragment + shaderConverter; }
    void update(double elapsed);
};

} // namespace shadertoy
