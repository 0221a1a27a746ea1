#include "runtime/error.h"

Error::Error(Value value) : value(value), message(value.text()) {}

void raise(const Value& value) { throw Error(value); }
