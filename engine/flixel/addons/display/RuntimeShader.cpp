/*
 * Makes shaders from mod texts, compiles them at once and translates the driver's complaints into
 * places in the modder's own file. The constructor expands the markers and then calls compile;
 * completed supplies the precision and version lines, and report turns a refusal into a log
 * message. To correct line numbers, report counts the lines that the inserted headers added.
 * Parameter access by name goes through find and findInput, whose warnings are remembered in a set
 * so that a repeated mistake is logged once.
 */
#include "flixel/addons/display/RuntimeShader.h"

#include "platform/graphics/program.h"
#include "platform/log.h"
#include "runtime/reflect.h"

#include <algorithm>
#include <regex>

namespace flixel::addons::display {

using openfl::display::ShaderInput;
using openfl::display::ShaderParameter;
using Kind = Value::Kind;

// The texts are kept as a reference and read again after construction, so they must outlive the
// shader.
RuntimeShader::RuntimeShader(const ShaderTexts& texts, const String& fragment, const String& vertex,
                             const Value& glslVersion, const String& file, int linesAbove)
    : texts(texts), file(file), linesAbove(linesAbove) {
    if (glslVersion.isNumber()) _glslVersion = glslVersion.toInt();
    platform::log(fragment.isNull() ? "Loading default fragment source..."
                                    : "Loading fragment source from argument...");
    glFragmentSource = processFragmentSource(fragment.isNull() ? texts.defaultFragment : fragment);
    glVertexSource = processVertexSource(vertex.isNull() ? texts.defaultVertex : vertex);
    // Must stay last: completed needs _glslVersion, and report needs the file name and linesAbove.
    // Virtual calls made from here reach the versions in this class, not those of a derived class.
    compile();
}

// The header goes in before the body, so a body marker within the header text is still found.
String RuntimeShader::processFragmentSource(String input) const {
    return input.replace(texts.headerMarker.view(), texts.fragmentHeader.view())
        .replace(texts.bodyMarker.view(), texts.fragmentBody.view());
}

String RuntimeShader::processVertexSource(String input) const {
    return input.replace(texts.headerMarker.view(), texts.vertexHeader.view())
        .replace(texts.bodyMarker.view(), texts.vertexBody.view());
}

// Precision lines go in first; withVersion then works on the text that already holds them.
String RuntimeShader::completed(const String& source) const {
    return withVersion(source.replace(texts.precisionMarker.view(), precisionLines().view()),
                       texts.versionMarker, _glslVersion);
}

bool RuntimeShader::thisHasField(String name) const { return classOf(this)->find(name); }

// ---- what the compiler says ----

int RuntimeShader::linesAddedTo(const String& source, const String& header) const {
    return source.contains(header.view()) ? int(std::ranges::count(completed(header).view(), '\n')) : 0;
}

// Drivers write "0:12(5): ", "0(12) : " or "ERROR: 0:12: " for line 12 of what they got. Modders count the
// lines of their file.
std::string RuntimeShader::explain(const std::string& message, const char* ending, int linesAdded) const {
    // Group 1 is the line. The optional group 2 swallows a column such as "(5)" or the closing
    // bracket, so neither is left behind in the message. The word boundary keeps the 0 of "10:12"
    // from matching.
    static const std::regex PLACE(R"(\b0[:(](\d+)(\(\d+\)|\))?)");
    const std::string name = file.isNull() ? "line " : file.std() + ending + ":";
    std::string text, rest = message;
    // The match points into rest, so its parts are copied to text before rest is cut down to what
    // follows.
    for (std::smatch place; std::regex_search(rest, place, PLACE); rest = place.suffix()) {
        const int line = std::stoi(place[1]);
        // A line inside the added part has no counterpart in the modder's file and keeps its
        // number: with five lines added, 3 stays 3.
        text += place.prefix().str() + name + std::to_string(line > linesAdded ? line - linesAdded : line);
    }
    return text + rest;
}

void RuntimeShader::report(const platform::Refusal& refusal) const {
    // Only the fragment text has linesAbove, so the vertex count goes without it.
    const int inVertex = linesAddedTo(vertexSource, texts.vertexHeader),
              inFragment = linesAddedTo(fragmentSource, texts.fragmentHeader) + linesAbove;
    platform::log("Can't compile shader: " + explain(refusal.vertex, ".vert", inVertex) +
                  explain(refusal.fragment, ".frag", inFragment));
}

// ---- parameters ----

// Scripts set their parameters in every frame, also while the player has switched shaders off.
void RuntimeShader::warn(const char* kindName, const String& name, const char* level) {
    // Bounds both the log and the set. After 100 different warnings, new ones are dropped
    // silently.
    constexpr size_t MOST = 100;
    const String warning = "["_s + level + "] Shader " + kindName + " property " + name + " not found.";
    // The whole sentence is the key, so one name can be reported once as "float" and once more as
    // "float[]". The size is tested first, which keeps a full set from growing.
    if (warnings.size() < MOST && warnings.insert(warning.std()).second) platform::log(warning.std());
}

// Both the name and the kind must fit; an int parameter is not converted for a caller that wants a
// float.
Ref<ShaderParameter> RuntimeShader::find(const String& name, Kind kind, const char* kindName) {
    Ref<ShaderParameter> parameter = data.get(name).to<Ref<ShaderParameter>>();
    if (parameter && parameter->kind == kind) return parameter;
    warn(kindName, name);
    return nullptr;
}

Value RuntimeShader::first(const String& name, Kind kind, const char* kindName) {
    Ref<ShaderParameter> parameter = find(name, kind, kindName);
    if (!parameter) return nullptr;
    // Guards the access to element 0: the value may be null or an empty list even though the
    // parameter exists.
    if (!parameter->value.isNull() && parameter->value.length > 0) return parameter->value[0];
    warn(kindName, name);
    return nullptr;
}

Array<> RuntimeShader::list(const String& name, Kind kind, const char* kindName) {
    Ref<ShaderParameter> parameter = find(name, kind, kindName);
    return parameter ? parameter->value : nullptr;
}

// An unknown name is logged and the value dropped, so scripts can set parameters that a shader
// doesn't declare.
void RuntimeShader::store(const String& name, Kind kind, const char* kindName, const Array<>& value) {
    if (Ref<ShaderParameter> parameter = find(name, kind, kindName)) parameter->value = value;
}

Value RuntimeShader::getBool(String name) { return first(name, Kind::Bool, "bool"); }
Value RuntimeShader::getInt(String name) { return first(name, Kind::Int, "int"); }
Value RuntimeShader::getFloat(String name) { return first(name, Kind::Float, "float"); }
// A single value is stored as a list of one, the same form that the array setters use.
void RuntimeShader::setBool(String name, bool value) { store(name, Kind::Bool, "bool", {value}); }
void RuntimeShader::setInt(String name, int value) { store(name, Kind::Int, "int", {value}); }
void RuntimeShader::setFloat(String name, double value) { store(name, Kind::Float, "float", {value}); }

Array<bool> RuntimeShader::getBoolArray(String name) { return Array<bool>(list(name, Kind::Bool, "bool[]")); }
Array<int> RuntimeShader::getIntArray(String name) { return Array<int>(list(name, Kind::Int, "int[]")); }
Array<double> RuntimeShader::getFloatArray(String name) {
    return Array<double>(list(name, Kind::Float, "float[]"));
}
void RuntimeShader::setBoolArray(String name, Array<bool> value) {
    store(name, Kind::Bool, "bool[]", Array<>(value));
}
void RuntimeShader::setIntArray(String name, Array<int> value) {
    store(name, Kind::Int, "int[]", Array<>(value));
}
void RuntimeShader::setFloatArray(String name, Array<double> value) {
    store(name, Kind::Float, "float[]", Array<>(value));
}

// Callers must test the result, which is null after the warning.
Ref<ShaderInput> RuntimeShader::findInput(const String& name, const char* level) {
    Ref<ShaderInput> input = data.get(name).to<Ref<ShaderInput>>();
    if (!input) warn("sampler2D", name, level);
    return input;
}

} // namespace flixel::addons::display
