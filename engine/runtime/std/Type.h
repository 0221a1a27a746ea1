/*
 * Finds classes and enums by name and asks them about their names, bases and members. A null type
 * is allowed in these questions, but the answers differ: names, the base class and the enum
 * constructors are null, while the two lists of class fields are empty arrays.
 */
#pragma once

#include "runtime/reflect.h"

class Type {
  public:
    static const Class* resolveClass(const String& fullName) {
        return Class::resolve(fullName);
    } // null when unknown
    static const Enum* resolveEnum(const String& fullName) { return Enum::resolve(fullName); }
    static Value createInstance(const Class* type, const Array<>& arguments);
    // As without arguments: object fields are null as far as the class allows it.
    static Value createEmptyInstance(const Class* type) { return ::createInstance(type); }
    // Values that aren't objects get an answer too, the built-in class for their kind.
    static const Class* getClass(const Value& value);
    static String getClassName(const Class* type) { return type ? type->name : nullptr; }
    static const Class* getSuperClass(const Class* type) { return type ? type->base : nullptr; }
    static Array<String> getInstanceFields(const Class* type) {
        return type ? type->fields(true) : Array<String>();
    }
    static Array<String> getClassFields(const Class* type) {
        return type ? type->staticFields() : Array<String>();
    }

    static const Enum* getEnum(const Value& value);
    static String getEnumName(const Enum* type) { return type ? type->name : nullptr; }
    static Array<String> getEnumConstructs(const Enum* type) {
        // A copy, so the caller can't change the enum's own list.
        return type ? type->constructors.copy() : nullptr;
    }
    // Throws for a null type and raises an error for an unknown constructor name.
    static Value createEnum(const Enum* type, const String& name, const Array<>& parameters = nullptr);
    static int enumIndex(const Value& value); // -1 for null
    static String enumConstructor(const Value& value);
    static Array<> enumParameters(const Value& value);
    static bool enumEq(const Value& a, const Value& b); // parameters by content
};
