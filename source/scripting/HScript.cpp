#include "scripting/HScript.h"

#include "song/PlaySession.h"

static constexpr const char* presets[] = {
    "flixel.FlxG",
    "flixel.FlxSprite",
    "flixel.FlxCamera",
    "flixel.util.FlxTimer",
    "flixel.tweens.FlxTween",
    "flixel.tweens.FlxEase",
    "PlayState",
    "Paths",
    "Conductor",
    "ClientPrefs",
    "Character",
    "Alphabet",
    "CustomSubstate",
    "PauseSubState",
    "flixel.addons.display.FlxRuntimeShader",
    "shadertoy.FlxShaderToyRuntimeShader",
    "openfl.filters.ShaderFilter",
    "StringTools",
};

static Map<String> sharedVariables() {
    Ref<FlxState> play = PlaySession::instance;
    return getProperty(play ? Value(play) : (throwNullReference(), nullptr), "variables").to<Map<String>>();
}

static void setShared(String name, Value value) { sharedVariables().set(name, value); }
static Value getShared(String name) { return sharedVariables()[name]; }
static bool removeShared(String name) { return sharedVariables().remove(name); }

HScript::HScript() {
    if (!parser) parser = make<hscript::Parser>();
    for (std::string_view name : presets) {
        size_t dot = name.rfind('.');
        variables.set(dot == name.npos ? name : name.substr(dot + 1), Class::resolve(name));
    }
    variables.set("game", PlaySession::instance);
    variables.set("setVar", setShared);
    variables.set("getVar", getShared);
    variables.set("removeVar", removeShared);
}

Value HScript::execute(String code) {
    parser->line = 1;
    parser->allowTypes = true;
    return interp->execute(parser->parseString(code));
}
