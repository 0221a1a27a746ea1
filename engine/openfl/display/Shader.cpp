/*
 * Reads shader texts for their declarations, keeps parameter objects under the names found and
 * hands texts and values to the renderer. Writing a text only marks it as changed; get_data() then
 * lists the declarations anew, and compile() calls it before asking whether the program still
 * fits. effect() compiles if necessary and copies the present values into the uniforms, in the
 * order of `declared`. That order must hold between two compilations, because effect() finds its
 * entries by position and not by name.
 */
#include "openfl/display/Shader.h"

#include "lime/app/Application.h"
#include "platform/graphics/program.h"
#include "platform/graphics/renderer.h"
#include "platform/log.h"

#include <algorithm>
#include <string_view>

namespace openfl::display {

// Defined here and not in the header, where platform::Effect is only declared: unique_ptr needs
// the whole type to delete it.
Shader::Shader() = default;
Shader::~Shader() = default;

String Shader::set_glFragmentSource(String text) {
    // Adds to an earlier change that get_data() hasn't seen yet; writing the same text again
    // causes no new compilation.
    sourceChanged |= !(text == fragmentSource);
    return fragmentSource = text;
}

String Shader::set_glVertexSource(String text) {
    sourceChanged |= !(text == vertexSource);
    return vertexSource = text;
}

void ShaderParameter::setElement(int index, Value element) {
    if (value.isNull()) value = Array<>(Array<double>());
    value.set(index, element);
}

// ---- what the texts declare ----

namespace {

using Type = ShaderParameterType;
using Kind = Value::Kind;

struct TypeWord {
    std::string_view word;
    Type type;
    Kind kind;
    int components; // 0: never sent
};

// Matrices that aren't square are known by type, but with 0 components effect() passes over them.
constexpr TypeWord typeWords[] = {
    {"bool", Type::BOOL, Kind::Bool, 1},
    {"bvec2", Type::BOOL2, Kind::Bool, 2},
    {"bvec3", Type::BOOL3, Kind::Bool, 3},
    {"bvec4", Type::BOOL4, Kind::Bool, 4},
    {"int", Type::INT, Kind::Int, 1},
    {"uint", Type::INT, Kind::Int, 1},
    {"ivec2", Type::INT2, Kind::Int, 2},
    {"uvec2", Type::INT2, Kind::Int, 2},
    {"ivec3", Type::INT3, Kind::Int, 3},
    {"uvec3", Type::INT3, Kind::Int, 3},
    {"ivec4", Type::INT4, Kind::Int, 4},
    {"uvec4", Type::INT4, Kind::Int, 4},
    {"float", Type::FLOAT, Kind::Float, 1},
    {"double", Type::FLOAT, Kind::Float, 1},
    {"vec2", Type::FLOAT2, Kind::Float, 2},
    {"dvec2", Type::FLOAT2, Kind::Float, 2},
    {"vec3", Type::FLOAT3, Kind::Float, 3},
    {"dvec3", Type::FLOAT3, Kind::Float, 3},
    {"vec4", Type::FLOAT4, Kind::Float, 4},
    {"dvec4", Type::FLOAT4, Kind::Float, 4},
    {"mat2", Type::MATRIX2X2, Kind::Float, 4},
    {"mat2x2", Type::MATRIX2X2, Kind::Float, 4},
    {"mat3", Type::MATRIX3X3, Kind::Float, 9},
    {"mat3x3", Type::MATRIX3X3, Kind::Float, 9},
    {"mat4", Type::MATRIX4X4, Kind::Float, 16},
    {"mat4x4", Type::MATRIX4X4, Kind::Float, 16},
    {"mat2x3", Type::MATRIX2X3, Kind::Float, 0},
    {"mat2x4", Type::MATRIX2X4, Kind::Float, 0},
    {"mat3x2", Type::MATRIX3X2, Kind::Float, 0},
    {"mat3x4", Type::MATRIX3X4, Kind::Float, 0},
    {"mat4x2", Type::MATRIX4X2, Kind::Float, 0},
    {"mat4x3", Type::MATRIX4X3, Kind::Float, 0},
};

const TypeWord* findTypeWord(std::string_view word) {
    auto found = std::ranges::find(typeWords, word, &TypeWord::word);
    return found == std::end(typeWords) ? nullptr : found;
}

constexpr std::string_view lettersAndDigits =
    "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789_";

// Takes the word that the text begins with, of letters and digits.
std::string_view takeWord(std::string_view& text, bool withUnderscores) {
    std::string_view allowed = lettersAndDigits;
    // The underscore stands last in the list, so cutting one character forbids it.
    if (!withUnderscores) allowed.remove_suffix(1);
    std::string_view word = text.substr(0, text.find_first_not_of(allowed));
    text.remove_prefix(word.size());
    return word;
}

} // namespace

// Purely textual, comments included, with exactly one space between the words: mods rely on what is found.
void Shader::findDeclarations(const String& source, std::string_view storage) {
    std::string_view text = source.view();
    for (size_t start; (start = text.find(storage)) != text.npos;) {
        // Shortened before the checks, so that each `continue` searches on behind this storage
        // word and the loop ends. From "uniform vec2 size;" come the type "vec2" and the name
        // "size".
        text.remove_prefix(start + storage.size());
        std::string_view rest = text;
        std::string_view type = takeWord(rest, false);
        if (type.empty() || !rest.starts_with(' ')) continue;
        rest.remove_prefix(1);
        std::string_view name = takeWord(rest, true);
        if (name.empty()) continue;
        if (!name.starts_with("gl_")) declare(type, name);
        text = rest;
    }
}

// The first declaration of a name counts, unless a later one is a picture. What was there before the texts
// changed keeps its value.
void Shader::declare(std::string_view type, const String& name) {
    bool isPicture = type.starts_with("sampler");
    Value known = parameters.get(name);
    // `declared` holds just what this reading has found so far, so an object left from earlier
    // texts doesn't count as a repetition.
    if (declared.contains(known)) {
        if (!isPicture) return;
        declared.remove(known);
    }
    if (isPicture) {
        Ref<ShaderInput> input = known.to<Ref<ShaderInput>>();
        if (!input) input = make<ShaderInput>();
        input->name = name;
        known = input;
    } else {
        const TypeWord* word = findTypeWord(type);
        Kind kind = word ? word->kind : Kind::Float;
        Ref<ShaderParameter> parameter = known.to<Ref<ShaderParameter>>();
        // A change from float to vec3 stays within Kind::Float and keeps the object with its
        // value; from float to int there is a new one, without a value.
        if (!parameter || parameter->kind != kind) parameter = make<ShaderParameter>();
        parameter->name = name;
        parameter->kind = kind;
        parameter->type = word ? Value(word->type) : Value();
        parameter->components = word ? word->components : 0;
        known = parameter;
    }
    parameters.set(name, known);
    declared.push(known);
}

void Shader::findParameters() {
    // Must be emptied first, since declare() takes what is in it for a repetition. For a uniform
    // in both texts the vertex text's type wins, unless the fragment text calls it a picture.
    declared = {};
    findDeclarations(vertexSource, "attribute ");
    findDeclarations(vertexSource, "uniform ");
    findDeclarations(fragmentSource, "uniform ");
}

Record Shader::get_data() {
    if (sourceChanged) {
        // Cleared before findParameters(), which is virtual: an override may then read `data`
        // without starting this again.
        sourceChanged = false;
        compiledFor = nullptr;
        if (parameters.isNull()) parameters = Record();
        findParameters();
    }
    return parameters;
}

// ---- drawing ----

void Shader::report(const platform::Refusal& refusal) const {
    platform::log("Can't compile shader: " + refusal.vertex + refusal.fragment);
}

bool Shader::compile() {
    lime::app::Application* application = lime::app::Application::current.get();
    platform::Renderer* renderer = application ? application->renderer() : nullptr;
    if (!renderer) return false;
    get_data(); // notices new texts
    if (compiledFor == renderer) return true;
    // Noted before the attempt and kept when it fails, so refused texts aren't compiled and
    // reported again at every draw.
    compiledFor = renderer;
    platform::Refusal refusal;
    if (!present) present = std::make_unique<platform::Effect>();
    present->program =
        renderer->program(completed(vertexSource).view(), completed(fragmentSource).view(), &refusal);
    present->uniforms.clear();
    if (refusal) report(refusal);
    return true;
}

const platform::Effect* Shader::effect() {
    if (!compile()) return nullptr;
    std::vector<platform::Uniform>& uniforms = present->uniforms;
    size_t count = 0;
    auto next = [&](const String& name) -> platform::Uniform& {
        // The name is written only when the entry is made; later draws reuse the entry. compile()
        // empties the list whenever a text has changed.
        if (count == uniforms.size()) uniforms.emplace_back().name = name.std();
        return uniforms[count++];
    };
    for (const Value& declaration : ListWalk(declared)) {
        if (ShaderInput* input = objectAs<ShaderInput>(declaration)) {
            next(input->name).texture = input->input ? input->input->texture() : nullptr;
        } else if (ShaderParameter* parameter = objectAs<ShaderParameter>(declaration);
                   parameter->components > 0) {
            std::vector<double>& numbers = next(parameter->name).numbers;
            numbers.clear();
            if (parameter->value.isNull()) continue;
            // A vec3 with five elements sends the first three, with two elements just those two.
            for (int i = 0; i < std::min(parameter->value.length, parameter->components); ++i)
                numbers.push_back(parameter->value[i].toFloat());
        }
    }
    return present.get();
}

// The quad gets a pointer to what this shader owns, so the shader must live until the quad is
// drawn. Without a renderer it is null.
void Shader::dress(platform::Quad& quad) { quad.effect = effect(); }

} // namespace openfl::display
