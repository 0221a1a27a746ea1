#include "editors/ChartingState.h"
#include "song/Conductor.h"

namespace editors {

static bool isEvent(const Array<>& entry) { return entry[2].isNull(); }
static bool isHeld(const char* key) { return (*FlxG::keys->pressed)[key]; }

// ---- the chart's entries and what shows them ----

int ChartingState::gridLane(const Note& note) const {
    const bool isOnOtherSide = note.noteData >= 0 && note.mustPress != _song.notes[curSec].mustHitSection;
    return note.noteData + (isOnOtherSide ? 4 : 0);
}

bool ChartingState::shows(const Note& note, const Array<>& entry) const {
    if (entry.isNull() || entry[0].toFloat() != note.strumTime) return false;
    const int lane = gridLane(note);
    return isEvent(entry) ? lane < 0 : entry[1].toInt() == lane;
}

// Of several at one place the first that isn't selected, so that each can be reached.
Array<> ChartingState::entryOf(const Note& note) const {
    const Array<> entries =
        note.noteData < 0 ? Array<>(_song.events) : Array<>(_song.notes[curSec].sectionNotes);
    for (const Value& value : entries)
        if (Array<> entry = value.to<Array<>>(); shows(note, entry) && !(entry == curSelectedNote))
            return entry;
    return shows(note, curSelectedNote) ? curSelectedNote : nullptr;
}

bool ChartingState::isInView(const Array<>& entry) const {
    if (entry.isNull()) return false;
    if (!isEvent(entry)) return Array<>(_song.notes[curSec].sectionNotes).contains(entry);
    return times.holds(curSec, entry[0].toFloat()) && Array<>(_song.events).contains(entry);
}

// ---- adding, removing, choosing ----

void ChartingState::select(const Array<>& entry) {
    curSelectedNote = entry;
    const bool isEntryOfEvents = !entry.isNull() && isEvent(entry);
    curEventSelected = isEntryOfEvents ? ChartEvents{entry}.events.length - 1 : 0;
    changeEventSelected();
}

void ChartingState::addNote(Value strumTime, Value lane, Value type) {
    const double time = strumTime.isNull() ? timeAt(dummyArrow->y) : strumTime.toFloat();
    const int column = lane.isNull() ? int(std::floor(FlxG::mouse->x / GRID_SIZE)) - 1 : lane.toInt();
    const String typeName = noteTypeIntMap[type.isNull() ? currentType : type.toInt()];
    auto add = [&](int lane) {
        ChartNote note{Array<>{time, lane, 0, typeName}};
        dropEmptyType(note);
        _song.notes[curSec].sectionNotes.push(note);
        return note;
    };
    if (column < 0) {
        Array<ChartEvent> events;
        events.push(newEvent());
        Array<> entry = {time, events};
        _song.events.push({entry});
        select(entry);
    } else {
        select(add(column));
        if (isHeld("CONTROL")) add((column + 4) % 8);
    }
    updateGrid();
}

void ChartingState::deleteNote(Ref<Note> note) {
    const Array<> entry = entryOf(*note);
    if (entry == curSelectedNote) select(nullptr);
    if (note->noteData < 0) Array<>(_song.events).remove(entry);
    else Array<>(_song.notes[curSec].sectionNotes).remove(entry);
    updateGrid();
}

void ChartingState::selectNote(Ref<Note> note) {
    select(entryOf(*note));
    updateGrid();
}

void ChartingState::clearEvents() {
    _song.events = Array<ChartEvents>();
    if (!isInView(curSelectedNote)) select(nullptr);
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
    note.hold = std::max(note.hold + milliseconds, 0.0);
    updateGrid();
}

void ChartingState::doANoteThing(double time, int lane, int type) {
    const Ref<FlxPoint> place = make<FlxPoint>(strumLineNotes->at(lane)->x + 1, strumLine->y + 1);
    for (const Ref<Note>& note : curRenderedNotes->all())
        if (note->noteData == lane % 4 && note->overlapsPoint(place)) return deleteNote(note);
    addNote(time, lane, type);
}

void ChartingState::undo() {
    if (undos.length > 0) undos.pop();
}

} // namespace editors
