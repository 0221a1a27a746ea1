#include "lua/libraries.h"

#include "lua/patterns.h"
#include "platform/files/files.h"
#include "runtime/std/Sys.h"

#include <algorithm>
#include <string>

namespace files = platform::files;

namespace lua {

namespace {

// Functions below are called by Lua. C++ objects live in functions of their own, which leave a message on the
// stack: nothing is alive where an error is raised.

// ---- Code comes as text, from files of the game's content ----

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
    if (luaL_loadbufferx(stack, text, length, luaL_optstring(stack, 2, text), "t") != 0) {
        lua_pushnil(stack);
        lua_insert(stack, -2);
        return 2;
    }
    if (lua_istable(stack, 4)) {
        lua_pushvalue(stack, 4);
        lua_setfenv(stack, -2);
    }
    return 1;
}

int loadFileAt(lua_State* stack, const char* path) {
    String name = path;
    return loadFile(stack, name);
}

int loadfile(lua_State* stack) {
    if (loadFileAt(stack, luaL_checkstring(stack, 1)) == 0) return 1;
    lua_pushnil(stack);
    lua_insert(stack, -2);
    return 2;
}

int dofile(lua_State* stack) {
    if (loadFileAt(stack, luaL_checkstring(stack, 1)) != 0) return lua_error(stack);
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
        if (loadFileAt(stack, lua_tostring(stack, -1)) != 0) return lua_error(stack);
    }
    lua_pushvalue(stack, 1);
    lua_call(stack, 1, 1);
    if (lua_isnil(stack, -1)) lua_pushboolean(stack, true);
    lua_pushvalue(stack, -1);
    lua_setfield(stack, 2, module);
    return 1;
}

void openPackage(lua_State* stack) {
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

// ---- Files of the game's content ----

// Replaces a path by the one that the disk has, whatever its letter case. False, with a message on the stack,
// where scripts can't go.
bool findPath(lua_State* stack, int index, files::Use use) {
    try {
        lua_pushstring(stack, files::passage(lua_tostring(stack, index), use).c_str());
    } catch (const files::Error& error) {
        lua_pushstring(stack, error.what());
        return false;
    }
    lua_replace(stack, index);
    return true;
}

bool isOpenFile(lua_State* stack, int index) {
    return lua_isuserdata(stack, index) && *static_cast<FILE**>(lua_touserdata(stack, index));
}

constexpr char FILES[] = "files of the script"; // in the registry: a table whose keys hold nothing alive

int countOpenFiles(lua_State* stack) {
    int count = 0;
    lua_getfield(stack, LUA_REGISTRYINDEX, FILES);
    lua_pushnil(stack);
    while (lua_next(stack, -2)) {
        lua_pop(stack, 1);
        count += isOpenFile(stack, -1);
    }
    lua_pop(stack, 1);
    return count;
}

// Scripts forget to close their files, and a process has only so many.
bool hasRoomForFile(lua_State* stack) {
    constexpr int MOST = 64;
    if (countOpenFiles(stack) < MOST) return true;
    lua_gc(stack, LUA_GCCOLLECT, 0); // closes those that nobody holds any more
    if (countOpenFiles(stack) < MOST) return true;
    lua_pushstring(stack, "Too many open files");
    return false;
}

// A file, or the function of io.lines() that reads one.
void noteOpenFile(lua_State* stack, int result) {
    if (lua_isfunction(stack, result)) lua_getupvalue(stack, result, 1);
    else lua_pushvalue(stack, result);
    if (isOpenFile(stack, -1)) {
        lua_getfield(stack, LUA_REGISTRYINDEX, FILES);
        lua_insert(stack, -2);
        lua_pushboolean(stack, true);
        lua_rawset(stack, -3);
    }
    lua_pop(stack, 1);
}

int callOriginal(lua_State* stack) { // the upvalue
    lua_pushvalue(stack, lua_upvalueindex(1));
    lua_insert(stack, 1);
    lua_call(stack, lua_gettop(stack) - 1, LUA_MULTRET);
    return lua_gettop(stack);
}

int failWithMessage(lua_State* stack) { // as these functions report all that fails
    lua_pushnil(stack);
    lua_insert(stack, -2);
    return 2;
}

// The library's own function with paths that scripts may use.
template <int paths, files::Use use> int withPaths(lua_State* stack) {
    for (int i = 1; i <= paths; ++i)
        if (lua_isstring(stack, i) && !findPath(stack, i, use)) return failWithMessage(stack);
    return callOriginal(stack);
}

template <files::Use use> int openFile(lua_State* stack) {
    if (lua_isstring(stack, 1) && (!findPath(stack, 1, use) || !hasRoomForFile(stack)))
        return failWithMessage(stack);
    int results = callOriginal(stack);
    if (results) noteOpenFile(stack, 1);
    return results;
}

int openInMode(lua_State* stack) {
    std::string_view mode = luaL_optstring(stack, 2, "r");
    bool onlyReads = mode.starts_with('r') && mode.find('+') == mode.npos;
    return onlyReads ? openFile<files::Use::Read>(stack) : openFile<files::Use::Write>(stack);
}

bool hasRoomToWrite(lua_State* stack) {
    size_t bytes = 0;
    for (int i = 1; i <= lua_gettop(stack); ++i)
        if (lua_isstring(stack, i)) bytes += lua_objlen(stack, i);
    try {
        files::needRoomToWrite(bytes);
        return true;
    } catch (const files::Error& error) {
        lua_pushstring(stack, error.what());
        return false;
    }
}

int writeToFile(lua_State* stack) {
    return hasRoomToWrite(stack) ? callOriginal(stack) : failWithMessage(stack);
}

void watchFiles(lua_State* stack) {
    lua_newtable(stack);
    lua_newtable(stack);
    lua_pushstring(stack, "k");
    lua_setfield(stack, -2, "__mode");
    lua_setmetatable(stack, -2);
    lua_setfield(stack, LUA_REGISTRYINDEX, FILES);

    luaL_getmetatable(stack, LUA_FILEHANDLE); // with the methods of files
    lua_getfield(stack, -1, "write");
    lua_pushcclosure(stack, writeToFile, 1);
    lua_setfield(stack, -2, "write");
    lua_pop(stack, 1);
}

int exitGame(lua_State* stack) { Sys::exit(int(luaL_optinteger(stack, 1, 0))); }

// Functions of the game could be called with anything when a script gets hold of them here.
int getinfo(lua_State* stack) {
    lua_pushvalue(stack, lua_upvalueindex(1));
    lua_insert(stack, 1);
    lua_call(stack, lua_gettop(stack) - 1, 1);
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
    {"os", "remove", withPaths<1, files::Use::Write>},
    {"os", "rename", withPaths<2, files::Use::Write>},
    {"io", "open", openInMode},
    {"io", "lines", openFile<files::Use::Read>},
    {"io", "input", openFile<files::Use::Read>},
    {"io", "output", openFile<files::Use::Write>},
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

void replaceGlobals(lua_State* stack) {
    constexpr luaL_Reg functions[] = {
        {"load", load},
        {"loadstring", load},
        {"loadfile", loadfile},
        {"dofile", dofile},
    };
    for (const luaL_Reg& function : functions) lua_register(stack, function.name, function.func);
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
    replaceGlobals(stack);
    replaceSort(stack);
    openPatterns(stack);
    openPackage(stack);
}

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

} // namespace lua
