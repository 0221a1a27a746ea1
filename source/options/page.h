#pragma once

#include "flixel/addons/display/FlxBackdrop.h"
#include "widgets/menu_parts.h"

namespace options {

// The tinted picture and, over it, the drifting pattern, which goes
// on from where the hub's stands. Gives the pattern.
Ref<flixel::addons::display::FlxBackdrop> addPageBackdrop(FlxState& page);

} // namespace options
