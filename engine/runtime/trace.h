#pragma once

#include "platform/log.h"
#include "runtime/value.h"

// One line on standard output: "PlayState.cpp:120: MESSAGE".
inline void trace(const Value& value, const char* file = __builtin_FILE(), int line = __builtin_LINE()) {
    platform::log(value.text().view(), file, line);
}
