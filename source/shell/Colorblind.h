#pragma once

#include "openfl/filters/BitmapFilter.h"
#include "prelude.h"

namespace kavo {

// Filters over the whole game for players who see some colours less well.
class Colorblind {
  public:
    static Array<Ref<openfl::filters::BitmapFilter>> filters; // what the game has now: one or none
    static Ref<openfl::filters::BitmapFilter> activeFilter;   // the one used last
    static Map<String, Record> gameFilters;                   // by the names of the preference, each {filter}
    static void updateFilter();                               // after a change of the preference
};

} // namespace kavo
