#pragma once

#include "prelude.h"

namespace editors {

// What a list offers: the files of one kind, "characters" that end in ".json", by their names without the
// ending. From mods/ itself, the current mod, the game's own folder when that counts, and the global mods;
// the first file of a name wins.
Map<String, String> listContent(const String& folder, std::string_view ending, bool ofGameToo = false);

} // namespace editors
