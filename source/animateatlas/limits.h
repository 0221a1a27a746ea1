#pragma once

#include "prelude.h"

namespace animateatlas {

// Raises an error when a symbol contains itself, or when drawing all frames of one would take for ever.
void checkLimits(const Map<String, Record>& symbols);

} // namespace animateatlas
