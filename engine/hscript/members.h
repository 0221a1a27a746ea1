#pragma once

#include "hscript/machine.h"

// Members, elements and calls, as scripts see them: unlike by-name
// access from elsewhere, using null is an error.
namespace hscript {

inline Value getMember(const Value& object, FieldSite& site) {
    if (object.isNull()) throwNullReference();
    return site.get(object);
}
inline Value getMember(const Value& object, Name name) {
    if (object.isNull()) throwNullReference();
    return getProperty(object, name);
}
inline Value setMember(const Value& object, FieldSite& site, const Value& value) {
    if (object.isNull()) throwNullReference();
    return site.set(object, value);
}

Value getElement(const Value& object, const Value& index);
void setElement(const Value& object, const Value& index, const Value& value);

Value callNative(const Value& function, const Value* arguments, int count);
Value callMember(Context& context, const Value& object, FieldSite& site, const Value* arguments, int count);

// `using`: the static functions of a class can be called like methods of their first argument.
void extendWith(Context& context, const String& path);

// What `error.message` gives, for a thrown text as well as for an object or record with such a field.
Value errorText(const Value& error);

bool isEnumValue(const Value& value, const String& constructor);

} // namespace hscript
