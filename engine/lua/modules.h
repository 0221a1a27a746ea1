#pragma once

#include "runtime/text.h"

struct lua_State;

namespace lua {

// load(), dofile(), require() and their kin: code comes as text, and from files of the game's content.
void openModules(lua_State* stack);

// Leaves the file's code as a function on the stack, or the text of the error; gives the status of
// lua_load(). Its errors name the path.
int loadFile(lua_State* stack, const String& path);

} // namespace lua
