#pragma once

#include "runtime/error.h"

// Every public member of every engine and game class can be reached by name. The tables behind this are written
// by scripts/reflect.py, which reads the class headers: there is no second list to keep.

struct TypeOps { // how a member of some C++ type is read and written as a dynamic value
    Value (*read)(const void* place);
    void (*write)(void* place, const Value& value);
    Value::Kind kind;  // Int, Float and the like for a look at what a text has to be parsed to; Null: anything
};

struct Member {
    enum class Kind : uint8_t { Field, Property, Method, Constant };
    Name name;
    Kind kind;
    bool isStatic;
    uint32_t order;     // of declaration
    ptrdiff_t place;    // a field's distance from its object, or a static's address
    const TypeOps* type;                                          // fields, and the result of a property's getter
    Value (*get)(Object* self);                                   // properties; null: can't be read
    Value (*set)(Object* self, const Value& value);               // properties; null: can't be written
    Value (*call)(Object* self, const Value* arguments, int count); // methods
};

class Class {
  public:
    String name;         // "flixel.FlxSprite"
    const Class* base = nullptr;
    Ref<Object> (*create)(const Value* arguments, int count) = nullptr; // null: abstract or static only

    const Member* find(Name name) const;       // instance members, own and inherited
    const Member* findStatic(Name name) const; // own statics
    Array<String> fields(bool withMethods) const; // own ones in declaration order, then those of the bases

    static const Class* resolve(const String& fullName); // null when unknown
    static Array<String> all();
};

class Enum {
  public:
    String name;
    Array<String> constructors; // in order
    Value value(int index) const;
    Value value(Name name, const Array<>& parameters = nullptr) const; // null when unknown
    static const Enum* resolve(const String& fullName);
};

class EnumValueBody final : public Counted {
  public:
    const Enum* type;
    int index;
    Array<> parameters = nullptr;
};

// The one road to members, for scripts, tweens, bars and option rows. `object` may be any value: objects, records,
// classes (statics), lists, maps and texts all answer by name.
Value getProperty(const Value& object, Name name);                      // getters run; null when missing
Value setProperty(const Value& object, Name name, const Value& value);  // setters run; gives their result
Value getField(const Value& object, Name name);                         // stored values only
Value setField(const Value& object, Name name, const Value& value);
bool hasField(const Value& object, Name name);
Value callMethod(const Value& object, Name name, const Value* arguments, int count);
template <class... Arguments> Value callMethod(const Value& object, Name name, const Arguments&... arguments) {
    const Value values[sizeof...(arguments) + 1] = {Value(arguments)...};
    return callMethod(object, name, values, sizeof...(arguments));
}
// The kind that a member takes: what a typed-in text has to be parsed to. Null when it takes anything.
Value::Kind kindOfProperty(const Value& object, Name name);

// Reads and writes "boyfriend.scale.x" below an object, arrays by "[0]".
// Remembers where a member was found: for places that ask the same name every frame.
class MemberSite {
  public:
    explicit MemberSite(Name name) : name(name) {}
    Value get(const Value& object);
    Value set(const Value& object, const Value& value);
    Value call(const Value& object, const Value* arguments, int count);
    const Name name;

  private:
    const Member* find(Object* object);
    const Class* seen = nullptr;
    const Member* member = nullptr;
};

// ---- for the generated tables ----

template <class T> constexpr Value::Kind kindOf() {
    if constexpr (std::is_same_v<T, bool>) return Value::Kind::Bool;
    else if constexpr (std::is_same_v<T, int>) return Value::Kind::Int;
    else if constexpr (std::is_same_v<T, double>) return Value::Kind::Float;
    else if constexpr (std::is_same_v<T, String>) return Value::Kind::String;
    else if constexpr (std::is_enum_v<T>) return Value::Kind::EnumValue;
    else return Value::Kind::Null;
}
template <class T>
inline constexpr TypeOps typeOps = {
    [](const void* place) -> Value {
        if constexpr (std::is_base_of_v<Object, T>) return const_cast<T*>(static_cast<const T*>(place)); // a part
        else return *static_cast<const T*>(place);
    },
    [](void* place, const Value& value) {
        if constexpr (!std::is_base_of_v<Object, T> && !std::is_const_v<T>) *static_cast<T*>(place) = From<T>::value(value);
    },
    kindOf<T>(),
};

struct ClassTable {
    const char* name;
    const std::type_info* type;
    const std::type_info* base; // null: none
    const Member* members;
    int count;
    Ref<Object> (*create)(const Value* arguments, int count);
};
struct EnumTable {
    const char* name;
    const std::type_info* type;
    const char* const* constructors;
    int count;
};
void registerClasses(const ClassTable* classes, int classCount, const EnumTable* enums, int enumCount);
