#include "lua/modules.h"

#include "lua/State.h"
#include "lua/library_functions.h"
#include "platform/files/files.h"

#include <algorithm>
#include <string>

namespace files = platform::files;

namespace lua {

int loadFile(lua_State* stack, const String& path) {
    std::string code, error;
    try {
        code = files::read(path.view());
    } catch (const files::Error& failure) {
        error = failure.what();
    }
    if (!error.empty()) {
        lua_pushlstring(stack, error.data(), error.size());
        return LUA_ERRFILE;
    }
    return luaL_loadbufferx(stack, code.data(), code.size(), ("@" + path.std()).c_str(), "t");
}

namespace {

// As loadstring() and load() do it, but never precompiled code, which could reach any memory.
int load(lua_State* stack) {
    lua_settop(stack, 4); // text or function that gives pieces, name, mode, environment
    if (lua_isfunction(stack, 1)) {
        luaL_Buffer text;
        luaL_buffinit(stack, &text);
        for (;;) {
            lua_pushvalue(stack, 1);
            lua_call(stack, 0, 1);
            if (!lua_isstring(stack, -1) || lua_objlen(stack, -1) == 0) break;
            luaL_addvalue(&text);
        }
        lua_pop(stack, 1);
        luaL_pushresult(&text);
        lua_replace(stack, 1);
    }
    size_t length;
    const char* text = luaL_checklstring(stack, 1, &length);
    if (luaL_loadbufferx(stack, text, length, luaL_optstring(stack, 2, text), "t") != 0)
        return failWithMessage(stack);
    if (lua_istable(stack, 4)) {
        lua_pushvalue(stack, 4);
        lua_setfenv(stack, -2);
    }
    return 1;
}

int loadfile(lua_State* stack) {
    return loadFile(stack, luaL_checkstring(stack, 1)) == 0 ? 1 : failWithMessage(stack);
}

// What such code defines acts for this script ever after, and may do what it may: only the script itself fetches
// it, also when another one has called its function.
void needOwnScript(lua_State* stack) {
    lua_Debug caller;
    for (int level = 1; lua_getstack(stack, level, &caller); ++level)
        if (lua_getinfo(stack, "S", &caller) && *caller.what != 'C') return;
    if (!State::of(stack).isAmongItsOwn())
        luaL_error(stack, "scripts of other mods can't bring code into this one");
}

int dofile(lua_State* stack) {
    needOwnScript(stack);
    if (loadFile(stack, luaL_checkstring(stack, 1)) != 0) return lua_error(stack);
    int before = lua_gettop(stack) - 1;
    lua_call(stack, 0, LUA_MULTRET);
    return lua_gettop(stack) - before;
}

// The file of a module on the stack, or nothing.
bool findModule(lua_State* stack, const char* module, const char* patterns) {
    std::string name = module;
    std::replace(name.begin(), name.end(), '.', '/');
    for (std::string_view rest = patterns; !rest.empty();
         rest.remove_prefix(std::min(rest.size(), rest.find(';') + 1))) {
        std::string path(rest.substr(0, rest.find(';')));
        if (size_t mark = path.find('?'); mark != path.npos) path.replace(mark, 1, name);
        if (path.starts_with("./")) path.erase(0, 2);
        if (files::exists(path)) {
            lua_pushstring(stack, path.c_str());
            return true;
        }
        if (rest.find(';') == rest.npos) break;
    }
    return false;
}

int require(lua_State* stack) { // upvalue: the table `package`
    needOwnScript(stack);
    const char* module = luaL_checkstring(stack, 1);
    lua_settop(stack, 1);
    lua_getfield(stack, lua_upvalueindex(1), "loaded");
    lua_getfield(stack, 2, module);
    if (lua_toboolean(stack, -1)) return 1;
    lua_getfield(stack, lua_upvalueindex(1), "preload");
    lua_getfield(stack, -1, module);
    if (!lua_isfunction(stack, -1)) {
        lua_getfield(stack, lua_upvalueindex(1), "path");
        if (!findModule(stack, module, luaL_checkstring(stack, -1)))
            return luaL_error(stack, "there is no script '%s' in the game's content", module);
        if (loadFile(stack, lua_tostring(stack, -1)) != 0) return lua_error(stack);
    }
    lua_pushvalue(stack, 1);
    lua_call(stack, 1, 1);
    if (lua_isnil(stack, -1)) lua_pushboolean(stack, true);
    lua_pushvalue(stack, -1);
    lua_setfield(stack, 2, module);
    return 1;
}

} // namespace

void openModules(lua_State* stack) {
    for (const luaL_Reg& function :
         {luaL_Reg{"load", load}, {"loadstring", load}, {"loadfile", loadfile}, {"dofile", dofile}})
        lua_register(stack, function.name, function.func);
    lua_newtable(stack);
    lua_pushstring(stack, "./?.lua;./?/init.lua");
    lua_setfield(stack, -2, "path");
    lua_newtable(stack);
    lua_setfield(stack, -2, "preload");
    lua_getfield(stack, LUA_REGISTRYINDEX, "_LOADED");
    lua_setfield(stack, -2, "loaded");
    lua_pushvalue(stack, -1);
    lua_pushcclosure(stack, require, 1);
    lua_setglobal(stack, "require");
    lua_setglobal(stack, "package");
}

} // namespace lua
