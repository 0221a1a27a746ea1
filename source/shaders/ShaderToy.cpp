/*
 * Wraps a body that defines mainImage() into a whole fragment shader: the uniform declarations go
 * in front, and behind comes a main() that turns the vertical axis round, scales to pixels and
 * calls the body. The constructor hands this text to the base class and gives the uniforms their
 * first values. From then on time moves as update() is called.
 */
#include "shaders/ShaderToy.h"

#include <algorithm>

namespace shadertoy {

String FlxShaderToyRuntimeShader::headerStuff = R"(#pragma header
uniform vec3 iResolution;
uniform float iTime;
uniform float iTimeDelta;
uniform float iFrame;
uniform vec4 iMouse;
)";

String FlxShaderToyRuntimeShader::exampleFrag = R"(
void mainImage(out vec4 fragColor, in vec2 fragCoord) {
    vec2 uv = fragCoord / iResolution.xy;
    vec3 col = 0.5 + 0.5 * cos(iTime + uv.xyx + vec3(0.0, 2.0, 4.0));
    fragColor = vec4(col, 1.0);
}
)";

// There the vertical axis points up.
String FlxShaderToyRuntimeShader::shaderConverter = R"(
void main() {
    gl_FragColor = flixel_texture2D(bitmap, openfl_TextureCoordv);
    vec2 coord = vec2(openfl_TextureCoordv.x, 1.0 - openfl_TextureCoordv.y);
    mainImage(gl_FragColor, coord * openfl_TextureSize);
}
)";

String FlxShaderToyRuntimeShader::vert = flixel::graphics::tile::defaultVertex;

// Used twice by the constructor, because the base class needs the body before the member
// `fragment` exists.
static String bodyOr(const String& fragment, const String& otherwise) {
    return fragment.isEmpty() ? otherwise : fragment;
}

// The last argument to the base is the number of lines in front of the body, six with this header.
FlxShaderToyRuntimeShader::FlxShaderToyRuntimeShader(const String& fragment, double width, double height,
                                                     const Value& glslVersion, const String& file)
    : FlxRuntimeShader(texts, headerStuff + bodyOr(fragment, exampleFrag) + shaderConverter, vert,
                       glslVersion, file, int(std::ranges::count(headerStuff.view(), '\n'))),
      fragment(bodyOr(fragment, exampleFrag)) {
    // Needs `fragment` to be set already; the base was given the same text above.
    collateShit();
    setFloatArray("iResolution", {width, height, 0});
    setFloatArray("iTime", {0});
    setFloatArray("iTimeDelta", {0});
    setFloatArray("iFrame", {0});
    setFloatArray("iMouse", {0, 0, 0, 0});
}

void FlxShaderToyRuntimeShader::update(double elapsed) {
    // Two calls with 0.5 leave iTime at 1 and iTimeDelta at 0.5.
    elapsedtime += elapsed;
    setFloatArray("iTime", {elapsedtime});
    setFloatArray("iTimeDelta", {elapsed});
}

} // namespace shadertoy
