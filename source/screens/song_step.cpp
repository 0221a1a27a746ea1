#include "screens/song_step.h"

#include "settings/ClientPrefs.h"

#include <cmath>

SongStep songStep() {
    Value clock = Class::resolve("Conductor");
    if (clock.isNull()) return {};
    double position = getProperty(clock, "songPosition").toFloat();
    Value tempo = callMethod(clock, "getBPMFromSeconds", position);
    double stepLength = getProperty(tempo, "stepCrochet").toFloat();
    double sinceChange = (position - ClientPrefs::noteOffset - getProperty(tempo, "songTime").toFloat()) / stepLength;
    int changedAt = getProperty(tempo, "stepTime").toInt();
    return {changedAt + sinceChange, changedAt + int(std::floor(sinceChange))};
}
