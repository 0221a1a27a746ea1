#pragma once

struct lua_State;

namespace lua {

// string.find, match, gmatch and gsub as the language has them, but in a form that ends when ScriptCall says
// so: some patterns try every way to cut a text, which takes years.
void openPatterns(lua_State* stack);

} // namespace lua
