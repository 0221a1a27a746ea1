#pragma once

#include "hscript/interp.h"
#include "prelude.h"

// Runs the Haxe-syntax code that Lua scripts bring as text. All of one song share it, with everything that
// their code defines.
class HScript : public Object {
  public:
    HScript();

    Ref<hscript::Interp> interp = make<hscript::Interp>();
    inline static Ref<hscript::Parser> parser;
    READ_PROPERTY(hscript::Interp::Variables, variables);
    hscript::Interp::Variables get_variables() const { return interp->variables; }

    Value execute(String code); // errors are the caller's, and name the line
};
