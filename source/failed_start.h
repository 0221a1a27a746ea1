#pragma once

// Remembers from one start to the next whether the player got as far as a living menu. If not, this start leaves
// the mods out and says so: one that hangs the title would lock the player out for ever.
namespace failed_start {

void begin();     // with the window open, before any screen
void noteFrame(); // every frame, until a menu has lived for a while
// The game is about to end. That is no failure, unless a script wants it before the player has pressed anything in
// a living menu.
void end();

} // namespace failed_start
