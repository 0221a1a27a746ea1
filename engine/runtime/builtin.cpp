#include "runtime/builtin.h"

const Class* builtinClass(Value::Kind) { return nullptr; }
