/*
 * Converts between milliseconds, beats, steps and pixels for the chart editor, and keeps the chart
 * together when the tempo changes. The conversions by section read `times`, a table made from
 * _song, so mapTempo() has to run after a change of tempo and before anything asks for a position.
 * getStrumTime() and its two counterparts use the Conductor's present step length instead.
 */
#include "editors/ChartingState.h"
#include "song/Conductor.h"

namespace editors {

void ChartingState::mapTempo() {
    Conductor::mapBPMChanges(_song);
    times = SectionTimes(_song);
}

// The music stays where it is in the section on screen, whatever that means in milliseconds.
void ChartingState::changeTempo(const std::function<void()>& change) {
    // Measured in beats before the change. In a section that starts at 0, 1000 ms at 120 BPM is
    // beat 2; at 60 BPM the same beat lies at 2000 ms, and the music goes there.
    const double beat = times.beatAt(FlxG::sound->music->time) - times.beatAt(sectionStartTime());
    const bool wasPlaying = FlxG::sound->music->playing;
    change();
    mapTempo();
    // placeNotes() may append sections, so the length is read anew on each round and the added
    // ones are visited too.
    for (int section = 0; section < _song.notes.length; ++section) placeNotes(section, true);
    const double time = times.timeOf(times.beatAt(sectionStartTime()) + beat);
    // The section may have become too short for the old beat; then its start is taken.
    moveMusic(times.holds(curSec, time) ? time : sectionStartTime());
    if (wasPlaying) togglePlaying();
    reloadGridLayer();
    dropUnseen();
    updateNoteUI();
}

double ChartingState::sectionStartTime(int sectionOffset) const {
    return times.start(curSec + sectionOffset);
}

// A section that isn't there counts as 4 beats. A number out of range gives 0, and so does NaN,
// which fails both comparisons.
double ChartingState::getSectionBeats(int section) const {
    const ChartSection found = _song.notes[section];
    const double beats = found.isNull() ? 4 : found.sectionBeats;
    return beats >= 0 && beats <= SectionTimes::MOST_BEATS ? beats : 0;
}

// ---- the beat ----

// From the music alone: the player's note delay belongs to playing.
SongStep ChartingState::stepNow() const { return stepAt(Conductor::songPosition); }

SongStep ChartingState::stepAt(double time) const {
    constexpr double PARTS = 1e6; // what the beat loses on its way through milliseconds and back
    // Four steps make a beat. Beat 1.99999999 is step 7.99999996, which is rounded to 8; without
    // that, floor() would give 7.
    const double step = std::round(times.beatAt(time) * 4 * PARTS) / PARTS;
    return {step, wholeNumber(std::floor(step))};
}

int ChartingState::recalculateSteps(double timeOffset) {
    curStep = stepAt(FlxG::sound->music->time + timeOffset).whole;
    updateBeat();
    return curStep;
}

// ---- pixels ----

double ChartingState::getStrumTime(double y, bool applyZoom) const {
    // The grid's height stands for 16 steps, and the result counts from the top of the grid, not
    // from the start of the song. Nothing is clamped: a y above the grid gives a negative time.
    // getYfromStrum() is the inverse when both get the same applyZoom.
    const double height = gridBG->height * (applyZoom ? zoom() : 1);
    return FlxMath::remapToRange(y, gridBG->y, gridBG->y + height, 0, 16 * Conductor::stepCrochet);
}

double ChartingState::getYfromStrum(double time, bool applyZoom) const {
    const double height = gridBG->height * (applyZoom ? zoom() : 1);
    return FlxMath::remapToRange(time, 0, 16 * Conductor::stepCrochet, gridBG->y, gridBG->y + height);
}

double ChartingState::getYfromStrumNotes(double time, double beatCount) const {
    return gridBG->y + time / Conductor::stepCrochet * rowHeight();
}

void ChartingState::strumLineUpdateY() { strumLine->y = yOf(Conductor::songPosition, curSec); }

double ChartingState::yOf(double time, int section) const {
    // A later section is drawn on the next grid and measured with its own step length, which may
    // differ from the current one. timeAt() is the inverse for the current section only.
    const double top = section > curSec ? nextGridBG->y : gridBG->y;
    return top + (time - times.start(section)) / times.stepLength(section) * rowHeight();
}

double ChartingState::timeAt(double y) const {
    return sectionStartTime() + (y - gridBG->y) / rowHeight() * times.stepLength(curSec);
}

} // namespace editors
