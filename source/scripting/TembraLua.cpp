#include "scripting/TembraLua.h"

TembraLua::TembraLua(String script) : scriptName(script) {
    platform::log(script.std() + ": Lua scripts don't run yet");
}

Value TembraLua::call(String function, Array<> arguments) { return Function_Continue; }

void TembraLua::set(String variable, Value value) {}

void TembraLua::stop() {}
