#pragma once

#include "runtime/value.h"

namespace haxe {

class Json {
  public:
    // Records, lists and plain values, all of which can be changed. The order of keys stays. Numbers without
    // point and exponent are Ints where they fit, all others Floats. Takes a byte-order mark and raw control
    // characters inside texts; any other fault raises an error that names its line.
    static Value parse(const String& text);

    // Without `indent` there is no white space at all; with it each member and element has its own line.
    // `replacer(key, value)` may give another value to write.
    static String stringify(const Value& value, const Function& replacer = nullptr,
                            const String& indent = nullptr);

    HIDDEN static void appendQuoted(std::string& out, std::string_view text);
    HIDDEN static constexpr int DEEPEST =
        500; // levels; a structure that contains itself ends there with an error
};

} // namespace haxe
