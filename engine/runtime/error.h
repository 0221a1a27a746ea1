#pragma once

#include "platform/backtrace.h"
#include "runtime/value.h"

#include <exception>

// What scripts and game code throw and catch: any value, whose text form is the message, and the call stack
// where it was raised.
class Error : public std::exception {
  public:
    explicit Error(Value value);
    const char* what() const noexcept override { return message.c_str(); }

    Value value;
    String message;
    platform::Backtrace stack; // where it was raised
};

[[noreturn]] void raise(const Value& value);
