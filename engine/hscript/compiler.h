#pragma once

#include "hscript/code.h"
#include "hscript/syntax.h"

namespace hscript {

// The program as a function without parameters. Throws SyntaxError
// when a function is too large for its registers.
Ref<FunctionCode> compile(const Tree& tree, const String& file);

} // namespace hscript
