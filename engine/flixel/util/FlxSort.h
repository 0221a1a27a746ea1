#pragma once

#include "flixel/FlxObject.h"

namespace flixel::util {

class FlxSort {
  public:
    static constexpr int ASCENDING = -1, DESCENDING = 1;
    // For FlxGroup.sort: below 0 when the first comes first.
    static int byValues(int order, double a, double b) { return a < b ? order : a > b ? -order : 0; }
    static int byY(int order, Ref<FlxObject> a, Ref<FlxObject> b) { return byValues(order, a->y, b->y); }
};

} // namespace flixel::util
