#pragma once

#include "hscript/machine.h"

// What names in a script mean when they are neither locals nor variables of the script.
namespace hscript {

// `trace`, the basic types, and the classes that stand in no
// package. Null when there is nothing of that name.
Value findOutside(Name name);

// The class or enum with that full name, else null.
Value findType(const String& path);

Value construct(Context& context, const String& path, const Value* arguments, int count);
bool isOfType(Context& context, const Value& value,
              const String& type); // raises an error for an unknown type
bool isCaughtAs(Context& context, const Value& error,
                const String& type); // a null or unknown type catches all
void import(Context& context, const String& path, Name as, bool wholePackage);

} // namespace hscript
