/*
 * Stands between scripts and Lua's functions for files. Opening by path first has files::passage()
 * translate or refuse it, then checks the number of open files, calls the original function and
 * notes the file that comes back. Removing and renaming go to the files module instead, and
 * writing asks for room first. Refusals leave a message on the stack for failWithMessage().
 * watchFiles() must run before the first opening, as it makes the table that the count walks.
 */
#include "lua/file_functions.h"

#include "lua/library_functions.h"
#include "platform/files/files.h"

#include <string_view>

namespace files = platform::files;

namespace lua {

namespace {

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
    // The userdata of Lua's files begins with a FILE pointer, which is null once the file is
    // closed.
    return lua_isuserdata(stack, index) && *static_cast<FILE**>(lua_touserdata(stack, index));
}

constexpr char FILES[] = "files of the script"; // in the registry: a table whose keys hold nothing alive

int countOpenFiles(lua_State* stack) {
    int count = 0;
    lua_getfield(stack, LUA_REGISTRYINDEX, FILES);
    lua_pushnil(stack);
    while (lua_next(stack, -2)) {
        // Drops the value and leaves the key, which is the file, for lua_next() to go on from.
        lua_pop(stack, 1);
        count += isOpenFile(stack, -1);
    }
    lua_pop(stack, 1);
    return count;
}

// Scripts forget to close their files, and a process has only so many.
bool hasRoomForFile(lua_State* stack) {
    constexpr int MOST = 64;
    // With 63 open the next is allowed; with 64 a full collection comes first, and only then a
    // refusal.
    if (countOpenFiles(stack) < MOST) return true;
    lua_gc(stack, LUA_GCCOLLECT, 0); // closes those that nobody holds any more
    if (countOpenFiles(stack) < MOST) return true;
    lua_pushstring(stack, "Too many open files");
    return false;
}

// A file, or the function of io.lines() that reads one.
void noteOpenFile(lua_State* stack, int result) {
    // The function of io.lines() holds its file as the first upvalue.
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

template <class Change> int change(lua_State* stack, Change change) {
    try {
        change();
        return lua_pushboolean(stack, true), 1;
    } catch (const files::Error& error) {
        lua_pushstring(stack, error.what());
    }
    return failWithMessage(stack);
}

int open(lua_State* stack, files::Use use) {
    // Without a path, as when io.input() gets an open file or nothing, the original function is
    // called directly.
    if (lua_isstring(stack, 1) && (!findPath(stack, 1, use) || !hasRoomForFile(stack)))
        return failWithMessage(stack);
    int results = callOriginal(stack);
    if (results) noteOpenFile(stack, 1);
    return results;
}

bool hasRoomToWrite(lua_State* stack) {
    try {
        files::needRoomToWrite(countBytes(stack));
        return true;
    } catch (const files::Error& error) {
        lua_pushstring(stack, error.what());
        return false;
    }
}

} // namespace

int openFile(lua_State* stack) {
    const std::string_view mode = luaL_optstring(stack, 2, "r");
    if (mode.starts_with('w') && lua_isstring(stack, 1)) files::giveRoom(files::size(lua_tostring(stack, 1)));
    // "r" and "rb" only read; "r+", "w" and "a" ask for the right to write.
    const bool onlyReads = mode.starts_with('r') && mode.find('+') == mode.npos;
    return open(stack, onlyReads ? files::Use::Read : files::Use::Write);
}

int openToRead(lua_State* stack) { return open(stack, files::Use::Read); }
int openToWrite(lua_State* stack) { return open(stack, files::Use::Write); }

int removeFile(lua_State* stack) {
    const char* path = luaL_checkstring(stack, 1);
    return change(stack, [=] { files::isDirectory(path) ? files::removeFolder(path) : files::remove(path); });
}

int renameFile(lua_State* stack) {
    const char *from = luaL_checkstring(stack, 1), *to = luaL_checkstring(stack, 2);
    return change(stack, [=] { files::rename(from, to); });
}

int writeToFile(lua_State* stack) {
    return hasRoomToWrite(stack) ? callOriginal(stack) : failWithMessage(stack);
}

void watchFiles(lua_State* stack) {
    lua_newtable(stack);
    // This second table is the metatable: weak keys let a dropped file be collected, which closes
    // it and takes it out of the count.
    lua_newtable(stack);
    lua_pushstring(stack, "k");
    lua_setfield(stack, -2, "__mode");
    lua_setmetatable(stack, -2);
    lua_setfield(stack, LUA_REGISTRYINDEX, FILES);

    luaL_getmetatable(stack, LUA_FILEHANDLE); // with the methods of files
    lua_getfield(stack, -1, "write");
    // The old method becomes the upvalue of the new one. Files share this metatable, so
    // file:write() asks for room as io.write does.
    lua_pushcclosure(stack, writeToFile, 1);
    lua_setfield(stack, -2, "write");
    lua_pop(stack, 1);
}

} // namespace lua
