#pragma once

#include <lua.hpp>

// For functions that take the place of a library's own, which they have as their upvalue. Errors of Lua leave
// them at once, so C++ objects live in functions of their own, which leave a message on the stack.
namespace lua {

inline int callOriginal(lua_State* stack) {
    lua_pushvalue(stack, lua_upvalueindex(1));
    lua_insert(stack, 1);
    lua_call(stack, lua_gettop(stack) - 1, LUA_MULTRET);
    return lua_gettop(stack);
}

// Of the texts among the arguments.
inline size_t countBytes(lua_State* stack) {
    size_t bytes = 0;
    for (int i = 1; i <= lua_gettop(stack); ++i)
        if (lua_isstring(stack, i)) bytes += lua_objlen(stack, i);
    return bytes;
}

// Nil and the message that lies on the stack: how the libraries report what fails.
inline int failWithMessage(lua_State* stack) {
    lua_pushnil(stack);
    lua_insert(stack, -2);
    return 2;
}

} // namespace lua
