#pragma once

struct lua_State;

namespace lua {

// The standard libraries without what reaches past the game.
void openLibraries(lua_State* stack);

} // namespace lua
