#pragma once

#include "runtime/error.h"

// Scripts reach everything, and may leave nothing where the game needs something; content may be broken in ways
// that nobody has thought of. The player is told, and every screen has a way back: a song goes on as far as it can
// and gives way to its menu after some seconds of errors, all others do so at once. The main menu opens without a
// script then, so that the way to the mods menu is free, and at last without any.
// False when no menu stays alive either.
bool outlivesError(const Error& error);
