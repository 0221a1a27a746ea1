/*
 * Builds the tab for the section on screen and works on that section as a whole. Flags need just
 * the notes and icons redrawn, while beats and tempo go through changeTempo(), since they shift
 * what comes later. Copying and pasting both end in addCopies(), which moves entries by the
 * distance between two section starts. Events carry no section number, so eventsOf() finds them by
 * their time.
 */
#include "editors/ChartingState.h"
#include "song/Conductor.h"

namespace editors {

void ChartingState::addSectionUI() {
    PanelPage page(UI_box, "Section");
    // Makes the callback for a check box. shownSection() is asked when the box is clicked, so the
    // flag goes to the section on screen then, not to the one shown while the tab was built.
    auto flag = [this](auto change) {
        return Function(this, [this, change](bool on) {
            change(shownSection(), on);
            updateGrid();
            updateHeads();
        });
    };
    check_mustHitSection =
        page.checkBox(10, 15, "Must hit section", false,
                      flag([](ChartSection section, bool on) { section.mustHitSection = on; }));
    check_gfSection = page.checkBox(10, 37, "GF section", false,
                                    flag([](ChartSection section, bool on) { section.gfSection = on; }));
    check_altAnim = page.checkBox(130, 37, "Alt Animation", false,
                                  flag([](ChartSection section, bool on) { section.altAnim = on; }));
    page.text(10, 85, "Beats per Section:");
    stepperBeats = page.stepper(10, 100, {1, 1, 6, 2}, 4, Function(this, [this](double beats) {
                                    changeTempo([=, this] { shownSection().sectionBeats = beats; });
                                }));
    check_changeBPM = page.checkBox(10, 130, "Change BPM", false, Function(this, [this](bool on) {
                                        changeTempo([=, this] { shownSection().changeBPM = on; });
                                    }));
    stepperSectionBPM = page.stepper(10, 150, {1, 0, 999, 1}, _song.bpm, Function(this, [this](double tempo) {
                                         changeTempo([=, this] { shownSection().bpm = tempo; });
                                     }));

    page.button(10, 190, "Copy Section", Function(this, [this] { copySection(); }));
    page.button(110, 190, "Paste Section", Function(this, [this] { pasteSection(); }));
    page.redButton(210, 190, "Clear", Function(this, [this] { clearSection(); }));
    check_notesSec = page.checkBox(10, 215, "Notes", true);
    check_eventsSec = page.checkBox(110, 215, "Events", true);
    // Moves notes to the other side in the same column: lane 1 to 5, lane 6 to 2.
    page.button(10, 255, "Swap section",
                Function(this, [this] { changeLanes([](int lane) { return (lane + 4) % 8; }); }));
    page.button(10, 285, "Copy last section", Function(this, [this] { copyLastSection(); }));
    stepperCopy = page.stepper(110, 285, {1, -999, 999}, 1);
    page.button(10, 330, "Duet Notes", Function(this, [this] { duetNotes(); }));
    // Turns the order round within each side: lane 0 becomes 3, and lane 5 becomes 4 + 3 - 1 = 6.
    page.button(110, 330, "Mirror Notes", Function(this, [this] {
                    changeLanes([](int lane) { return lane / 4 * 4 + 3 - lane % 4; });
                }));
    updateSectionUI();
}

void ChartingState::updateSectionUI() {
    const ChartSection section = shownSection();
    stepperBeats->value = getSectionBeats();
    check_mustHitSection->checked = section.mustHitSection;
    check_gfSection->checked = section.gfSection;
    check_changeBPM->checked = section.changeBPM;
    check_altAnim->checked = section.altAnim;
    stepperSectionBPM->value = section.bpm;
    updateHeads();
}

// ---- copies ----

static Array<ChartEvent> copyOf(const Array<ChartEvent>& events) {
    // slice() makes new lists, so changing a copied event leaves its source as it was.
    return events.map([](const ChartEvent& event) { return ChartEvent{event.slice(0, 3)}; });
}

Array<ChartEvents> ChartingState::eventsOf(int section) const {
    return _song.events.filter([&](const ChartEvents& entry) { return times.holds(section, entry.time); });
}

void ChartingState::addCopies(int section, const Array<ChartNote>& notes, const Array<ChartEvents>& events,
                              double shift) {
    // Runs over a copy of the list, so the loop ends even when notes is the list that is being
    // added to. Each note is copied as well, or the shift would move the original.
    for (const ChartNote& note : notes.copy()) {
        ChartNote copy{note.copy()};
        copy.time = note.time + shift;
        _song.notes[section].sectionNotes.push(copy);
    }
    for (const ChartEvents& entry : events)
        _song.events.push({Array<>{entry.time + shift, copyOf(entry.events)}});
    // The target may be another section than the one shown, and updateGrid() would not place its
    // notes.
    reloadGridLayer();
}

void ChartingState::copySection() {
    // The number is kept, not the start time: pasting looks the start up again, as the tempo may
    // have changed by then.
    sectionToCopy = curSec;
    notesCopied = Array<>(shownSection().sectionNotes).copy();
    // Events travel in the same list as the notes, with lane -1 and their events as third field.
    // pasteSection() parts them again by that sign.
    for (const ChartEvents& entry : eventsOf(curSec))
        notesCopied.push(Array<>{entry.time, -1, copyOf(entry.events)});
}

void ChartingState::pasteSection() {
    // Nothing has been copied yet.
    if (notesCopied.isNull()) return;
    Array<ChartNote> notes;
    Array<ChartEvents> events;
    for (const Array<>& entry : Array<Array<>>(notesCopied)) {
        if (entry[1].toInt() >= 0) notes.push({entry});
        else events.push({Array<>{entry[0], entry[2]}});
    }
    // Each kind is pasted only if its box is checked. From a section starting at 2000 to one at
    // 8000 the shift is 6000, so a note at 2250 lands at 8250.
    addCopies(curSec, check_notesSec->checked ? notes : Array<ChartNote>(),
              check_eventsSec->checked ? events : Array<ChartEvents>(),
              sectionStartTime() - times.start(sectionToCopy));
}

// Where so many sections lie before this one. Else the first section goes so many sections on.
void ChartingState::copyLastSection() {
    const int distance = int(stepperCopy->value);
    // In section 5 a distance of 2 copies 3 to 5, and -2 copies 7 to 5. In section 1 a distance of
    // 4 copies 0 to 4. The source cannot fall below 0, because the target is at least the
    // distance.
    const int target = std::max(curSec, distance), source = target - distance;
    // A distance of 0 would double the section onto itself, and neither number may lie behind the
    // last section.
    if (source == target || std::max(source, target) >= _song.notes.length) return;
    // Events come along when the copy goes into the section on screen, not when it goes further
    // on.
    addCopies(target, _song.notes[source].sectionNotes,
              target == curSec ? eventsOf(source) : Array<ChartEvents>(),
              times.start(target) - times.start(source));
}

// ---- the whole section ----

void ChartingState::clearSection() {
    // Few copies stay: for sections that are cleared one after the other there is one, from before.
    if (copies.state() != cleared) copies.keep();
    if (check_notesSec->checked) shownSection().sectionNotes = Array<ChartNote>();
    // eventsOf() returns a list of its own, so removing from _song.events does not disturb the
    // loop.
    if (check_eventsSec->checked)
        for (const ChartEvents& entry : eventsOf(curSec)) Array<>(_song.events).remove(entry);
    // Noted after the removal: if nothing else has changed by the next clearing, the states match
    // and no further copy is made.
    cleared = copies.state();
    // The selected entry may be among those removed.
    dropUnseen();
    updateGrid();
}

void ChartingState::changeLanes(int (*change)(int lane)) {
    // Lanes outside 0 to 7 stay as they are, since the functions passed in reckon with two sides
    // of four.
    for (ChartNote note : shownSection().sectionNotes)
        if (note.lane >= 0 && note.lane < 8) note.lane = change(note.lane);
    updateGrid();
}

void ChartingState::duetNotes() {
    Array<ChartNote> notes = shownSection().sectionNotes;
    // The twins are added to the same list, so the loop runs over a copy; otherwise it would go on
    // to double the twins too.
    for (const ChartNote& note : notes.copy()) {
        ChartNote other{note.copy()};
        // Lane 2 gets a twin in 6, and lane 6 one in 2, with the same time, hold and type.
        other.lane = note.lane > 3 ? note.lane - 4 : note.lane + 4;
        notes.push(other);
    }
    updateGrid();
}

} // namespace editors
