#include "screens/song_step.h"

#include "settings/ClientPrefs.h"
#include "song/Conductor.h"

#include <cmath>

SongStep songStep() {
    TempoChange tempo = Conductor::getBPMFromSeconds(Conductor::songPosition);
    double sinceChange =
        (Conductor::songPosition - ClientPrefs::noteOffset - tempo.songTime) / tempo.stepCrochet;
    return {tempo.stepTime + sinceChange, tempo.stepTime + wholeNumber(std::floor(sinceChange))};
}
