#pragma once

#include "song/WeekData.h"

namespace editors {

// The songs of a week while somebody types their names, with commas between. Each keeps its icon and colour,
// also when others come and go around it; one that is typed again finds its own.
class WeekSongs {
  public:
    explicit WeekSongs(const WeekDefinition& week = {});
    static String namesOf(const WeekDefinition& week);
    // What a file may hold and the editor can't show: bare names, colours with fractions or written as texts.
    // False when something there is no song.
    static bool complete(WeekDefinition week);
    void rename(WeekDefinition& week, const String& names) const;

  private:
    Array<WeekSong> before; // as the typing found them: half a name may be that of another song
};

} // namespace editors
