#include "lua/interruptible.h"

#include "runtime/script_call.h"

#include <lua.hpp>

namespace lua {

static std::atomic<lua_State*> running; // the innermost script

// Raised at every instruction, so that no pcall() of the script holds it up.
static void stop(lua_State* stack, lua_Debug*) {
    luaL_where(stack, 0); // the running function: luaL_error() names its caller, which is the game
    lua_pushstring(stack, ScriptCall::why());
    lua_concat(stack, 2);
    lua_error(stack);
}
static void stopAlways(lua_State* stack) { lua_sethook(stack, stop, LUA_MASKCOUNT, 1); }

Interruptible::Interruptible(lua_State* stack) : outer(running) {
    ScriptCall::interrupt = [] {
        if (lua_State* stack = running) stopAlways(stack);
    };
    running = stack;
}

Interruptible::~Interruptible() {
    lua_State* stack = running;
    running = outer;
    if (!ScriptCall::mustEnd) return;
    lua_sethook(stack, nullptr, 0, 0);
    if (outer) stopAlways(outer); // the whole chain of calls goes
}

} // namespace lua
