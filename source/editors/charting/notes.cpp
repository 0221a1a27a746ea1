/*
 * Adds, removes, selects and changes the chart's entries. Notes belong to their section, events to
 * one list for the whole song, and isEvent() decides which list an entry is sought in. An entry is
 * a handle on shared data: a ChartNote made from curSelectedNote writes into the chart itself.
 * That is why the methods change it in place and then call updateGrid() to show the result.
 */
#include "editors/ChartingState.h"
#include "song/Conductor.h"

namespace editors {

// ---- the chart's entries and what shows them ----

Array<> ChartingState::entryOf(const Ref<Note>& note) const {
    // The note must come from the present drawing, because its place there is the place of its
    // entry.
    return shownEntries[curRenderedNotes->members.indexOf(note)];
}

bool ChartingState::isInView(const Array<>& entry) const {
    if (entry.isNull()) return false;
    // A note is sought in the section's own list, whatever its time says. An event has to lie
    // within the section's time and still be in the song.
    if (!isEvent(entry)) return Array<>(shownSection().sectionNotes).contains(entry);
    return times.holds(curSec, entry[0].toFloat()) && Array<>(_song.events).contains(entry);
}

// ---- adding, removing, choosing ----

void ChartingState::select(const Array<>& entry) {
    curSelectedNote = entry;
    const bool isEntryOfEvents = !entry.isNull() && isEvent(entry);
    // Starts at the last event of the entry: of three, number 2.
    curEventSelected = isEntryOfEvents ? ChartEvents{entry}.events.length - 1 : 0;
    changeEventSelected();
}

// Keys change only what is seen, but for a hold that is being drawn: it may go on through several sections.
void ChartingState::dropUnseen() {
    if (!isInView(curSelectedNote) && !isStretching()) select(nullptr);
}

void ChartingState::addNote(Value strumTime, Value lane, Value type) {
    const double time = strumTime.isNull() ? timeAt(dummyArrow->y) : strumTime.toFloat();
    // Without a given lane the mouse decides: the first cell gives -1, which means an event, and
    // 3.5 cells from the left give lane 2.
    const int column = lane.isNull() ? int(std::floor(FlxG::mouse->x / GRID_SIZE)) - 1 : lane.toInt();
    const String typeName = noteTypeIntMap[type.isNull() ? currentType : type.toInt()];
    auto add = [&](int lane) {
        ChartNote note{Array<>{time, lane, 0, typeName}};
        // A note without a type keeps three fields, the form nameNoteTypes() also leaves behind.
        dropEmptyType(note);
        shownSection().sectionNotes.push(note);
        return note;
    };
    if (column < 0) {
        Array<ChartEvent> events;
        events.push(newEvent());
        const Array<> entry = {time, events};
        _song.events.push({entry});
        select(entry);
    } else {
        select(add(column));
        // The twin goes to the other side, from lane 1 to 5 or from 6 to 2. The first note stays
        // the selected one.
        if (isHeld("CONTROL")) add((column + 4) % 8);
    }
    updateGrid();
}

void ChartingState::deleteNote(Ref<Note> note) { deleteEntry(entryOf(note)); }

void ChartingState::deleteEntry(const Array<>& entry) {
    if (entry.isNull()) return;
    // Comes before the removal, so that the selection does not outlive its entry.
    if (entry == curSelectedNote) select(nullptr);
    if (isEvent(entry)) Array<>(_song.events).remove(entry);
    else Array<>(shownSection().sectionNotes).remove(entry);
    updateGrid();
}

void ChartingState::selectNote(Ref<Note> note) { select(entryOf(note)); }

void ChartingState::clearEvents() {
    // Has to come before the list is replaced, so that the copy still has the events.
    copies.keep();
    _song.events = Array<ChartEvents>();
    dropUnseen();
    updateGrid();
}

// ---- changes ----

void ChartingState::setType(const Array<>& entry, int type) {
    if (entry.isNull() || isEvent(entry)) return;
    ChartNote note{entry};
    note.type = noteTypeIntMap[type];
    dropEmptyType(note);
    updateGrid();
}

void ChartingState::changeNoteSustain(double milliseconds) {
    if (curSelectedNote.isNull() || isEvent(curSelectedNote)) return;
    ChartNote note{curSelectedNote};
    const double length = note.hold + milliseconds;
    // Lengths below zero and remnants of rounding become exactly 0: a hold of 100 shortened by 125
    // leaves a plain note.
    note.hold = length > SectionTimes::ROUNDING ? length : 0;
    updateGrid();
    updateNoteUI();
}

void ChartingState::doANoteThing(double time, int lane, int type) {
    // One pixel inwards, so that the point lies inside the cell and not on its edge.
    const Ref<FlxPoint> place = make<FlxPoint>(strumLineNotes->at(lane)->x + 1, strumLine->y + 1);
    // noteData is the same on both sides, so the place tells lane 1 from lane 5. A note found
    // there is removed instead of doubled, and the loop ends at once because that redraws the list
    // it runs over.
    for (const Ref<Note>& note : curRenderedNotes->all())
        if (note->noteData == lane % 4 && note->overlapsPoint(place)) return deleteNote(note);
    addNote(time, lane, type);
}

void ChartingState::undo() {
    if (undos.length > 0) undos.pop();
}

} // namespace editors
