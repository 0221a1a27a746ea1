#pragma once
#include "platform/backtrace.h"

namespace platform {

// Called once when the process has run into a hard fault, with the name of the signal and the stack of the
// fault. The process ends with code 1 after it, and also when it faults itself or takes longer than ten
// seconds, because what it needs may be locked or broken. Call alarm(0) before waiting for the player.
using FaultHandler = void (*)(const char* reason, const Backtrace& stack);
void setFaultHandler(FaultHandler handler);

} // namespace platform
