#include "runtime/error.h"

static constexpr size_t LONGEST_MESSAGE = 10'000; // for people to read; `value` has the rest

Error::Error(Value value)
    : value(value), message(value.text(LONGEST_MESSAGE)), stack(platform::Backtrace::here()) {}

void raise(const Value& value) {
    Error error(value);
    error.stack = error.stack.from(uintptr_t(__builtin_return_address(0)) - 1); // the caller comes first
    throw error;
}
