/*
 * Computes the operators of scripts for values of any kind. Two whole numbers give an int that
 * wraps around, other numbers go through double, and texts are joined and compared by their
 * characters. The functions ending in Into store their result in a given place, where extend lets
 * a text grow. calculate serves operators whose two sides are already known.
 */
#include "hscript/operators.h"

#include "runtime/error.h"

#include <cmath>
#include <limits>

namespace hscript {

// Null counts as 0 and a Bool as 0 or 1: all of these give whole numbers.
static bool isWhole(const Value& value) { return value.kind() <= Value::Kind::Int; }
// Both tests go by the order of Value::Kind: Null, Bool and Int have to stand before Float, and
// all other kinds behind it.
static bool isNumeric(const Value& value) { return value.kind() <= Value::Kind::Float; }

template <class Whole, class Float>
static Value arithmetic(const Value& a, const Value& b, Whole whole, Float number) {
    // Unsigned, because only there an overflow wraps around.
    if (isWhole(a) && isWhole(b)) return int(whole(unsigned(a.toInt()), unsigned(b.toInt())));
    return number(a.toFloat(), b.toFloat());
}

Value add(const Value& a, const Value& b) {
    // One side that is no number makes a text of both: 1 + "a" gives "1a", but null + 1 gives 1.
    if (!isNumeric(a) || !isNumeric(b)) return a.text() + b.text();
    return arithmetic(a, b, std::plus<unsigned>(), std::plus<double>());
}
Value subtract(const Value& a, const Value& b) {
    return arithmetic(a, b, std::minus<unsigned>(), std::minus<double>());
}
Value multiply(const Value& a, const Value& b) {
    return arithmetic(a, b, std::multiplies<unsigned>(), std::multiplies<double>());
}

Value modulo(const Value& a, const Value& b) {
    if (!isWhole(a) || !isWhole(b)) return std::fmod(a.toFloat(), b.toFloat());
    int divisor = b.toInt();
    if (divisor == 0) raise("Mod by 0 Error.");
    return divisor == -1 ? 0 : a.toInt() % divisor; // the lowest number % -1 would trap
}

Value negate(const Value& value) {
    return isWhole(value) ? Value(int(0u - unsigned(value.toInt()))) : Value(-value.toFloat());
}

// Texts by their characters, everything else as numbers. What is no number is neither less nor more.
static double forComparison(const Value& value) {
    return isNumeric(value) ? value.toFloat() : std::numeric_limits<double>::quiet_NaN();
}
bool isLess(const Value& a, const Value& b) {
    if (a.isText() && b.isText()) return a.to<String>() < b.to<String>();
    return forComparison(a) < forComparison(b);
}
bool isLessOrEqual(const Value& a, const Value& b) {
    // Turning the test around works for texts, which always have an order. For numbers it would
    // make NaN <= 1 true.
    if (a.isText() && b.isText()) return !(b.to<String>() < a.to<String>());
    return forComparison(a) <= forComparison(b);
}

void extend(Value& place, const Value& more) {
    if (!place.isText()) {
        place = add(place, more);
        return;
    }
    // `more` may be `place` itself, as in s += s, so its text is taken before the place is
    // cleared.
    String text = place.to<String>(), added = more.text();
    place = nullptr; // or it would be a second holder
    text.append(added.view());
    place = text;
}

void addInto(Value& result, const Value& a, const Value& b) {
    if (&result == &a) extend(result, b);
    else result = add(a, b);
}
void subtractInto(Value& result, const Value& a, const Value& b) { result = subtract(a, b); }
void multiplyInto(Value& result, const Value& a, const Value& b) { result = multiply(a, b); }

std::optional<Value> calculate(Syntax operation, const Value& a, const Value& b) {
    switch (operation) {
    case Syntax::Add: return add(a, b);
    case Syntax::Subtract: return subtract(a, b);
    case Syntax::Multiply: return multiply(a, b);
    case Syntax::Divide: return divide(a, b);
    // The mask keeps the count within 0 to 31, as C++ leaves larger shifts undefined: 1 << 33
    // gives 2.
    case Syntax::ShiftLeft: return int(unsigned(a.toInt()) << (b.toInt() & 31));
    case Syntax::ShiftRight: return a.toInt() >> (b.toInt() & 31);
    case Syntax::ShiftRightUnsigned: return int(unsigned(a.toInt()) >> (b.toInt() & 31));
    case Syntax::And: return a.toInt() & b.toInt();
    case Syntax::Or: return a.toInt() | b.toInt();
    case Syntax::Xor: return a.toInt() ^ b.toInt();
    default: return std::nullopt;
    }
}

} // namespace hscript
