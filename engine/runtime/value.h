#pragma once

#include "runtime/container.h"
#include "runtime/text.h"

#include <cmath>
#include <concepts>
#include <typeinfo>

class Class;
class Enum;
class EnumValueBody;
class ArrayBody;
class MapBody;
class RecordBody;
class FunctionBody;
template <class K, class V = Value> class Map;
class Record;
class Function;

// The registered class and enum of a C++ type; null when it has none.
const Class* findClass(const std::type_info& type);
const Enum* findEnum(const std::type_info& type);
template <class T> const Class* classFor() {
    static const Class* found = findClass(typeid(T));
    return found;
}
template <class T> const Enum* enumFor() {
    static const Enum* found = findEnum(typeid(T));
    return found;
}

// The one dynamic value: what scripts, JSON, the save file, tweens and by-name access pass around.
// Int (32 bits, wrapping) and Float are kept apart. Arrays, maps, records and objects are shared by reference.
class Value {
  public:
    enum class Kind : uint8_t {
        Null, Bool, Int, Float,
        String, Array, Map, Record, Function, Object, EnumValue, // counted
        Class, Enum,                                             // live as long as the program
    };

    Value() = default;
    Value(std::nullptr_t) {}
    Value(std::same_as<bool> auto flag) : kind_(Kind::Bool) { data.bits = flag; }
    Value(int number) : kind_(Kind::Int) { data.bits = number; }
    Value(unsigned number) : Value(int(number)) {} // 0xFFAA0000 is a colour
    Value(int64_t number) : Value(double(number)) {
        if (number == int(number)) *this = int(number);
    }
    Value(double number) : kind_(Kind::Float) { data.number = number; }
    Value(const char* text) : Value(::String(text)) {}
    Value(std::string_view text) : Value(::String(text)) {}
    Value(const std::string& text) : Value(::String(text)) {}
    Value(const ::String& text) : Value(Kind::String, text.getBody()) {}
    template <class T> Value(const ::Array<T>& list);
    template <class K, class V> Value(const ::Map<K, V>& map);
    Value(const ::Record& record);
    Value(const ::Function& function);
    template <class Result, class... Parameters> Value(Result (*function)(Parameters...));
    template <class T> Value(const Ref<T>& object) : Value(Kind::Object, static_cast<const Counted*>(object.get())) {}
    template <std::derived_from<Object> T> Value(T* object) : Value(Kind::Object, static_cast<const Counted*>(object)) {}
    Value(const ::Class* type) : kind_(type ? Kind::Class : Kind::Null) { data.type = type; }
    Value(const ::Enum* type) : kind_(type ? Kind::Enum : Kind::Null) { data.enumType = type; }
    template <class E>
        requires std::is_enum_v<E>
    Value(E value) : Value(ofEnum(enumFor<E>(), int(value))) {}
    Value(Kind kind, const Counted* body) : kind_(body ? kind : Kind::Null) {
        data.body = const_cast<Counted*>(body);
        hold();
    }

    Value(const Value& other) : kind_(other.kind_), data(other.data) { hold(); }
    Value(Value&& other) noexcept : kind_(other.kind_), data(other.data) { other.kind_ = Kind::Null; }
    Value& operator=(Value other) noexcept {
        std::swap(kind_, other.kind_);
        std::swap(data, other.data);
        return *this;
    }
    ~Value() {
        if (isCounted()) data.body->release();
    }

    Kind kind() const { return kind_; }
    bool isNull() const { return kind_ == Kind::Null; }
    bool isNumber() const { return kind_ == Kind::Int || kind_ == Kind::Float; }
    bool isText() const { return kind_ == Kind::String; }
    bool isObject() const { return kind_ == Kind::Object; }
    bool isFunction() const { return kind_ == Kind::Function; }

    // Converted as by a typed field: to<int>(), to<String>(), to<Ref<FlxSprite>>(), to<Array<int>>().
    // Never fails: what doesn't fit becomes false, 0 or null.
    template <class T> T to() const;

    // The text form: what `trace` prints and what joining adds. Lists and maps end soon after so many bytes.
    ::String text(size_t longest = 16 << 20) const;

    // Int and Float by value, texts by content, everything else by identity.
    friend bool operator==(const Value& a, const Value& b) { return equals(a, b); }
    friend bool operator==(const Value& a, std::nullptr_t) { return a.isNull(); }

    // Only right after a look at kind().
    bool rawBool() const { return data.flag; }
    int rawInt() const { return data.whole; }
    double rawFloat() const { return data.number; }
    Counted* rawBody() const { return data.body; }
    Object* rawObject() const { return static_cast<Object*>(data.body); }
    const ::Class* rawClass() const { return data.type; }
    const ::Enum* rawEnum() const { return data.enumType; }

    bool toBool() const;
    int toInt() const;
    double toFloat() const {
        return kind_ == Kind::Float ? data.number : kind_ == Kind::Int ? data.whole : kind_ == Kind::Bool ? data.flag : 0;
    }
    ::String toText() const { return isNull() ? ::String() : text(); }

  private:
    static Value ofEnum(const ::Enum* type, int index); // a plain Int when the enum is not registered
    static bool equals(const Value& a, const Value& b);
    bool isCounted() const { return kind_ >= Kind::String && kind_ <= Kind::EnumValue; }
    void hold() const {
        if (isCounted()) data.body->retain();
    }

    Kind kind_ = Kind::Null;
    union {
        int64_t bits; // flags and whole numbers are written in full: a copy would have to wait for a partial write
        bool flag;
        int whole;
        double number;
        Counted* body;
        const ::Class* type;
        const ::Enum* enumType;
    } data = {.number = 0};
};

// A number cut toward zero; beyond 32 bits the low bits stay, so a colour that arrives as a Float is the colour.
int wholeNumber(double number);

// Never null: an object of an unregistered class counts as one of its nearest base. An object begins with the
// pointer to its virtual functions, which tells its class; while a base constructor runs, that is the base.
inline const Class* classOf(const Object* object) {
    struct Seen {
        const void* functions;
        const Class* type;
    };
    static Seen cache[1024];
    const Class* findClassOf(const Object* object);
    const void* functions = *reinterpret_cast<const void* const*>(object);
    Seen& seen = cache[reinterpret_cast<uintptr_t>(functions) / 16 % std::size(cache)];
    if (seen.functions != functions) [[unlikely]]
        seen = {functions, findClassOf(object)};
    return seen.type;
}
bool isSubclass(const Class* type, const Class* base);

// The object as T, or null.
template <class T> T* objectAs(const Value& value) {
    if (value.kind() != Value::Kind::Object) return nullptr;
    Object* object = value.rawObject();
    if (const Class* wanted = classFor<T>()) return isSubclass(classOf(object), wanted) ? static_cast<T*>(object) : nullptr;
    return dynamic_cast<T*>(object);
}

int enumIndex(const Value& value, const Enum* type); // 0 when it is no value of that enum

// How a C++ type takes a dynamic value. Lists, maps, records and functions add theirs in their own headers.
// A type that scripts know as an Int, like a colour, has a constructor from int and an `operator Value()`.
template <class T> struct From {
    static T value(const Value& value) {
        static_assert(std::is_constructible_v<T, int> || std::is_enum_v<T>, "no conversion from a dynamic value");
        if constexpr (std::is_enum_v<T>) return T(enumIndex(value, enumFor<T>()));
        else if constexpr (std::is_floating_point_v<T>) return T(value.toFloat());
        else if constexpr (std::is_integral_v<T> && sizeof(T) > sizeof(int))
            return T(std::abs(value.toFloat()) < 9e18 ? value.toFloat() : 0);
        else return T(value.toInt());
    }
};
template <> struct From<Value> { static const Value& value(const Value& value) { return value; } };
template <> struct From<bool> { static bool value(const Value& value) { return value.toBool(); } };
template <> struct From<int> { static int value(const Value& value) { return value.toInt(); } };
template <> struct From<double> { static double value(const Value& value) { return value.toFloat(); } };
template <> struct From<String> { static String value(const Value& value) { return value.toText(); } };
template <class T> struct From<Ref<T>> { static Ref<T> value(const Value& value) { return objectAs<T>(value); } };
template <class T> struct From<T*> { static T* value(const Value& value) { return objectAs<T>(value); } };
template <> struct From<const Class*> {
    static const Class* value(const Value& value) { return value.kind() == Value::Kind::Class ? value.rawClass() : nullptr; }
};
template <> struct From<const Enum*> {
    static const Enum* value(const Value& value) { return value.kind() == Value::Kind::Enum ? value.rawEnum() : nullptr; }
};

template <class T> T Value::to() const { return From<T>::value(*this); }

#include "runtime/list.h"
#include "runtime/map.h"
#include "runtime/function.h"
