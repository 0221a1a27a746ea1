#pragma once

class PlayState;

// The notes on their way, every frame.

// Brings in those whose time comes near.
void spawnNotes(PlayState& play);
// Puts each in its place, plays those of the opponent and of the bot, and takes away what has gone by.
void moveNotes(PlayState& play);
// Nothing can be hit before the count-in.
void holdNotesBack(PlayState& play);
