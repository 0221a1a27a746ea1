#pragma once

#include "runtime/reflect.h"

// By-name access for scripts; C++ code calls the functions of runtime/reflect.h.
class Reflect {
  public:
    // The plain road: what is stored, without getters and setters.
    static Value field(const Value& object, const String& name) { return getField(object, name); }
    static void setField(const Value& object, const String& name, const Value& value) {
        ::setField(object, name, value);
    }
    static Value getProperty(const Value& object, const String& name) { return ::getProperty(object, name); }
    static void setProperty(const Value& object, const String& name, const Value& value) {
        ::setProperty(object, name, value);
    }

    static bool hasField(const Value& object, const String& name) { return ::hasField(object, name); }
    static Array<String> fields(const Value& object);
    static bool deleteField(const Value& record, const String& name);
    static Value copy(const Value& record); // one level; null for anything but records
    static Value callMethod(const Value& object, const Value& function, const Array<>& arguments);

    static bool isFunction(const Value& value) { return value.isFunction(); }
    static bool isObject(const Value& value);
    static bool isEnumValue(const Value& value) { return value.kind() == Value::Kind::EnumValue; }
    static bool compareMethods(const Value& a, const Value& b) { return a.isFunction() && a == b; }
    static int compare(const Value& a, const Value& b); // below 0 when a comes first
};
