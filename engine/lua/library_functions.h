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

// Nil and the message that lies on the stack: how the libraries report what fails.
inline int failWithMessage(lua_State* stack) {
    lua_pushnil(stack);
    lua_insert(stack, -2);
    return 2;
}

} // namespace lua
