#pragma once

#include "prelude.h"

// The sheet of a note skin, as Paths finds it below images/. `kind`: "" or "HURT", `part`: "" or "ENDS". Where
// the skin has none, that of the game stands in, so that nobody has to play against notes that can't be seen.
String noteSheet(const String& skin, const String& kind = "", const String& part = "");
