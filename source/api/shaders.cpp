/*
 * Loads shader sources by name, builds shaders from them for sprites and passes parameters to and
 * fro. The source texts are kept in the song's runtimeShaders; setSpriteShader has them loaded on
 * demand, then makes a new shader for the sprite, so two sprites with the same shader name keep
 * their own parameters. The parameter functions reach the shader through the sprite's path, so a
 * shader must be set on it first.
 */
#include "api/lookup.h"
#include "settings/ClientPrefs.h"
#include "settings/Paths.h"
#include "shaders/ShaderToy.h"

// Shaders of mods on any sprite, and their parameters.

using namespace api;
using flixel::addons::display::FlxRuntimeShader;
using flixel::addons::display::RuntimeShader;
using shadertoy::FlxShaderToyRuntimeShader;

bool TembraLua::initLuaShader(String name, String kind, int) {
    // False without a message when shaders are switched off in the settings.
    if (!ClientPrefs::shaders) return false;
    if (play()->runtimeShaders.exists(name)) {
        luaTrace("Shader " + name + " was already initialized!");
        return true;
    }
    if (play()->loadShader(name, kind.isNull() ? "flixel" : kind)) return true;
    report(*this, "Missing shader " + name + " .frag AND .vert files!");
    return false;
}

Ref<FlxRuntimeShader> TembraLua::getShader(String path) const {
    const Ref<FlxSprite> sprite = findByPath(path);
    return sprite ? cast<FlxRuntimeShader>(sprite->shader) : nullptr;
}

namespace {

bool initLuaShader(TembraLua& script, String name, String kind) { return script.initLuaShader(name, kind); }

bool setSpriteShader(TembraLua& script, String path, String name) {
    if (!ClientPrefs::shaders) return false;
    if (!play()->runtimeShaders.exists(name) && !script.initLuaShader(name)) {
        report(script, "setSpriteShader: Shader " + name + " is missing!");
        return false;
    }
    const Ref<FlxSprite> sprite = findByPath(path);
    if (!sprite) return false;
    const Array<String> texts = play()->runtimeShaders[name]; // fragment, vertex, kind
    if (texts[2] == "shadertoy") {
        // A shadertoy shader gets the fragment text and the sprite's size as it is now; a later
        // change of size isn't passed on here.
        const Ref<FlxShaderToyRuntimeShader> shader =
            make<FlxShaderToyRuntimeShader>(texts[0], sprite->width, sprite->height);
        sprite->shader = shader;
        // Filed under the path as written; removeSpriteShader must get the same text to take it
        // out again.
        play()->shaderFixThing.set(path, shader);
    } else if (texts[2].isNull() || texts[2] == "flixel") {
        sprite->shader = make<FlxRuntimeShader>(texts[0], texts[1]);
    }
    return true;
}

bool removeSpriteShader(String path) {
    const Ref<FlxSprite> sprite = findByPath(path);
    if (!sprite) return false;
    play()->shaderFixThing.remove(path);
    sprite->shader = nullptr;
    return true;
}

// ---- Parameters ----

template <auto getter> Value read(TembraLua& script, String path, String parameter) {
    // getter is a member function pointer, so each get function in the table is an instance of
    // this one. No shader gives nil.
    const Ref<FlxRuntimeShader> shader = script.getShader(path);
    return shader ? Value((shader.get()->*getter)(parameter)) : Value();
}

template <auto setter> struct Setter;
// Takes the value type T from the setter's signature, so lua::bind sees a plain function with a
// parameter of that type. The class is RuntimeShader, because a pointer to an inherited member has
// the type of the base that declares it, even when written &FlxRuntimeShader::setFloat.
template <class T, void (RuntimeShader::*setter)(String, T)> struct Setter<setter> {
    static void write(TembraLua& script, String path, String parameter, T value) {
        if (const Ref<FlxRuntimeShader> shader = script.getShader(path))
            (shader.get()->*setter)(parameter, value);
    }
};
// Lets the table name a setter in the same way as a getter.
template <auto setter> constexpr auto write = Setter<setter>::write;

void setShaderSampler2D(TembraLua& script, String path, String parameter, String image) {
    const Ref<FlxRuntimeShader> shader = script.getShader(path);
    // The image is loaded when there is a shader to take it; a missing image leaves the parameter
    // as it was.
    const Ref<FlxGraphic> graphic = shader ? Paths::returnGraphic(image) : nullptr;
    if (graphic && graphic->bitmap) shader->setSampler2D(parameter, graphic->bitmap);
}

const LuaFunctions functions = {
    {"initLuaShader", lua::bind<initLuaShader>},
    {"setSpriteShader", lua::bind<setSpriteShader>},
    {"removeSpriteShader", lua::bind<removeSpriteShader>},
    {"getShaderBool", lua::bind<read<&FlxRuntimeShader::getBool>>},
    {"getShaderBoolArray", lua::bind<read<&FlxRuntimeShader::getBoolArray>>},
    {"getShaderInt", lua::bind<read<&FlxRuntimeShader::getInt>>},
    {"getShaderIntArray", lua::bind<read<&FlxRuntimeShader::getIntArray>>},
    {"getShaderFloat", lua::bind<read<&FlxRuntimeShader::getFloat>>},
    {"getShaderFloatArray", lua::bind<read<&FlxRuntimeShader::getFloatArray>>},
    {"setShaderBool", lua::bind<write<&FlxRuntimeShader::setBool>>},
    {"setShaderBoolArray", lua::bind<write<&FlxRuntimeShader::setBoolArray>>},
    {"setShaderInt", lua::bind<write<&FlxRuntimeShader::setInt>>},
    {"setShaderIntArray", lua::bind<write<&FlxRuntimeShader::setIntArray>>},
    {"setShaderFloat", lua::bind<write<&FlxRuntimeShader::setFloat>>},
    {"setShaderFloatArray", lua::bind<write<&FlxRuntimeShader::setFloatArray>>},
    {"setShaderSampler2D", lua::bind<setShaderSampler2D>},
};

} // namespace
