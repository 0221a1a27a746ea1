#pragma once

#include "flixel/graphics/tile/FlxGraphicsShader.h"
#include "flixel/graphics/tile/shader_texts.h"

#include <set>

namespace flixel::addons::display {

// What shaders from texts of mods are put together from.
struct ShaderTexts {
    String vertexHeader = graphics::tile::vertexHeader, vertexBody = graphics::tile::vertexBody;
    String fragmentHeader = graphics::tile::fragmentHeader, fragmentBody = graphics::tile::fragmentBody;
    String defaultFragment = graphics::tile::defaultFragment, defaultVertex = graphics::tile::defaultVertex;
    String headerMarker = "#pragma header", bodyMarker = "#pragma body";
    String precisionMarker = "#pragma precision", versionMarker = "#pragma version";
};

// The texts of one class of shaders, under the names by which scripts replace them. That changes the shaders
// of this class made from then on.
#define SHADER_TEXTS(texts)                                                                                  \
    HIDDEN inline static flixel::addons::display::ShaderTexts texts;                                         \
    inline static String& BASE_VERTEX_HEADER = texts.vertexHeader;                                           \
    inline static String& BASE_VERTEX_BODY = texts.vertexBody;                                               \
    inline static String& BASE_FRAGMENT_HEADER = texts.fragmentHeader;                                       \
    inline static String& BASE_FRAGMENT_BODY = texts.fragmentBody;                                           \
    inline static String& DEFAULT_FRAGMENT_SOURCE = texts.defaultFragment;                                   \
    inline static String& DEFAULT_VERTEX_SOURCE = texts.defaultVertex;                                       \
    inline static String& PRAGMA_HEADER = texts.headerMarker;                                                \
    inline static String& PRAGMA_BODY = texts.bodyMarker;                                                    \
    inline static String& PRAGMA_PRECISION = texts.precisionMarker;                                          \
    inline static String& PRAGMA_VERSION = texts.versionMarker;

// A shader from texts that mods bring, compiled when it is made. Unknown parameters are named in the log and
// never an error.
class RuntimeShader : public graphics::tile::FlxGraphicsShader {
  public:
    int _glslVersion = 120;

    String processFragmentSource(String input) const;
    String processVertexSource(String input) const;
    String buildPrecisionHeaders() const { return precisionLines(); }
    bool thisHasField(String name) const; // a member of the class, not a parameter

    // The first element of a value; null when it was never set.
    Value getBool(String name);
    Value getInt(String name);
    Value getFloat(String name);
    void setBool(String name, bool value);
    void setInt(String name, int value);
    void setFloat(String name, double value);

    // The list itself: whoever changes it changes what is drawn.
    Array<bool> getBoolArray(String name);
    Array<int> getIntArray(String name);
    Array<double> getFloatArray(String name);
    void setBoolArray(String name, Array<bool> value);
    void setIntArray(String name, Array<int> value);
    void setFloatArray(String name, Array<double> value);

    String toString() const { return "FlxRuntimeShader"; }

  protected:
    // Null texts: the standard ones. `file`, without its ending, is named when they don't compile. So is the
    // line: `linesAbove` lines of the fragment text are not the modder's.
    RuntimeShader(const ShaderTexts& texts, const String& fragment, const String& vertex,
                  const Value& glslVersion, const String& file, int linesAbove = 0);
    String completed(const String& source) const override;
    void report(const platform::Refusal& refusal) const override;
    // Null, with a log line, when the texts declare no such picture.
    Ref<openfl::display::ShaderInput> findInput(const String& name, const char* level = "WARN");

  private:
    // Null, with a log line, when there is no parameter of that kind.
    Ref<openfl::display::ShaderParameter> find(const String& name, Value::Kind kind, const char* kindName);
    Value first(const String& name, Value::Kind kind, const char* kindName);
    Array<> list(const String& name, Value::Kind kind, const char* kindName);
    void store(const String& name, Value::Kind kind, const char* kindName, const Array<>& value);
    std::string explain(const std::string& message, const char* ending, int linesAdded) const;
    int linesAddedTo(const String& source, const String& header) const;
    void warn(const char* kindName, const String& name, const char* level = "WARN"); // once for each name

    const ShaderTexts& texts;
    String file;
    int linesAbove;
    std::set<std::string> warnings;
};

} // namespace flixel::addons::display
