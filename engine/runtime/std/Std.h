#pragma once

#include "runtime/reflect.h"

class Std {
  public:
    SCRIPT_NAME("int") static int toInt(double number) { return wholeNumber(number); } // cut toward zero
    static String string(const Value& value) { return value.text(); }
    // The number that leads a text; null and NaN when none does.
    static Value parseInt(const String& text);
    static double parseFloat(const String& text);
    // `type` is a class or an enum. Null is of no type, and an Int is a Float too.
    static bool isOfType(const Value& value, const Value& type);
    static bool is(const Value& value, const Value& type) { return isOfType(value, type); }
    static int random(int below); // 0 up to and without `below`
};
