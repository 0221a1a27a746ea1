#pragma once

#include "runtime/error.h"

// What happens when a mod breaks something. Whatever it is, the player gets to the mods menu. Who finds that
// something can't go on raises an error; all that nobody catches end here.
//
// what broke                            | what the player sees                           | what is left out
// --------------------------------------|------------------------------------------------|-----------------
// a function of a script, or all of it  | a window, and everything goes on; from a       | nothing
//                                       | screen that is nothing but such a script, BACK |
//                                       | leads to the mods menu                         |
// a script for a screen of the game's,  | a window, and the game's own screen            | that script
//   which doesn't even begin            |                                                |
// a song: errors in every frame         | a red line, and after two seconds its menu     | nothing
// any other screen, or the menu after a | a window, and the main menu                    | all mods
//   song; screens that follow for ever  |                                                |
// the start: no menu came to life       | the same at the next start                     | all mods
// the main menu without mods            | a crash report                                 |
//
// All mods are left out until the player leaves the mods menu. While that is open, what scripts have left behind
// rests as well.
namespace broken_mods {

void begin();                      // with the window open, before any screen
void noteFrame();                  // at the end of each
bool outlives(const Error& error); // false when no menu would live either
// The game is about to end. That is no failed start, unless a script wants it before the player has pressed
// anything in a living menu.
void end();

} // namespace broken_mods
