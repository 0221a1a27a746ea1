#pragma once

#include "runtime/value.h"

#include <lua.hpp>

// Values cross between scripts and the game by one table, in both directions. Lists and records are copied;
// objects, maps and functions stay on their side.
namespace lua {

// What scripts give. Whole numbers from -1 to 255 come as Int, all others as Float.
Value read(lua_State* stack, int index);

// What the game gives. False, and nothing is pushed, for what has no form in Lua; a log line tells.
bool push(lua_State* stack, const Value& value);

// A string or number; null for everything else, as error values may be.
String textAt(lua_State* stack, int index);

} // namespace lua
