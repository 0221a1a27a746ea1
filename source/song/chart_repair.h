#pragma once

#include "prelude.h"

// Charts come from many hands and tools. Afterwards each section is a record with a list of notes, each note
// and each event a list, and every tempo is above 0. Gives what
// was wrong, in words; empty for nearly all charts.
std::string repairChart(Record chart, const String& songName);
std::string repairEvents(Record chart);
