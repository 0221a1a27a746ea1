#pragma once

#include "lua/functions.h"

#include <map>

namespace lua {

// A running script: one LuaJIT state, boxed in. Scripts come with downloaded mods, so they see only files of
// the game's content, start no programs and load no native code; they may use so much memory and so much
// time, and their errors end nothing but their own call.
//
// Calls may nest: a function of the game that a script calls may call this script again, or let go of the
// state, which then closes when its last call has returned.
class State : public Object {
  public:
    // `host`: the object that functions of the game act for. It outlives the state.
    explicit State(Object& host);
    ~State() override;

    struct Outcome {
        int status = 0; // of lua_pcall(): 0 for success
        int type = 0; // of what stands under the name of the function: nothing else than a function is called
        Value value;  // the first result, or the text of the error, null when it has none
    };
    Outcome load(const String& path); // runs the file from its top
    Outcome call(const String& function, const Array<>& arguments);

    Value get(const String& variable);
    void set(const String& variable,
             const Value& value); // leaves it as it was when the value has no form in Lua

    void add(const NamedFunction& function);
    void add(const String& name, Function function); // the script's own
    void remove(const String& name);

    static State& of(lua_State* stack); // of a coroutine too
    // Whether the script itself is at work here, or one of the same mod, and not another that calls it by name.
    bool isAmongItsOwn() const;

  private:
    friend class Running;
    Outcome run(int argumentCount, int resultCount);
    void addClosure(const char* name, const void* function, lua_CFunction entry);
    template <class Action> static bool enterGame(lua_State* stack, Action action);
    static int callNamed(lua_State* stack);
    static int callOwn(lua_State* stack);
    static void* allocate(void* state, void* block, size_t before, size_t after);

    Object& host;
    String path;                         // of the script
    const std::string* home = nullptr;   // what belongs to it, see the door of files
    std::map<std::string, Function> own; // places stay: closures of the script point at them
    size_t used = 0;                     // bytes
    bool inScript = false;               // now, rather than in a function of the game that it has called
    lua_State* stack; // in use now: the main one, or that of a coroutine which called the game
};

} // namespace lua
