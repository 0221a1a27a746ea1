/*
 * Builds a shader program from two texts and sets its uniforms by name. The constructor compiles
 * and links, then lists the active uniforms with location and type in `uniforms_`; later `set`
 * looks them up there and converts doubles to what the type needs. When building fails, `name_`
 * stays 0 and the list empty, so setting does nothing.
 */
#include "platform/graphics/program.h"
#include "platform/log.h"
#include "platform/numbers.h"

#include <algorithm>
#include <epoxy/gl.h>

namespace platform {

static unsigned compile(unsigned kind, std::string_view text, std::string& problem) {
    unsigned shader = glCreateShader(kind);
    const char* start = text.data();
    // The length goes along because a string_view needs no closing zero.
    int length = int(text.size()), compiled = 0;
    glShaderSource(shader, 1, &start, &length);
    glCompileShader(shader);
    glGetShaderiv(shader, GL_COMPILE_STATUS, &compiled);
    if (compiled) return shader;
    glGetShaderiv(shader, GL_INFO_LOG_LENGTH, &length);
    // At least one byte, so that an empty log still gives a valid string.
    std::string message(std::size_t(std::max(length, 1)), '\0');
    glGetShaderInfoLog(shader, int(message.size()), nullptr, message.data());
    problem += message.c_str();
    glDeleteShader(shader);
    return 0;
}

// Gives attributes the same places in each program, so that one vertex layout can serve them all.
// Has to run before linking, since places take effect only then; names a shader lacks do no harm.
static void placeAttributes(unsigned program) {
    static constexpr std::pair<Attribute, const char*> places[] = {
        {position, "openfl_Position"},
        {textureCoordinate, "openfl_TextureCoord"},
        {alpha, "alpha"},
        {colorMultiplier, "colorMultiplier"},
        {colorOffset, "colorOffset"},
        {shift, "shift"},
        {openflAlpha, "openfl_Alpha"},
        {openflColorMultiplier, "openfl_ColorMultiplier"},
        {openflColorOffset, "openfl_ColorOffset"},
    };
    for (auto [place, name] : places) glBindAttribLocation(program, place, name);
}

static unsigned link(unsigned vertex, unsigned fragment, std::string& problem) {
    unsigned program = glCreateProgram();
    glAttachShader(program, vertex);
    glAttachShader(program, fragment);
    placeAttributes(program);
    glLinkProgram(program);
    int linked = 0, length = 0;
    glGetProgramiv(program, GL_LINK_STATUS, &linked);
    if (linked) return program;
    glGetProgramiv(program, GL_INFO_LOG_LENGTH, &length);
    std::string message(std::size_t(std::max(length, 1)), '\0');
    glGetProgramInfoLog(program, int(message.size()), nullptr, message.data());
    problem += message.c_str();
    glDeleteProgram(program);
    return 0;
}

// Both shaders are compiled even if the first fails, so that both messages are collected; those of
// linking join the fragment shader's. OpenGL keeps deleted shaders while they are attached, and
// ignores 0.
static unsigned build(std::string_view vertexText, std::string_view fragmentText, Refusal& refusal) {
    refusal = {};
    unsigned vertex = compile(GL_VERTEX_SHADER, vertexText, refusal.vertex);
    unsigned fragment = compile(GL_FRAGMENT_SHADER, fragmentText, refusal.fragment);
    unsigned program = vertex && fragment ? link(vertex, fragment, refusal.fragment) : 0;
    glDeleteShader(vertex);
    glDeleteShader(fragment);
    return program;
}

// Only a version at the very start of the text is replaced; anything before it leaves the text as
// it was.
static std::string asNewer(std::string_view text) {
    constexpr std::string_view older = "#version 120", newer = "#version 130";
    std::string changed(text);
    if (text.starts_with(older)) changed.replace(0, older.size(), newer);
    return changed;
}

Program::Program(std::string_view vertex, std::string_view fragment, Refusal* refusal) {
    Refusal problem;
    name_ = build(vertex, fragment, problem);
    // epoxy counts OpenGL 3.0 as 30, the first to take GLSL 1.30. This try clears the first one's
    // messages, so a refusal tells of the second.
    if (!name_ && epoxy_gl_version() >= 30) name_ = build(asNewer(vertex), asNewer(fragment), problem);
    if (!name_) {
        if (refusal) *refusal = problem;
        else log("Can't compile shader: " + problem.vertex + problem.fragment);
        return;
    }

    int count = 0;
    glGetProgramiv(name_, GL_ACTIVE_UNIFORMS, &count);
    for (int i = 0; i < count; ++i) {
        char name[256];
        int size = 0;
        unsigned type = 0;
        glGetActiveUniform(name_, unsigned(i), sizeof name, nullptr, &size, &type, name);
        int location = glGetUniformLocation(name_, name);
        std::string key = name;
        // OpenGL reports an array as name[0]; `set` finds it by its plain name.
        if (key.ends_with("[0]")) key.resize(key.size() - 3);
        // Built-in uniforms come with location -1 and can't be set.
        if (location >= 0) uniforms_[key] = {location, type};
    }
}

Program::~Program() {
    if (name_) glDeleteProgram(name_);
}

void Program::use() const { glUseProgram(name_); }

bool Program::isSampler(const std::string& name) const {
    auto found = uniforms_.find(name);
    return found != uniforms_.end() && found->second.type == GL_SAMPLER_2D;
}

// The second argument only picks the overload: the type of the array being filled decides the
// conversion.
static float number(double value, float) { return float(value); }
static int number(double value, int) { return wholeWithin(INT_MIN, value, INT_MAX); }

// Acts on the program in use, so `use` has to come first. Unknown names are passed over, as
// compilers drop uniforms that a shader doesn't need.
void Program::set(const std::string& name, const double* numbers, std::size_t count) const {
    auto found = uniforms_.find(name);
    if (found == uniforms_.end()) return;
    auto [location, type] = found->second;
    float floats[16]{};
    int ints[4]{};
    // A list that is too short counts as no list at all.
    auto fill = [&](auto* values, std::size_t components) {
        // Three numbers for a vec4 leave the zeros and set 0, 0, 0, 0; five set the first four.
        for (std::size_t i = 0; i < components && count >= components; ++i)
            values[i] = number(numbers[i], values[i]);
        return values;
    };
    // The count of 1 sets a single value, for an array its first element. Matrices are taken
    // column by column; types not listed keep their value.
    switch (type) {
    case GL_FLOAT: return glUniform1fv(location, 1, fill(floats, 1));
    case GL_FLOAT_VEC2: return glUniform2fv(location, 1, fill(floats, 2));
    case GL_FLOAT_VEC3: return glUniform3fv(location, 1, fill(floats, 3));
    case GL_FLOAT_VEC4: return glUniform4fv(location, 1, fill(floats, 4));
    case GL_FLOAT_MAT2: return glUniformMatrix2fv(location, 1, false, fill(floats, 4));
    case GL_FLOAT_MAT3: return glUniformMatrix3fv(location, 1, false, fill(floats, 9));
    case GL_FLOAT_MAT4: return glUniformMatrix4fv(location, 1, false, fill(floats, 16));
    case GL_BOOL:
    case GL_INT:
    case GL_SAMPLER_2D: return glUniform1iv(location, 1, fill(ints, 1));
    case GL_BOOL_VEC2:
    case GL_INT_VEC2: return glUniform2iv(location, 1, fill(ints, 2));
    case GL_BOOL_VEC3:
    case GL_INT_VEC3: return glUniform3iv(location, 1, fill(ints, 3));
    case GL_BOOL_VEC4:
    case GL_INT_VEC4: return glUniform4iv(location, 1, fill(ints, 4));
    }
}

} // namespace platform
