#pragma once

#include "prelude.h"

// A new screen of the class with this name, null when there is no
// such class. So screens open those of higher floors.
template <class... Arguments>
Ref<FlxState> createScreen(const String& className, const Arguments&... arguments) {
    const Class* type = Class::resolve(className);
    const Value values[sizeof...(arguments) + 1] = {arguments...};
    return type ? createInstance(type, values, int(sizeof...(arguments))).template to<Ref<FlxState>>()
                : nullptr;
}

// The same for tables of screens that can be included.
template <class Screen> Ref<FlxState> makeScreen() { return make<Screen>(); }
