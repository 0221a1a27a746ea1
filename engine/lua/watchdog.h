#pragma once

#include <atomic>

struct lua_State;

namespace lua {

// Held while a script runs. One that keeps the game waiting for many seconds, as an endless loop does, is
// ended by an error. What counts is the work of the processor: time in which the player reads a message box
// is free.
class Watch {
  public:
    explicit Watch(lua_State* stack);
    ~Watch();
    Watch(const Watch&) = delete;
    static std::atomic<double> longest; // seconds

  private:
    lua_State* outer;
};

} // namespace lua
