#include "screens/song_step.h"

#include "settings/ClientPrefs.h"
#include "song/Conductor.h"

#include <algorithm>
#include <cmath>

SongStep songStep() {
    const TempoChange tempo = Conductor::getBPMFromSeconds(Conductor::songPosition);
    const double sinceChange =
        (Conductor::songPosition - ClientPrefs::noteOffset - tempo.songTime) / tempo.stepCrochet;
    constexpr double FURTHEST = 1e9; // scripts may put the clock anywhere
    const int whole = wholeNumber(std::clamp(std::floor(sinceChange), -FURTHEST, FURTHEST));
    return {tempo.stepTime + sinceChange, tempo.stepTime + whole};
}
