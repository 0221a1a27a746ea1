#pragma once

#include "prelude.h"

// Stands for a play state whose scripts have an answer.
class AnsweringScreen : public FlxState {
  public:
    int lua = 0, haxe = 0;
    String asked;
    Value callOnLuas(String event, Array<> arguments) {
        asked = event + " " + arguments.join(",");
        return lua;
    }
    Value callOnHaxes(String event, Array<> arguments) { return haxe; }
};
