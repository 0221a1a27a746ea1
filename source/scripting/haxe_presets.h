#pragma once

#include "hscript/interp.h"
#include "prelude.h"

// What Haxe-syntax code knows without an import.

namespace kavo {
class TembraHX;
}

// For all code: the classes that it mostly needs, `game`, and the variables that scripts share.
void presetForAll(hscript::Interp::Variables variables);
// For script files: more classes and functions, constants, and `emptyHook` for each hook.
void presetForScripts(kavo::TembraHX& script);
extern const Function emptyHook;
