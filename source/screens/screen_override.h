#pragma once

#include "prelude.h"

// Screens that no mod may replace.
class StaticThingVSCWarningGetterArounder {
  public:
    static Array<const Class*> deniedStates; // a subclass of one of them may be replaced
};

// Endings of Haxe-syntax scripts, in the order in which they are looked for.
inline Array<String> scriptFileTypes = {"mtt", "hscript", "hsc", "hxs", "hx"};

// A screen that runs a mod's script in place of this one; null when no mod has one.
Ref<FlxState> overrideOf(const FlxState& screen);
