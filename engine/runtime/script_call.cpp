#include "runtime/script_call.h"

#include "runtime/error.h"

ScriptCall::ScriptCall() {
    if (depth == DEEPEST) raise("Scripts call each other too deeply");
    ++depth;
}
