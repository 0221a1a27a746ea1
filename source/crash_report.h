#pragma once

#include "prelude.h"

// The last thing that the game does after an error that nobody caught: writes what happened and where into
// the folder "crash", tells the player, and ends the process with code 1.
[[noreturn]] void endWithCrashReport(const String& error, const platform::Backtrace& stack);
