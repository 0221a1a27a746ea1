#pragma once

#include "runtime/reflect.h"

namespace openfl::errors {

// An error as a value that scripts throw and catch. C++ code:
// raise(make<ArgumentError>("Invalid loop mode")).
class Error : public Object {
  public:
    Error(String message = "", int errorID = 0) : message(message), errorID(errorID) {}
    String message;
    int errorID;
    String toString() const { return message; }
};

class ArgumentError : public Error {
  public:
    ArgumentError(String message = "") : Error(message) {}
};

} // namespace openfl::errors
