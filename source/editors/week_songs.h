#pragma once

#include "song/WeekData.h"

namespace editors {

// The songs of a week while somebody types their names, with commas between. Each keeps its icon and colour,
// also when others come and go around it; one that is typed again finds its own.
class WeekSongs {
  public:
    explicit WeekSongs(const WeekDefinition& week = {});
    static String namesOf(const WeekDefinition& week);
    void rename(WeekDefinition& week, const String& names);

  private:
    Map<String, WeekSong> known; // by the names that they had at first, or when they went
};

} // namespace editors
