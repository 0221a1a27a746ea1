/*
 * Answers by-name questions by branching on the kind of a Value. In fields(), deleteField() and
 * copy() the kinds without a branch give an empty list, false or null, while callMethod() throws
 * for anything but a function.
 */
#include "runtime/std/Reflect.h"

using Kind = Value::Kind;

Array<String> Reflect::fields(const Value& object) {
    switch (object.kind()) {
    case Kind::Record: return object.to<Record>().fields();
    case Kind::Object: return classOf(object.rawObject())->fields(false);
    case Kind::Class: return object.rawClass()->staticFields();
    default: return {};
    }
}

bool Reflect::deleteField(const Value& record, const String& name) {
    return record.kind() == Kind::Record && record.to<Record>().remove(name);
}

Value Reflect::copy(const Value& record) {
    return record.kind() == Kind::Record ? record.to<Record>().copy() : Value();
}

Value Reflect::callMethod(const Value&, const Value& function, const Array<>& arguments) {
    if (!function.isFunction()) throwNullReference();
    return function.to<Function>().call(arguments);
}

bool Reflect::isObject(const Value& value) {
    // Strings, arrays and maps count as objects here, as does each kind missing from this list.
    switch (value.kind()) {
    case Kind::Null:
    case Kind::Bool:
    case Kind::Int:
    case Kind::Float:
    case Kind::Function:
    case Kind::EnumValue: return false;
    default: return true;
    }
}

int Reflect::compare(const Value& a, const Value& b) {
    if (a == b) return 0;
    if (a.isText() && b.isText()) return a.to<String>() < b.to<String>() ? -1 : 1;
    // Whatever isn't a pair of texts is compared as numbers: 2 and 3.5 give -1.
    return a.toFloat() < b.toFloat() ? -1 : 1;
}
