#pragma once

struct lua_State;

namespace lua {

// Held while a script runs, which makes it end when ScriptCall says so.
class Interruptible {
  public:
    explicit Interruptible(lua_State* stack);
    ~Interruptible();
    Interruptible(const Interruptible&) = delete;

  private:
    lua_State* outer;
};

} // namespace lua
