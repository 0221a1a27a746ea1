#include "lua/State.h"

#include "lua/interruptible.h"
#include "lua/libraries.h"
#include "lua/modules.h"
#include "platform/files/door.h"
#include "runtime/error.h"
#include "runtime/script_call.h"
#include "runtime/script_rights.h"

#include <cstdlib>

namespace lua {

// Errors of scripts leave functions in a way that the address sanitizer, if it is built in, doesn't notice: it
// would take what they had on the program's stack for theirs.
extern "C" [[gnu::weak]] void __asan_unpoison_memory_region(const volatile void* start, size_t size);
static void forgetLeftFrames(size_t below) {
    const char* here = static_cast<const char*>(__builtin_frame_address(0));
    if (__asan_unpoison_memory_region) __asan_unpoison_memory_region(here - below, below);
}

constexpr size_t MOST_MEMORY = 256 << 20; // bytes of one script

static void pushText(lua_State* stack, const String& text) {
    lua_pushlstring(stack, text.view().data(), text.view().size());
}

static int statesOpen = 0;

void* State::allocate(void* state, void* block, size_t before, size_t after) {
    State& owner = *static_cast<State*>(state);
    // Functions of the game always get their memory: they can't be ended by an error in the middle.
    if (after > before && owner.inScript && owner.used + (after - before) > MOST_MEMORY) return nullptr;
    owner.used += after - before;
    after > before ? Room::take(after - before) : Room::give(before - after);
    if (after) return std::realloc(block, after);
    std::free(block);
    return nullptr;
}

State& State::of(lua_State* stack) {
    void* state;
    lua_getallocf(stack, &state);
    return *static_cast<State*>(state);
}

bool State::isAmongItsOwn() const {
    const std::string* asking = platform::files::scriptHome;
    return !asking || !home || *asking == *home;
}

// LuaJIT's compiler stays off: compiled loops can't be interrupted, and scripts mostly call functions of the
// game, which it doesn't compile.
State::State(Object& host) : host(host), stack(lua_newstate(allocate, this)) {
    if (!stack) raise("No memory for a script");
    constexpr int MOST = 500;
    if (statesOpen == MOST) { // each holds a file open, and scripts can start more of them
        lua_close(stack);
        raise("There are too many scripts");
    }
    ++statesOpen;
    openLibraries(stack);
}

State::~State() {
    lua_close(stack);
    --statesOpen;
}

// Held while a script runs.
class Running {
  public:
    Running(State& state, const std::string* home)
        : rights({ScriptRights::Of::Script, home}), state(&state), stack(state.stack),
          wasInScript(state.inScript) {}
    ~Running() {
        state->stack = stack;
        state->inScript = wasInScript;
    }
    Running(const Running&) = delete;

  private:
    ScriptCall nesting;
    ScriptRights rights;
    Ref<State> state;
    lua_State* stack;
    bool wasInScript;
};

State::Outcome State::run(int argumentCount, int resultCount) {
    lua_State* stack = this->stack; // a coroutine may take its place meanwhile
    int status;
    {
        Interruptible call(stack);
        inScript = true;
        status = lua_pcall(stack, argumentCount, resultCount, 0);
        forgetLeftFrames(64 << 20);
        inScript = false;
    }
    Outcome outcome{.status = status, .type = LUA_TFUNCTION};
    if (status) outcome.value = textAt(stack, -1);
    else if (resultCount) outcome.value = read(stack, -1);
    if (outcome.status && outcome.value == "stack overflow")
        outcome.value = path + ": stack overflow"; // has no place
    lua_pop(stack, status ? 1 : resultCount);
    if (status == LUA_ERRMEM) {
        lua_gc(stack, LUA_GCCOLLECT, 0);
        outcome.value = path + ": " + ScriptCall::TOO_MUCH;
    }
    return outcome;
}

State::Outcome State::load(const String& path) {
    this->path = path;
    home = platform::files::homeOf(path.view());
    Running running(*this, home);
    if (int status = loadFile(stack, path)) {
        Outcome failure{.status = status, .value = textAt(stack, -1)};
        lua_pop(stack, 1);
        return failure;
    }
    return run(0, 0);
}

State::Outcome State::call(const String& function, const Array<>& arguments) {
    constexpr int MOST_ARGUMENTS = 250;
    pushText(stack, function);
    lua_rawget(stack, LUA_GLOBALSINDEX);
    if (int type = lua_type(stack, -1); type != LUA_TFUNCTION) {
        lua_pop(stack, 1);
        return {.type = type};
    }
    int count = arguments.isNull() ? 0 : std::min<int>(arguments.length, MOST_ARGUMENTS);
    try {
        // Functions of the game act for the script that calls them here by name.
        Running running(*this, lua_iscfunction(stack, -1) ? nullptr : home);
        for (int i = 0; i < count; ++i)
            if (!push(stack, arguments[i])) lua_pushnil(stack);
        return run(count, 1);
    } catch (const Error& error) { // too many calls inside each other
        lua_pop(stack, 1);
        return {.status = LUA_ERRRUN, .type = LUA_TFUNCTION, .value = error.message};
    }
}

Value State::get(const String& variable) {
    pushText(stack, variable);
    lua_rawget(stack, LUA_GLOBALSINDEX);
    Value value = read(stack, -1);
    lua_pop(stack, 1);
    return value;
}

void State::set(const String& variable, const Value& value) {
    pushText(stack, variable);
    if (push(stack, value)) lua_rawset(stack, LUA_GLOBALSINDEX);
    else lua_pop(stack, 1);
}

// Runs code of the game that a script has called. False with the text of an error on the stack: it must be
// raised where no C++ object is alive any more.
template <class Action> bool State::enterGame(lua_State* stack, Action action) {
    forgetLeftFrames(256 << 10);
    State& state = of(stack);
    struct Inside {
        State& state;
        lua_State* before;
        ~Inside() { state.stack = before, state.inScript = true; }
    } inside{state, std::exchange(state.stack, stack)};
    state.inScript = false;
    try {
        action(state);
        return true;
    } catch (const std::exception& error) {
        luaL_where(stack, 1);
        if (lua_objlen(stack, -1) == 0) { // after "return f()" Lua has forgotten the line
            lua_pop(stack, 1);
            pushText(stack, state.path + ": ");
        }
        lua_pushstring(stack, error.what());
        lua_concat(stack, 2);
        return false;
    }
}

constexpr int ROOM = 600; // places on the stack that code of the game can use without a look

int State::callNamed(lua_State* stack) {
    constexpr int MOST_ARGUMENTS = 8;
    luaL_checkstack(stack, ROOM, nullptr);
    if (lua_gettop(stack) > MOST_ARGUMENTS) return luaL_error(stack, "> 5 arguments is not supported");
    auto* function = static_cast<const NamedFunction*>(lua_touserdata(stack, lua_upvalueindex(1)));
    bool isDone = enterGame(stack, [=](State& state) { function->call(stack, state.host); });
    return isDone ? 1 : lua_error(stack);
}

int State::callOwn(lua_State* stack) {
    luaL_checkstack(stack, ROOM, nullptr);
    auto* function = static_cast<const Function*>(lua_touserdata(stack, lua_upvalueindex(1)));
    bool isDone = enterGame(stack, [=](State&) {
        Array<> arguments;
        for (int i = 1; i <= lua_gettop(stack); ++i) arguments.push(read(stack, i));
        if (!push(stack, function->call(arguments))) lua_pushnil(stack);
    });
    return isDone ? 1 : lua_error(stack);
}

void State::addClosure(const char* name, const void* function, lua_CFunction entry) {
    lua_pushstring(stack, name);
    lua_pushlightuserdata(stack, const_cast<void*>(function));
    lua_pushcclosure(stack, entry, 1);
    lua_rawset(stack, LUA_GLOBALSINDEX);
}

void State::add(const NamedFunction& function) { addClosure(function.name, &function, callNamed); }

void State::add(const String& name, Function function) {
    Function& place = own[name.std()];
    place = function;
    addClosure(name.c_str(), &place, callOwn);
}

void State::remove(const String& name) {
    if (auto found = own.find(name.std()); found != own.end()) found->second = nullptr;
    set(name, nullptr);
}

} // namespace lua
