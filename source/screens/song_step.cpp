/*
 * Converts the song position, less the session's delay, into steps: the steps since the tempo
 * change that applies there, added to that change's own step.
 */
#include "screens/song_step.h"

#include "song/Conductor.h"
#include "song/PlaySession.h"

#include <algorithm>
#include <cmath>

SongStep songStep() {
    const double position = Conductor::songPosition - PlaySession::delay();
    const TempoChange tempo = Conductor::getBPMFromSeconds(position);
    const double sinceChange = (position - tempo.songTime) / tempo.stepCrochet;
    constexpr double FURTHEST = 1e9; // scripts may put the clock anywhere
    // Floor takes -0.25 to -1, not 0; the clamp keeps the number within int's range.
    const int whole = wholeNumber(std::clamp(std::floor(sinceChange), -FURTHEST, FURTHEST));
    return {tempo.stepTime + sinceChange, tempo.stepTime + whole};
}
