#pragma once

#include "runtime/reflect.h"

// The classes of the values that are no objects: texts, lists and maps answer to their methods by name, and
// scripts test and make values with the classes themselves. Null for kinds without one.
const Class* builtinClass(Value::Kind kind);

// Whether the value counts as an instance of a class that is not an object's: Float takes an Int too, and the
// four kinds of maps take only their own.
bool isBuiltinInstance(const Value& value, const Class* type);

Value createBuiltin(const Class* type); // an empty list or map; null for all other classes
