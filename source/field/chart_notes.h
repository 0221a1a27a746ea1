#pragma once

#include "objects/Note.h"
#include "song/chart.h"

struct HIDDEN NoteWishes {
    String playerSkin = "NOTE_assets", opponentSkin = "NOTE_assets";
    double from = -1e300; // ms: notes before this time are left out, with their holds
};

// All notes of a chart by their time, the pieces of holds among them. `types` learns which types it uses.
Array<Ref<Note>> notesOfChart(const ChartData& chart, const NoteWishes& wishes, Map<String, bool>& types);
