/*
 * Connects C++ types with Values. typeOps holds for a type how a place in memory is read as a
 * Value, how it is written from one and which kind it has. Arguments converts what a call was
 * given, and the table structs describe classes, enums and aliases, which add() takes in.
 */
#pragma once

#include "runtime/reflect.h"

// What the generated tables are made of.
namespace tables {

template <class T> constexpr Value::Kind kindOf() {
    // The order matters: bool is integral as well, and a Value can be made from an int, so both
    // are asked about before the wider tests. Null stands for types without one fixed kind.
    if constexpr (std::is_same_v<T, bool>) return Value::Kind::Bool;
    else if constexpr (std::is_integral_v<T>) return Value::Kind::Int;
    else if constexpr (std::is_floating_point_v<T>) return Value::Kind::Float;
    else if constexpr (std::is_same_v<T, String>) return Value::Kind::String;
    else if constexpr (std::is_enum_v<T>) return Value::Kind::EnumValue;
    else if constexpr (std::is_same_v<T, Value>) return Value::Kind::Null;
    else if constexpr (std::is_constructible_v<T, int>) return Value::Kind::Int; // colours
    else return Value::Kind::Null;
}

template <class T> inline constexpr bool isCollection = false;
template <class T> inline constexpr bool isCollection<Array<T>> = true;
template <class K, class V> inline constexpr bool isCollection<Map<K, V>> = true;
template <class T> inline constexpr bool isReference = false;
template <class T> inline constexpr bool isReference<Ref<T>> = true;

// False means that `place` keeps what it had: the value is converted and checked before anything
// is stored.
template <class T> bool write(void* place, const Value& value) {
    if constexpr (std::is_same_v<T, const char*> || std::is_array_v<T>) {
        return false;
    } else if constexpr (std::is_base_of_v<Object, T>) { // a part takes over what the other one holds
        // The contents are copied into the part, which stays at its address. Null is refused, as
        // it has nothing to copy.
        const T* other = From<T*>::value(value);
        if (other) *static_cast<T*>(place) = *other;
        return other;
    } else {
        T taken = From<T>::value(value);
        if constexpr (isCollection<T>)
            if (taken.isNull()) return false;
        // Null itself may be stored, but a value that turned into null during the conversion is
        // refused.
        if constexpr (isReference<T>)
            if (!taken && !value.isNull()) return false;
        *static_cast<T*>(place) = std::move(taken);
        return true;
    }
}

template <class T> inline constexpr TypeOps typeOps = {
    [](const void* place) -> Value {
        // A part is handed out by its own address, not as a copy, so changes made through the
        // Value reach it.
        if constexpr (std::is_base_of_v<Object, T>)
            return const_cast<T*>(static_cast<const T*>(place)); // a part
        else return *static_cast<const T*>(place);
    },
    write<T>,
    kindOf<T>(),
};

// A view: the values stay with the caller and must outlive it.
struct Arguments {
    const Value* values;
    int count;
    bool has(int index) const { return index < count && !values[index].isNull(); }
    template <class T> T get(int index) const {
        return index < count ? From<T>::value(values[index]) : From<T>::value(Value());
    }
    // Null counts as left out. With two arguments, get<int>(2, 5) gives 5, and get<int>(1, 5) does
    // too if the second one is null.
    template <class T> T get(int index, T otherwise) const { return has(index) ? get<T>(index) : otherwise; }
    Value operator[](int index) const { return get<Value>(index); }
};
template <class T> T as(T value) { return value; }            // a declared default in the parameter's type
// A temporary passed in lives only to the end of the full expression, so the reference must not be
// kept longer.
template <class T> T& changeable(T&& value) { return value; } // for parameters that are references

struct ClassTable {
    const char* name;
    const std::type_info* type;
    Member* members;
    int count;
    Ref<Object> (*create)(const Value* arguments, int count);
};
struct EnumTable {
    const char* name;
    const std::type_info* type;
    const char* const* constructors;
    int count;
};
struct AliasTable {
    const char* name;
    const std::type_info* type;
};

// Each file of tables calls this before any other code of the program runs, static constructors included.
void add(const ClassTable* classes, int classCount, const EnumTable* enums, int enumCount,
         const AliasTable* aliases, int aliasCount);

} // namespace tables
