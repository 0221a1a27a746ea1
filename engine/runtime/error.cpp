#include "runtime/error.h"

Error::Error(Value value) : value(value), message(value.text()), stack(platform::Backtrace::here()) {}

void raise(const Value& value) {
    Error error(value);
    error.stack = error.stack.from(uintptr_t(__builtin_return_address(0)) - 1); // the caller comes first
    throw error;
}
