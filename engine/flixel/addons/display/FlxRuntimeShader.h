#pragma once

#include "flixel/graphics/tile/FlxGraphicsShader.h"
#include "flixel/graphics/tile/shader_texts.h"

namespace flixel::addons::display {

// A shader from texts that mods bring. Unknown parameters are named in the log and never an error.
class FlxRuntimeShader : public graphics::tile::FlxGraphicsShader {
  public:
    // What shaders made from now on are put together from.
    inline static String BASE_VERTEX_HEADER = graphics::tile::vertexHeader;
    inline static String BASE_VERTEX_BODY = graphics::tile::vertexBody;
    inline static String BASE_FRAGMENT_HEADER = graphics::tile::fragmentHeader;
    inline static String BASE_FRAGMENT_BODY = graphics::tile::fragmentBody;
    inline static String DEFAULT_FRAGMENT_SOURCE = graphics::tile::defaultFragment;
    inline static String DEFAULT_VERTEX_SOURCE = graphics::tile::defaultVertex;
    inline static String PRAGMA_HEADER = "#pragma header", PRAGMA_BODY = "#pragma body";
    inline static String PRAGMA_PRECISION = "#pragma precision", PRAGMA_VERSION = "#pragma version";

    // Null texts: the standard ones.
    FlxRuntimeShader(String fragment = nullptr, String vertex = nullptr, Value glslVersion = nullptr);
    int _glslVersion = 120;

    String processFragmentSource(String input) const;
    String processVertexSource(String input) const;
    String buildPrecisionHeaders() const { return precisionLines(); }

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

    void setSampler2D(String name, Ref<openfl::display::BitmapData> bitmap);

    String toString() const { return "FlxRuntimeShader"; }

  protected:
    String completed(const String& source) const override;

  private:
    // Null, with a log line, when there is no parameter of that kind.
    Ref<openfl::display::ShaderParameter> find(const String& name, Value::Kind kind, const char* kindName);
    Value first(const String& name, Value::Kind kind, const char* kindName);
    Array<> list(const String& name, Value::Kind kind, const char* kindName);
    void store(const String& name, Value::Kind kind, const char* kindName, const Array<>& value);
};

} // namespace flixel::addons::display
