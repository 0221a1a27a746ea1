/*
 * Assembles the GLSL text of sprite shaders in two stages. The header and body markers are filled
 * in first, once for the default texts, and the results are shared by later shaders. completed()
 * fills in precision and version afterwards, since the precision depends on the hint of the single
 * shader.
 */
#include "flixel/graphics/tile/FlxGraphicsShader.h"

#include "flixel/graphics/tile/shader_texts.h"

namespace flixel::graphics::tile {

static String replaceMarkers(const char* text, const char* header, const char* body) {
    return String(text).replace("#pragma header", header).replace("#pragma body", body);
}

String FlxGraphicsShader::withHeader(const char* fragment) {
    return replaceMarkers(fragment, fragmentHeader, fragmentBody);
}

FlxGraphicsShader::FlxGraphicsShader(const String& fragment) {
    // Every shader made here shares this vertex text; only the fragment text differs.
    static const String vertex = replaceMarkers(defaultVertex, vertexHeader, vertexBody);
    vertexSource = vertex;
    fragmentSource = fragment;
}

FlxGraphicsShader::FlxGraphicsShader()
    : FlxGraphicsShader([]() -> const String& {
          static const String fragment = withHeader(defaultFragment);
          return fragment;
      }()) {}

String FlxGraphicsShader::precisionLines() const {
    bool isFull = precisionHint == 1;
    return "#ifdef GL_ES\n"_s +
           (isFull ? "#ifdef GL_FRAGMENT_PRECISION_HIGH\nprecision highp float;\n#else\nprecision mediump "
                     "float;\n#endif\n"
                   : "precision lowp float;\n") +
           "#endif\n";
}

String FlxGraphicsShader::completed(const String& source) const {
    return withVersion(source.replace("#pragma precision", precisionLines().view()), "#pragma version", 120);
}

String FlxGraphicsShader::withVersion(const String& source, const String& marker, int version) {
    // A text without the marker passes unchanged, so no second version line is put before one it
    // may bring itself.
    if (!source.contains(marker.view())) return source;
    return "#version "_s + version + "\n" + source.replace(marker.view(), "");
}

} // namespace flixel::graphics::tile
