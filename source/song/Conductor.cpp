/*
 * Converts between milliseconds, steps and beats in a song whose tempo changes. mapBPMChanges
 * walks the sections of a chart and notes where a new tempo starts; the conversions look up the
 * change in effect and count on from it. The list and the present tempo are shared static state,
 * and mapBPMChanges leaves the present tempo alone, so that has to be set with changeBPM.
 */
#include "song/Conductor.h"

#include "song/PlaySession.h"
#include "song/chart.h"

#include <algorithm>
#include <cmath>

static const Name STEP_TIME = "stepTime", SONG_TIME = "songTime", BPM = "bpm", STEP_CROCHET = "stepCrochet";

TempoChange::operator Value() const {
    return Record{{STEP_TIME, stepTime}, {SONG_TIME, songTime}, {BPM, bpm}, {STEP_CROCHET, stepCrochet}};
}

TempoChange From<TempoChange>::value(const Value& value) {
    const Record record = value.to<Record>();
    if (record.isNull()) return {};
    return {record[STEP_TIME].toInt(), record[SONG_TIME].toFloat(), record[BPM].toFloat(),
            record[STEP_CROCHET].toFloat()};
}

// ---- tempo ----

// Scripts and charts bring any number, and every step of the song costs time and memory.
static double possibleTempo(double bpm) {
    constexpr double SLOWEST = 0.01, FASTEST = 3000;
    // std::clamp would let NaN through, so whatever isn't finite becomes 100 first. The step
    // length thus stays above zero and can be divided by.
    return std::isfinite(bpm) ? std::clamp(bpm, SLOWEST, FASTEST) : 100;
}

int Conductor::stepsOf(double sectionBeats) {
    constexpr double MOST = 4096;
    // Rounds to the nearest step: 0.125 beats give floor(1.0) = 1, 0.1 beats give floor(0.9) = 0.
    const double steps = std::floor(sectionBeats * 4 + 0.5);
    // NaN fails the comparison and gives 0. The cap comes before the cast because a huge double
    // doesn't fit an int.
    return steps >= 1 ? int(std::min(steps, MOST)) : 0;
}

void Conductor::changeBPM(double newBpm) {
    newBpm = possibleTempo(newBpm);
    bpm = newBpm;
    crochet = calculateCrochet(newBpm);
    stepCrochet = crochet / 4;
}

void Conductor::setFixedTempo(double bpm) {
    bpmChangeMap = {};
    changeBPM(bpm);
}

double Conductor::getSectionBeats(Record song, int section) {
    const ChartSection found = ChartData{song}.notes[section];
    return found.isNull() ? 4 : found.sectionBeats;
}

void Conductor::mapBPMChanges(Record song) {
    bpmChangeMap = {};
    const ChartData chart{song};
    double tempo = possibleTempo(chart.bpm), time = 0;
    int steps = 0;
    const Array<ChartSection> sections = chart.notes;
    for (int i = 0; i < sections.length; ++i) {
        const ChartSection section = sections[i];
        const double next = section.isNull() || !section.changeBPM ? 0 : section.bpm;
        if (next > 0 && next != tempo) { // a chart in the editor may still have none
            tempo = possibleTempo(next);
            // Pushed before this section's length is added, so the change lies at its start. From
            // 120 bpm, after one section of 16 steps of 125 ms, a change to 150 is {16, 2000, 150,
            // 100}.
            bpmChangeMap.push({steps, time, tempo, calculateCrochet(tempo) / 4});
        }
        const int length = stepsOf(getSectionBeats(song, i));
        steps += length;
        time += calculateCrochet(tempo) / 4 * length;
    }
    trace("new BPM map BUDDY " + bpmChangeMap);
}

// ---- times, steps and beats ----

// The last change whose place in the song is not after the given one.
static TempoChange lastChange(Name place, double position) {
    // Later matches replace earlier ones, which is right only while the list runs in song order,
    // as mapBPMChanges builds it.
    Value found;
    for (const Value& change : ListWalk(Conductor::bpmChangeMap))
        if (getField(change, place).toFloat() <= position) found = change;
    return found.isNull() ? TempoChange{0, 0, Conductor::bpm, Conductor::stepCrochet}
                          : found.to<TempoChange>();
}

TempoChange Conductor::getBPMFromSeconds(double time) { return lastChange(SONG_TIME, time); }
TempoChange Conductor::getBPMFromStep(double step) { return lastChange(STEP_TIME, step); }

double Conductor::getStep(double time) {
    const TempoChange change = getBPMFromSeconds(time);
    return change.stepTime + (time - change.songTime) / change.stepCrochet;
}

double Conductor::getStepRounded(double time) {
    const TempoChange change = getBPMFromSeconds(time);
    return change.stepTime + std::floor(time - change.songTime) / change.stepCrochet;
}

double Conductor::beatToSeconds(double beat) {
    const TempoChange change = getBPMFromStep(beat * 4);
    return change.songTime + (beat * 4 - change.stepTime) / (change.bpm / 60) / 4 * 1000;
}

// ---- judging ----

Ref<Rating> Conductor::judgeNote(const Value& note, double diff) {
    // Needs at least one rating, narrowest window first. The sign of diff isn't dropped here, so
    // early hits must come as positive numbers too.
    const Array<Ref<Rating>> ratings = PlaySession::ratingsData;
    const int last = ratings.length - 1;
    for (int i = 0; i < last; ++i)
        if (diff <= ratings[i]->hitWindow) return ratings[i];
    return ratings[last];
}
