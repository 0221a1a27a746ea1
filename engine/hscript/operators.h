#pragma once

#include "hscript/syntax.h"

#include <optional>

// What the operators of the language do with any two values.
namespace hscript {

Value add(const Value& a, const Value& b);
Value subtract(const Value& a, const Value& b);
Value multiply(const Value& a, const Value& b);
inline Value divide(const Value& a, const Value& b) { return a.toFloat() / b.toFloat(); }
Value modulo(const Value& a, const Value& b); // raises an error for whole numbers and 0
Value negate(const Value& value);
bool isLess(const Value& a, const Value& b);
bool isLessOrEqual(const Value& a, const Value& b);

// `place` plus `more`. A text that only `place` holds grows where it is.
void extend(Value& place, const Value& more);

// The same with a place for the result, which may be that of `a`.
void addInto(Value& result, const Value& a, const Value& b);
void subtractInto(Value& result, const Value& a, const Value& b);
void multiplyInto(Value& result, const Value& a, const Value& b);

// The value of an operator with two constants, when it has one.
std::optional<Value> calculate(Syntax operation, const Value& a, const Value& b);

} // namespace hscript
