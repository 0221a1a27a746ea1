#include "runtime/error.h"

Error::Error(Value value) : value(value), message(value.text()), stack(platform::Backtrace::here()) {}

void raise(const Value& value) { throw Error(value); }
