#include "editors/ChartingState.h"
#include "song/Conductor.h"

namespace editors {

void ChartingState::addSection(double sectionBeats) {
    _song.notes.push({Record{{"gfSection", false},
                             {"altAnim", false},
                             {"typeOfSection", 0},
                             {"sectionNotes", Array<>()},
                             {"bpm", _song.bpm},
                             {"sectionBeats", sectionBeats},
                             {"changeBPM", false},
                             {"mustHitSection", true}}});
    times = SectionTimes(_song);
}

void ChartingState::changeSection(int section, bool updateMusic) {
    const bool exists = section >= 0 && section < _song.notes.length;
    curSec = exists ? section : 0;
    if (updateMusic || !exists) moveMusic(sectionStartTime());
    if (!isInView(curSelectedNote)) select(nullptr);

    const double nextBeats = hasNextSection() ? getSectionBeats(curSec + 1) : 0;
    if (getSectionBeats() != lastSecBeats || nextBeats != lastSecBeatsNext) reloadGridLayer();
    else updateGrid(), updateWaveform();
    updateSectionUI();
}

void ChartingState::resetSection(bool songBeginning) { changeSection(songBeginning ? 0 : curSec); }

} // namespace editors
