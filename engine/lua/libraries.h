#pragma once

#include "runtime/text.h"

#include <lua.hpp>

namespace lua {

// The standard libraries without what reaches past the game.
void openLibraries(lua_State* stack);

// Leaves the file's code as a function on the stack, or the text of the error; gives the status of
// lua_load(). Its errors name the path.
int loadFile(lua_State* stack, const String& path);

} // namespace lua
