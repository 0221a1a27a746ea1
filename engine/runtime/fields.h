#pragma once

#include "runtime/error.h"
#include "runtime/std/Std.h"

#include <cmath>

// Records and lists of a known shape, with fields that the compiler checks:
//
//     struct Cake : Record {
//         FIELD(String, filling);
//         FIELD(double, layers, 3); // 3 when it is missing
//     };
//     Cake cake{readRecord("cake.json")};
//     cake.layers = cake.layers + 1;
//
// Such a handle holds the record itself. What isn't named here stays in it, in its place.

template <class T, class... Otherwise> T readAs(const Value& value, const Otherwise&... otherwise) {
    if (value.isNull()) return T(otherwise...);
    if constexpr (std::is_arithmetic_v<T> && !std::is_same_v<T, bool>) {
        if (value.isText()) { // some editors write numbers so
            const double number = Std::parseFloat(value.toText());
            return std::isnan(number) ? T(otherwise...) : Value(number).to<T>();
        }
    }
    T result = value.to<T>();
    if constexpr (requires { result.isNull(); })
        if (result.isNull()) return T(otherwise...); // a list is wanted and a number is there
    return result;
}

#define FIELD(type, name, ...)                                                                               \
    PROPERTY(type, name);                                                                                    \
    type get_##name() const { return readAs<type>(get(key_##name()) __VA_OPT__(, ) __VA_ARGS__); }           \
    void set_##name(type value) { set(key_##name(), value); }                                                \
    static Name key_##name() {                                                                               \
        static const Name key = #name;                                                                       \
        return key;                                                                                          \
    }                                                                                                        \
    static_assert(true)

// The same for lists whose places have a meaning: struct Pair : Array<> { ITEM(0, double, x); … };
#define ITEM(index, type, name)                                                                              \
    PROPERTY(type, name);                                                                                    \
    type get_##name() const { return readAs<type>((*this)[index]); }                                         \
    void set_##name(type value) { set(index, value); }                                                       \
    static_assert(true)

template <std::derived_from<Record> T> struct From<T> {
    static T value(const Value& value) { return T{value.to<Record>()}; }
};
template <std::derived_from<Array<>> T> struct From<T> {
    static T value(const Value& value) { return T{value.to<Array<>>()}; }
};
