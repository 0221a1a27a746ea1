#pragma once

#include "prelude.h"

// The existing folders of that name, "scripts/", in the order in which their files win: global mods from the
// last to the first, the current mod, mods/ itself, and the game's own unless only mods count.
Array<String> foldersNamed(const String& folder, bool onlyMods = false);
