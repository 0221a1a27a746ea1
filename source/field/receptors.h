#pragma once

#include "objects/Note.h"
#include "objects/NoteSplash.h"
#include "objects/StrumNote.h"

double receptorHeight(); // y of both rows, as the player has chosen

// The receptor of a lane, for the player (1) or the opponent (0). It comes to its place in the row when
// postAddedToGroup() is called after it has been added.
Ref<StrumNote> makeReceptor(int lane, int player, double y, const String& skin = "NOTE_assets",
                            bool ignoreChartSkin = false);
double receptorAlpha(int player);

// With middle scroll the player's row takes the middle, and the opponent's notes and receptors stand around
// it, two lanes on each side.
double middleScrollShift(int lane);

// ---- what they show; none of them minds a receptor that isn't there ----

void showPressed(const Ref<StrumNote>& receptor, bool isDown);
void flash(const Ref<StrumNote>& receptor, double seconds);
double flashOf(Note& note); // how long one flashes that nobody holds down

// With a note in its colours, else in those of the lane.
void splash(GroupOf<NoteSplash>& splashes, double x, double y, int lane, const Ref<Note>& note);
