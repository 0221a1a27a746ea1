/*
 * Runs one Lua script from loading to closing. The constructor loads the file, fills its global
 * variables and functions and calls "onCreate"; after that the owner sends hooks through `call`,
 * which turns errors and missing hooks into Function_Continue. A null `lua` means that nothing can
 * run, so `call`, `set` and `getBool` test it first. The static functions at the end follow
 * property paths one name at a time, beginning at the current screen.
 */
#include "scripting/TembraLua.h"

#include "lime/app/Application.h"
#include "runtime/script_call.h"
#include "runtime/std/Std.h"
#include "runtime/std/StringTools.h"
#include "scripting/HScript.h"
#include "scripting/ObjectPath.h"
#include "shell/DiscordClient.h"
#include "song/PlaySession.h"

TembraLua::TembraLua(String script) : lua(make<::lua::State>(*this)) {
    build([&] { open(script); });
}

void TembraLua::open(const String& script) {
    if (const ::lua::State::Outcome outcome = lua->load(script); outcome.status) {
        const String error = getErrorMessage(outcome.status, outcome.value.toText());
        trace("Error on lua script! " + error);
        lime::app::Application::current->window->alert(error, "Error on lua script!");
        // With `lua` null, later hooks are answered with Function_Continue, and scriptName stays
        // empty.
        lua = nullptr;
        return;
    }
    // Must be set before setStartingVariables(), which hands it to the script.
    scriptName = script;
    trace("lua file loaded succesfully:" + script);
    setStartingVariables();
    LuaFunctions::forEach([this](const ::lua::NamedFunction& function) { lua->add(function); });
    DiscordClient::addLuaCallbacks(lua);
    // Comes last, so that "onCreate" finds all variables and functions in place.
    call("onCreate", {});
}

Value TembraLua::call(String function, Array<> arguments) {
    // Tested before the name is noted: lastCalledFunction keeps naming the last hook that came
    // before closing.
    if (closed) return Function_Continue;
    lastCalledFunction = function;
    if (!lua) return Function_Continue;

    const ::lua::State::Outcome outcome = lua->call(function, arguments);
    String error;
    // A hook that the script doesn't define is nil and no error. Had the script written onUpdate =
    // 5, the text would be "attempt to call a number value".
    if (outcome.status) error = getErrorMessage(outcome.status, outcome.value.toText());
    else if (outcome.type != LUA_TFUNCTION && outcome.type != LUA_TNIL)
        error = "attempt to call a " + typeToString(outcome.type) + " value";
    if (!error.isNull()) {
        // Passed on as ignoreCheck, so a final error is shown even while luaDebugMode is false.
        const bool isFinal = ScriptCall::isFinal(error);
        luaTrace("ERROR (" + function + "): " + error, isFinal, false, FlxColor::RED);
        if (isFinal) closed = true; // or it would keep the game waiting again in the next frame
    }
    // After an error the outcome's value is the error text, which must not pass for an answer.
    return outcome.status || outcome.value.isNull() ? Function_Continue : outcome.value;
}

void TembraLua::set(String variable, Value value) {
    if (lua) lua->set(variable, value);
}

bool TembraLua::getBool(String variable) const { return lua && lua->get(variable).text() == "true"; }

void TembraLua::stop() { lua = nullptr; } // closes at the end of the frame

void TembraLua::luaTrace(String text, bool ignoreCheck, bool deprecated, FlxColor color) {
    if (!ignoreCheck && !getBool("luaDebugMode")) return;
    // ignoreCheck skips the first test only; a deprecation notice still needs
    // luaDeprecatedWarnings.
    if (deprecated && !getBool("luaDeprecatedWarnings")) return;
    PlaySession::answers.show(text, color);
    trace(text);
}

// The status decides only when the text is null or blank.
String TembraLua::getErrorMessage(int status, String text) const {
    text = StringTools::trim(text.isNull() ? "" : text);
    if (!text.isEmpty()) return text;
    switch (status) {
    case LUA_ERRRUN: return "Runtime Error";
    case LUA_ERRMEM: return "Memory Allocation Error";
    case LUA_ERRERR: return "Critical Error";
    default: return "Unknown Error";
    }
}

String TembraLua::typeToString(int type) const {
    switch (type) {
    case LUA_TBOOLEAN: return "boolean";
    case LUA_TNUMBER: return "number";
    case LUA_TSTRING: return "string";
    case LUA_TTABLE: return "table";
    case LUA_TFUNCTION: return "function";
    // LUA_TNONE is -1 and LUA_TNIL is 0, so both are "nil"; userdata and threads are "unknown".
    default: return type <= LUA_TNIL ? "nil" : "unknown";
    }
}

void TembraLua::initHaxeModule() {
    // `hscript` is static: the first script that needs it makes it for all of them.
    if (!hscript.isNull()) return;
    trace("initializing haxe interp for: " + scriptName);
    hscript = make<HScript>();
}

Value TembraLua::getInstance() { return currentScreen(); }

Value TembraLua::getObjectDirectly(String name, bool checkForTextsToo) {
    return ObjectPath::Step(name.view()).findObject(checkForTextsToo);
}

Value TembraLua::getPropertyLoopThingWhatever(Array<String> names, bool checkForTextsToo,
                                              bool stopBeforeLast) {
    Value object = getObjectDirectly(names[0], checkForTextsToo);
    // stopBeforeLast counts as 1. For "boyfriend", "scale", "x" the loop reads "scale" and leaves
    // "x" to the caller; with false it reads "x" too.
    for (int i = 1; i < names.length - stopBeforeLast; ++i) object = getVarInArray(object, names[i]);
    return object;
}

Value TembraLua::getVarInArray(Value object, String name) {
    ObjectPath::Step step(name.view());
    // On the current screen a name is the start of a path, which has its own way of reading.
    return object == currentScreen() ? step.readFirst() : step.read(object);
}

Value TembraLua::setVarInArray(Value object, String name, Value value) {
    ObjectPath::Step step(name.view());
    return object == currentScreen() ? step.writeFirst(value) : step.write(object, value);
}

bool TembraLua::isOfTypes(Value value, Array<> classes) {
    for (const Value& type : ListWalk(classes))
        if (Std::isOfType(value, type)) return true;
    return false;
}
