/*
 * Creates instances and enum values and takes them apart again. The methods that look into an enum
 * value go through enumBody(), which gives null for every other kind, so they have an answer for
 * such values instead of failing.
 */
#include "runtime/std/Type.h"

#include "runtime/builtin.h"

static const EnumValueBody* enumBody(const Value& value) {
    return value.kind() == Value::Kind::EnumValue ? static_cast<EnumValueBody*>(value.rawBody()) : nullptr;
}

Value Type::createInstance(const Class* type, const Array<>& arguments) {
    // Null arguments become an empty array, because the call below reads the array's body.
    Array<> given = arguments.isNull() ? Array<>() : arguments;
    return ::createInstance(type, given.getBody()->data(), given.length);
}

const Class* Type::getClass(const Value& value) {
    return value.isObject() ? classOf(value.rawObject()) : builtinClass(value.kind());
}

const Enum* Type::getEnum(const Value& value) {
    const EnumValueBody* body = enumBody(value);
    return body ? body->type : nullptr;
}

Value Type::createEnum(const Enum* type, const String& name, const Array<>& parameters) {
    if (!type) throwNullReference();
    Value made = type->value(name, parameters);
    // type->value() answers an unknown name with null, which becomes an error here.
    if (made.isNull()) raise("No such constructor "_s + name);
    return made;
}

int Type::enumIndex(const Value& value) {
    const EnumValueBody* body = enumBody(value);
    return body ? body->index : -1;
}

String Type::enumConstructor(const Value& value) {
    const EnumValueBody* body = enumBody(value);
    return body ? body->type->constructors[body->index] : nullptr;
}

Array<> Type::enumParameters(const Value& value) {
    const EnumValueBody* body = enumBody(value);
    // A copy or a new array, so changing the answer doesn't change the list inside the enum value.
    return !body || body->parameters.isNull() ? Array<>() : body->parameters.copy();
}

bool Type::enumEq(const Value& a, const Value& b) {
    const EnumValueBody *first = enumBody(a), *second = enumBody(b);
    // The recursion ends here: unless both are enum values, == decides. Nested enum values are
    // compared by constructor and parameters instead.
    if (!first || !second) return a == b;
    if (first->type != second->type || first->index != second->index) return false;
    Array<> ours = enumParameters(a), theirs = enumParameters(b);
    if (ours.length != theirs.length) return false;
    for (int i = 0; i < ours.length; ++i)
        if (!enumEq(ours[i], theirs[i])) return false;
    return true;
}
