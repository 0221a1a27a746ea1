#pragma once
#include "platform/backtrace.h"

namespace platform {

// Adds the source lines to which this address of the running program belongs: one, and one more for every
// function that was inlined around it, innermost first. None for system libraries.
void appendSourceLines(std::uintptr_t address, std::vector<SourceLine>& lines);

} // namespace platform
