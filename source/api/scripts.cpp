/*
 * Lets one Lua script find, start, remove, call and read others in the song's luaArray, and run
 * Haxe-syntax code. A script is identified by the path that findFile yields, which is compared as
 * text with scriptName, so a lookup goes from name to file to running script. Haxe code goes
 * through interpreter(), which prepares the shared HScript before handing it out, so a variable
 * set there by one script is seen by the others.
 */
#include "api/lookup.h"
#include "runtime/std/File.h"
#include "scripting/HScript.h"
#include "settings/Paths.h"

#include <cstdlib>

// How scripts see and drive each other.

using namespace api;
using sys::FileSystem;

namespace {

// Where the script of that name lies, with or without ".lua"; null when there is none.
String findFile(const String& name) {
    // "stage" and "stage.lua" are the same. The first hit wins: a mod's file goes before one at
    // the given path, and that before one in assets.
    const String file = name.endsWith(".lua") ? name : name + ".lua";
    for (const String& path : {Paths::modFolders(file), file, "assets/" + file})
        if (FileSystem::exists(path)) return path;
    return nullptr;
}

// Returns the first match when a script runs twice. A name whose file no longer exists finds
// nothing, even if the script still runs.
Ref<TembraLua> findRunning(const String& name) {
    const String path = findFile(name);
    for (Ref<TembraLua> script : play()->luaArray)
        if (!path.isNull() && script->scriptName == path) return script;
    return nullptr;
}

void needText(const char* function, int position, const String& value) {
    if (value.isNull())
        raise("bad argument #"_s + position + " to '" + function + "' (string expected, got nil)");
}

Array<String> getRunningScripts() {
    return play()->luaArray.map([](const Ref<TembraLua>& script) { return script->scriptName; });
}

void callOnLuas(TembraLua& script, String hook, Array<> arguments, bool ignoreStops,
                std::optional<bool> ignoreSelf, Array<> excluded) {
    needText("callOnLuas", 1, hook);
    Array<String> exclusions;
    if (!excluded.isNull())
        for (int i = 0; i < excluded.length; ++i) exclusions.push(excluded[i].toText());
    // The caller leaves itself out unless it passes false; otherwise a hook that calls the same
    // hook on all scripts would enter itself again.
    if (ignoreSelf.value_or(true)) exclusions.push(script.lua->get("scriptName").toText());
    play()->callOnLuas(hook, arguments.isNull() ? Array<>() : arguments, ignoreStops, exclusions);
}

void callScript(String name, String function, Array<> arguments) {
    needText("callScript", 1, name);
    needText("callScript", 2, function);
    if (const Ref<TembraLua> script = findRunning(name)) script->call(function, arguments);
}

// A text that is a number arrives as one.
Value asNumber(const String& text) {
    // strtod leaves end at the first character it can't use: "12.5" is read to its end and becomes
    // a number, "12px" stops at "p" and stays text. Empty text needs its own test, as it would
    // pass for 0.
    char* end;
    const double number = std::strtod(text.c_str(), &end);
    return text.isEmpty() || *end ? Value(text) : Value(number);
}

Value getGlobalFromScript(String name, String variable) {
    needText("getGlobalFromScript", 1, name);
    needText("getGlobalFromScript", 2, variable);
    const Ref<TembraLua> script = findRunning(name);
    const Value value = script && script->lua ? script->lua->get(variable) : Value();
    if (value.isText()) return asNumber(value.toText());
    return value.isNumber() || value.kind() == Value::Kind::Bool ? value : Value();
}

void setGlobalFromScript(String name, String variable, Value value) {
    const String path = findFile(name);
    // Writes to each running copy of the script, while getGlobalFromScript reads the first.
    for (const Ref<TembraLua> script : play()->luaArray)
        if (!path.isNull() && script->scriptName == path) script->set(variable, value);
}

bool isRunning(String name) { return bool(findRunning(name)); }

void addLuaScript(TembraLua& script, String name, bool allowSecond) {
    const String path = findFile(name);
    if (path.isNull()) report(script, "addLuaScript: Script doesn't exist!");
    else if (!allowSecond && findRunning(name))
        script.luaTrace("addLuaScript: The script \"" + path + "\" is already running!");
    else play()->luaArray.push(make<TembraLua>(path));
}

// Takes one copy out of the list and doesn't set its closed flag. With keep true nothing is
// removed.
void removeLuaScript(TembraLua& script, String name, bool keep) {
    if (findFile(name).isNull()) report(script, "removeLuaScript: Script doesn't exist!");
    else if (const Ref<TembraLua> found = findRunning(name); found && !keep) play()->luaArray.remove(found);
}

void debugPrint(TembraLua& script, Value first, Value second, Value third, Value fourth, Value fifth) {
    // Joined without separators, nil as nothing: "a", nil, "b" gives "ab".
    String line = "";
    for (const Value& value : {first, second, third, fourth, fifth})
        line = line + (value.isNull() ? Value("") : value);
    script.luaTrace(line, true);
}

bool close(TembraLua& script) { return script.closed = true; }

// ---- Haxe-syntax code: all scripts share one interpreter ----

Ref<HScript> interpreter(TembraLua& script) {
    script.initHaxeModule();
    return TembraLua::hscript.to<Ref<HScript>>();
}

Value runHaxeCode(TembraLua& script, String code) {
    try {
        const Value result = interpreter(script)->execute(code);
        // Depends on the order of the Kind enumerators: what comes after Array turns into nil.
        return result.kind() <= Value::Kind::Array ? result : Value(); // what Lua can hold
    } catch (const Error& error) {
        report(script, script.scriptName + ":" + script.lastCalledFunction + " - " + error.message);
        return nullptr;
    }
}

void addHaxeFunction(TembraLua& script, String name) {
    if (!interpreter(script)->variables.exists(name)) {
        report(script, "addHaxeFunction: Function '" + name + "' doesn't exist!");
        return;
    }
    // The name is copied into the closure and looked up at each call, so a later redefinition in
    // the interpreter takes effect. No arguments are passed and no result comes back.
    script.lua->add(name, [name] {
        if (const Ref<HScript> shared = TembraLua::hscript.to<Ref<HScript>>())
            shared->variables[name].to<Function>()();
    });
}

// Takes away the Lua name alone; the function stays in the interpreter.
void removeHaxeFunction(TembraLua& script, String name) { script.lua->remove(name); }

void addHaxeLibrary(TembraLua& script, String name, String package) {
    // "FlxG" with package "flixel" resolves "flixel.FlxG", but code refers to it as "FlxG".
    const String fullName = package.isEmpty() ? name : package + "." + name;
    interpreter(script)->variables.set(name, Class::resolve(fullName));
}

const LuaFunctions functions = {
    {"getRunningScripts", lua::bind<getRunningScripts>},
    {"callOnLuas", lua::bind<callOnLuas>},
    {"callScript", lua::bind<callScript>},
    {"getGlobalFromScript", lua::bind<getGlobalFromScript>},
    {"setGlobalFromScript", lua::bind<setGlobalFromScript>},
    {"isRunning", lua::bind<isRunning>},
    {"addLuaScript", lua::bind<addLuaScript>},
    {"removeLuaScript", lua::bind<removeLuaScript>},
    {"runHaxeCode", lua::bind<runHaxeCode>},
    {"addHaxeFunction", lua::bind<addHaxeFunction>},
    {"removeHaxeFunction", lua::bind<removeHaxeFunction>},
    {"addHaxeLibrary", lua::bind<addHaxeLibrary>},
    {"debugPrint", lua::bind<debugPrint>},
    {"close", lua::bind<close>},
};

} // namespace
