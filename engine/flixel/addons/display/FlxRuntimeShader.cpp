/*
 * Builds a shader from GLSL text chosen at run time and lets callers read and write its parameters
 * by name. The constructor expands the header and body markers, while completed fills in the
 * precision and version markers. The typed getters and setters are thin layers over first, list
 * and store, which share the lookup in find. A wrong name or kind ends in a log line and a null or
 * ignored result, never in an error.
 */
#include "flixel/addons/display/FlxRuntimeShader.h"

#include "platform/log.h"

namespace flixel::addons::display {

using openfl::display::ShaderInput;
using openfl::display::ShaderParameter;
using Kind = Value::Kind;

FlxRuntimeShader::FlxRuntimeShader(String fragment, String vertex, Value glslVersion) {
    // Anything but a number, null included, leaves _glslVersion as it was.
    if (glslVersion.isNumber()) _glslVersion = glslVersion.toInt();
    platform::log(fragment.isNull() ? "Loading default fragment source..."
                                    : "Loading fragment source from argument...");
    glFragmentSource = processFragmentSource(fragment.isNull() ? DEFAULT_FRAGMENT_SOURCE : fragment);
    glVertexSource = processVertexSource(vertex.isNull() ? DEFAULT_VERTEX_SOURCE : vertex);
}

String FlxRuntimeShader::processFragmentSource(String input) const {
    // The second replacement runs over the result of the first, so a body marker inside the
    // inserted header is expanded too.
    return input.replace(PRAGMA_HEADER.view(), BASE_FRAGMENT_HEADER.view())
        .replace(PRAGMA_BODY.view(), BASE_FRAGMENT_BODY.view());
}

String FlxRuntimeShader::processVertexSource(String input) const {
    return input.replace(PRAGMA_HEADER.view(), BASE_VERTEX_HEADER.view())
        .replace(PRAGMA_BODY.view(), BASE_VERTEX_BODY.view());
}

String FlxRuntimeShader::completed(const String& source) const {
    // For 120 this gives "#version 120" and a line break. The break is needed because a GLSL
    // directive reaches to the end of its line.
    String version = "#version "_s + _glslVersion + "\n";
    return source.replace(PRAGMA_PRECISION.view(), precisionLines().view())
        .replace(PRAGMA_VERSION.view(), version.view());
}

// ---- parameters ----

static void warn(const char* kindName, const String& name, const char* level = "WARN") {
    platform::log(("["_s + level + "] Shader " + kindName + " property " + name + " not found.").std());
}

// A parameter of another kind counts as missing: asking for a float where the shader declares an
// int logs a warning and gives null.
Ref<ShaderParameter> FlxRuntimeShader::find(const String& name, Kind kind, const char* kindName) {
    Ref<ShaderParameter> parameter = data.get(name).to<Ref<ShaderParameter>>();
    if (parameter && parameter->kind == kind) return parameter;
    warn(kindName, name);
    return nullptr;
}

Value FlxRuntimeShader::first(const String& name, Kind kind, const char* kindName) {
    Ref<ShaderParameter> parameter = find(name, kind, kindName);
    if (!parameter) return nullptr;
    // A declared parameter without a value falls through to the same warning as an unknown one.
    if (!parameter->value.isNull() && parameter->value.length > 0) return parameter->value[0];
    warn(kindName, name);
    return nullptr;
}

Array<> FlxRuntimeShader::list(const String& name, Kind kind, const char* kindName) {
    Ref<ShaderParameter> parameter = find(name, kind, kindName);
    return parameter ? parameter->value : nullptr;
}

// Replaces the whole list instead of one element, so setFloat on a parameter that held four
// numbers leaves it with one.
void FlxRuntimeShader::store(const String& name, Kind kind, const char* kindName, const Array<>& value) {
    if (Ref<ShaderParameter> parameter = find(name, kind, kindName)) parameter->value = value;
}

Value FlxRuntimeShader::getBool(String name) { return first(name, Kind::Bool, "bool"); }
Value FlxRuntimeShader::getInt(String name) { return first(name, Kind::Int, "int"); }
Value FlxRuntimeShader::getFloat(String name) { return first(name, Kind::Float, "float"); }
void FlxRuntimeShader::setBool(String name, bool value) { store(name, Kind::Bool, "bool", {value}); }
void FlxRuntimeShader::setInt(String name, int value) { store(name, Kind::Int, "int", {value}); }
void FlxRuntimeShader::setFloat(String name, double value) { store(name, Kind::Float, "float", {value}); }

// The array forms check the same kind as the single ones. Only the name in the log differs.
Array<bool> FlxRuntimeShader::getBoolArray(String name) {
    return Array<bool>(list(name, Kind::Bool, "bool[]"));
}
Array<int> FlxRuntimeShader::getIntArray(String name) { return Array<int>(list(name, Kind::Int, "int[]")); }
Array<double> FlxRuntimeShader::getFloatArray(String name) {
    return Array<double>(list(name, Kind::Float, "float[]"));
}
void FlxRuntimeShader::setBoolArray(String name, Array<bool> value) {
    store(name, Kind::Bool, "bool[]", Array<>(value));
}
void FlxRuntimeShader::setIntArray(String name, Array<int> value) {
    store(name, Kind::Int, "int[]", Array<>(value));
}
void FlxRuntimeShader::setFloatArray(String name, Array<double> value) {
    store(name, Kind::Float, "float[]", Array<>(value));
}

// Pictures are ShaderInput objects, not ShaderParameter, so find can't serve them and no kind is
// compared.
void FlxRuntimeShader::setSampler2D(String name, Ref<openfl::display::BitmapData> bitmap) {
    if (Ref<ShaderInput> input = data.get(name).to<Ref<ShaderInput>>()) input->input = bitmap;
    else warn("sampler2D", name, "WARNING");
}

} // namespace flixel::addons::display
