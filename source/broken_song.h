#pragma once

#include "runtime/error.h"

// Scripts reach everything in a song, and may leave nothing where the game needs something. Such errors of
// the game are told on the screen, and the song goes on as far as it can; after some seconds of errors it
// gives way to the menu. False for errors that have nothing to do with a song and its scripts, or that go on
// in the menu.
bool outlivesError(const Error& error);
