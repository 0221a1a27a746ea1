#pragma once

#include "runtime/reflect.h"

// The song's clock, Conductor::songPosition, runs with the frames and stays with the music. After a
// standstill it is there at once; what little the two differ by otherwise, it makes up for so slowly that no
// note jerks.
void stayWithMusic(double elapsed, double rate = 1);

// While it lives, the song's clock shows what was heard when a key moved: between two frames the clock that
// notes move by stands, and a key may be known only after the picture that was drawn meanwhile.
class HIDDEN MomentOfKey {
  public:
    // `age`: milliseconds since the key moved. `isPlaying`: false before the music has begun.
    explicit MomentOfKey(double age, bool isPlaying, double rate = 1);
    ~MomentOfKey();
    MomentOfKey(const MomentOfKey&) = delete;

  private:
    const double shown;
};
