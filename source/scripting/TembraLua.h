#pragma once

#include "prelude.h"

// A running Lua script of the play state.
class TembraLua : public Object {
  public:
    explicit TembraLua(String script); // runs the file and calls its "onCreate"

    // Answers to hooks
    inline static Value Function_Stop = 1;     // the game leaves out what it would do next
    inline static Value Function_Continue = 0; // also of a script without that hook
    inline static Value Function_StopLua = 2;  // later scripts don't hear of the hook
    inline static Value hscript;               // runs the Haxe-syntax code in all Lua scripts

    String scriptName = ""; // its path

    Value call(String function, Array<> arguments);
    void set(String variable, Value value);
    void stop();
};
