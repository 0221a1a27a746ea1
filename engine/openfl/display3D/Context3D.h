#pragma once

#include "runtime/object.h"

namespace openfl::display3D {

// Mods import it for the types of their variables. The renderer in platform/graphics/ draws without one.
class Context3D : public Object {};

} // namespace openfl::display3D
