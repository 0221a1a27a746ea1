#pragma once

#include "runtime/error.h"

// A script may leave nothing where its screen needs something. The player is told and gets the main menu, for
// once without a script of its own, so that the way to the mods
// menu is free. False for screens without a script.
bool leavesBrokenScreen(const Error& error);
