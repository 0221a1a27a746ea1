#include "lua/libraries.h"

#include "lua/file_functions.h"
#include "lua/library_functions.h"
#include "lua/modules.h"
#include "lua/patterns.h"
#include "platform/log.h"
#include "runtime/std/Sys.h"

#include <string_view>

namespace lua {

namespace {

int exitGame(lua_State* stack) { Sys::exit(int(luaL_optinteger(stack, 1, 0))); }

// Functions of the game could be called with anything when a script gets hold of them here.
int getinfo(lua_State* stack) {
    const int level = lua_isthread(stack, 1) ? 2 : 1;
    const bool countsThisCall = level == 1 || lua_tothread(stack, 1) == stack;
    if (countsThisCall && lua_isnumber(stack, level)) {
        lua_pushinteger(stack, lua_tointeger(stack, level) + 1);
        lua_replace(stack, level);
    }
    callOriginal(stack);
    if (!lua_istable(stack, -1)) return 1;
    lua_getfield(stack, -1, "func");
    bool isNative = lua_iscfunction(stack, -1);
    lua_pop(stack, 1);
    if (isNative) {
        lua_pushnil(stack);
        lua_setfield(stack, -2, "func");
    }
    return 1;
}

// What these tell a script on a machine that lacks them, so that it goes on.
int findNothing(lua_State* stack) { return lua_pushnil(stack), 1; }
int startNothing(lua_State* stack) {
    lua_pushstring(stack, "Scripts can't start programs");
    return failWithMessage(stack);
}
int runNothing(lua_State* stack) { // without a command: whether there is a shell
    lua_pushinteger(stack, lua_isnoneornil(stack, 1) ? 0 : -1);
    return 1;
}

int refuse(lua_State* stack) {
    return luaL_error(stack, "%s is not there for scripts", lua_tostring(stack, lua_upvalueindex(1)));
}

// ---- What scripts have of the libraries that reach further ----

struct Entry {
    const char* library;
    const char* function;
    lua_CFunction instead = nullptr; // gets the library's own as its upvalue
};
constexpr Entry allowed[] = {
    {"os", "time"},
    {"os", "date"},
    {"os", "clock"},
    {"os", "difftime"},
    {"os", "exit", exitGame},
    {"os", "getenv", findNothing},
    {"os", "tmpname", findNothing},
    {"os", "setlocale", findNothing},
    {"os", "execute", runNothing},
    {"os", "remove", removeFile},
    {"os", "rename", renameFile},
    {"io", "open", openFile},
    {"io", "lines", openToRead},
    {"io", "input", openToRead},
    {"io", "output", openToWrite},
    {"io", "popen", startNothing},
    {"io", "read"},
    {"io", "write", writeToFile},
    {"io", "close"},
    {"io", "type"},
    {"io", "stdout"},
    {"io", "stderr"},
    {"debug", "traceback"},
    {"debug", "getinfo", getinfo},
};

const Entry* findAllowed(std::string_view library, std::string_view function) {
    for (const Entry& entry : allowed)
        if (entry.library == library && entry.function == function) return &entry;
    return nullptr;
}

// Puts what scripts get in the place of a library's entry, which lies on the stack.
void replaceEntry(lua_State* stack, const char* library, const char* function) {
    const Entry* entry = findAllowed(library, function);
    if (entry && !entry->instead) return;
    if (!entry) {
        lua_pop(stack, 1);
        lua_pushfstring(stack, "%s.%s", library, function);
    }
    lua_pushcclosure(stack, entry ? entry->instead : refuse, 1);
}

void open(lua_State* stack, const char* library, lua_CFunction opener) {
    lua_pushcfunction(stack, opener);
    lua_pushstring(stack, library);
    lua_call(stack, 1, 0);
}

void reduce(lua_State* stack, const char* library) {
    lua_newtable(stack);
    lua_getglobal(stack, library);
    int whole = lua_gettop(stack), reduced = whole - 1;
    lua_pushnil(stack);
    while (lua_next(stack, whole)) {
        lua_pushvalue(stack, -2);
        lua_insert(stack, -2);
        replaceEntry(stack, library, lua_tostring(stack, -2));
        lua_rawset(stack, reduced);
    }
    lua_getfield(stack, LUA_REGISTRYINDEX, "_LOADED");
    lua_pushvalue(stack, reduced);
    lua_setfield(stack, -2, library);
    lua_pushvalue(stack, reduced);
    lua_setglobal(stack, library);
    lua_settop(stack, reduced - 1);
}

void readFromNowhere(lua_State* stack) { // instead of the terminal, for which the game would wait
    lua_getglobal(stack, "io");
    lua_getfield(stack, -1, "input");
    lua_pushstring(stack, "/dev/null");
    lua_call(stack, 1, 0);
    lua_pop(stack, 1);
}

// Without a comparison of its own, table.sort() can't be ended.
int sort(lua_State* stack) { // upvalues: the library's own, the usual comparison
    lua_settop(stack, 2);
    if (lua_isnil(stack, 2)) {
        lua_pushvalue(stack, lua_upvalueindex(2));
        lua_replace(stack, 2);
    }
    return callOriginal(stack);
}

void replaceSort(lua_State* stack) {
    lua_getglobal(stack, LUA_TABLIBNAME);
    lua_getfield(stack, -1, "sort");
    luaL_loadstring(stack, "local a, b = ... return a < b");
    lua_pushcclosure(stack, sort, 2);
    lua_setfield(stack, -2, "sort");
    lua_pop(stack, 1);
}

int print(lua_State* stack) {
    return platform::hasRoomInLog(countBytes(stack) + 1) ? callOriginal(stack) : 0;
}

void replacePrint(lua_State* stack) {
    lua_getglobal(stack, "print");
    lua_pushcclosure(stack, print, 1);
    lua_setglobal(stack, "print");
}

void removeNewproxy(lua_State* stack) {
    lua_pushstring(stack, "newproxy");
    lua_pushcclosure(stack, refuse, 1);
    lua_setglobal(stack, "newproxy");
}

} // namespace

void openLibraries(lua_State* stack) {
    constexpr luaL_Reg libraries[] = {
        {"", luaopen_base},
        {LUA_STRLIBNAME, luaopen_string},
        {LUA_TABLIBNAME, luaopen_table},
        {LUA_MATHLIBNAME, luaopen_math},
        {LUA_BITLIBNAME, luaopen_bit},
        {LUA_OSLIBNAME, luaopen_os},
        {LUA_IOLIBNAME, luaopen_io},
        {LUA_DBLIBNAME, luaopen_debug},
    };
    for (const luaL_Reg& library : libraries) open(stack, library.name, library.func);
    readFromNowhere(stack);
    watchFiles(stack);
    for (const char* library : {LUA_OSLIBNAME, LUA_IOLIBNAME, LUA_DBLIBNAME}) reduce(stack, library);
    replacePrint(stack);
    removeNewproxy(stack);
    replaceSort(stack);
    openPatterns(stack);
    openModules(stack);
}

} // namespace lua
