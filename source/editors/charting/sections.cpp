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
    dropUnseen();

    const double nextBeats = hasNextSection() ? getSectionBeats(curSec + 1) : 0;
    if (getSectionBeats() != lastSecBeats || nextBeats != lastSecBeatsNext) reloadGridLayer();
    else updateGrid(), updateWaveform();
    updateSectionUI();
}

void ChartingState::resetSection(bool songBeginning) { changeSection(songBeginning ? 0 : curSec); }

// ---- where the notes belong ----

// There may be none yet. As long as the music plays, so many are made.
int ChartingState::reachSection(double time) {
    constexpr double MOST = 1000; // more is a slip of the pen
    const double missing = (time - times.end()) / (16 * times.stepLength(times.count()));
    if (time <= FlxG::sound->music->length && missing < MOST)
        for (int i = 0; i <= missing; ++i) addSection();
    return times.sectionAt(time);
}

// Times are typed, and another tempo moves the sections under the notes. Each note goes where it is played, or
// nobody would see it. It stays the player's or the opponent's; only the girlfriend sings by sections.
void ChartingState::placeNotes(int section, bool strictly) {
    ChartSection present = _song.notes[section];
    // Some tools write the first row a little too early. It stays where they have it as long as nothing moves.
    const double early = strictly ? SectionTimes::ROUNDING : times.stepLength(section) / 2;
    const double first = times.start(section) - early;
    const double end = times.start(section + 1) - SectionTimes::ROUNDING;
    Array<ChartNote> kept;
    for (ChartNote note : present.sectionNotes) {
        const double time = note.time;
        const int place = time >= first && time < end ? section : reachSection(time);
        if (place == section || place >= _song.notes.length) {
            kept.push(note);
            continue;
        }
        const ChartSection next = _song.notes[place];
        if (next.mustHitSection != present.mustHitSection)
            note.lane = note.lane > 3 ? note.lane % 4 : note.lane + 4;
        next.sectionNotes.push(note);
    }
    if (kept.length < present.sectionNotes.length) present.sectionNotes = kept;
}

} // namespace editors
