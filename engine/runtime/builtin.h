#pragma once

#include "runtime/reflect.h"

// The classes of the values that are no objects: their methods answer by name too, and scripts test and make
// values with them. Null for kinds without one.
const Class* builtinClass(Value::Kind kind);
