/*
 * Draws the section on screen and the one after it: cells, lines, notes, hold bars and labels.
 * reloadGridLayer() rebuilds the cells, which is needed when zoom, beats or tempo change, and ends
 * in updateGrid(), which refills just the notes and what hangs on them. Both compute times afresh
 * from _song first, since heights and section limits rest on it. For the current section show()
 * records the chart entry beside each note, in the same order, so that a clicked note leads back
 * to its entry by index.
 */
#include "editors/ChartingState.h"
#include "flixel/addons/display/FlxGridOverlay.h"
#include "settings/Paths.h"
#include "song/Conductor.h"

using flixel::addons::display::FlxGridOverlay;
using flixel::text::FlxTextBorderStyle;

namespace editors {

static constexpr unsigned LANE_COLOURS[] = {0xFFB06BFF, 0xFF35B5FF, 0xFF45DB8C, 0xFFFF5570};

// ---- the cells ----

void ChartingState::updateZoom() {
    const double factor = zoom();
    // A factor of 0.5 reads "Zoom: 2 / 1", a factor of 2 reads "Zoom: 1 / 2".
    zoomTxt->text = factor < 1 ? "Zoom: "_s + std::round(1 / factor) + " / 1" : "Zoom: 1 / "_s + factor;
    reloadGridLayer();
}

// Goes by time, not by the number of sections in the chart. One that starts exactly at the end of
// the music still counts.
bool ChartingState::hasNextSection() const { return sectionStartTime(1) <= FlxG::sound->music->length; }

Ref<FlxSprite> ChartingState::makeGrid(double beats) const {
    // Nine columns: the first for events, then eight lanes. A beat has four rows.
    return FlxGridOverlay::create(GRID_SIZE, GRID_SIZE, GRID_SIZE * 9, int(beats * 4 * rowHeight()));
}

void ChartingState::addLine(double x, double y, int width, int height, FlxColor colour) {
    gridLayer->add(make<FlxSprite>(x, y))->makeGraphic(width, height, colour, true);
}

void ChartingState::reloadGridLayer() {
    times = SectionTimes(_song);
    // The new times apply to the whole chart, so all sections are placed here; updateGrid() places
    // the current one alone.
    for (int section = 0; section < _song.notes.length; ++section) placeNotes(section);
    lastSecBeats = getSectionBeats();
    lastSecBeatsNext = hasNextSection() ? getSectionBeats(curSec + 1) : 0;

    gridLayer->clear();
    gridBG = makeGrid(lastSecBeats);
    nextGridBG = makeGrid(lastSecBeatsNext);
    // The next grid starts where the current one ends. setupSusNote() compares with this y to tell
    // the sections apart.
    nextGridBG->y = gridBG->height;
    gridLayer->add(nextGridBG);
    gridLayer->add(gridBG);

    const int width = GRID_SIZE * 9, height = int(gridBG->height + nextGridBG->height);
    // Later members are drawn over earlier ones: this sheet dims the next grid, while the lines
    // added after it keep their full colour.
    addLine(0, nextGridBG->y, width, int(nextGridBG->height), 0x66000000); // darker
    // Starts at 1, since beat 0 is the upper edge: four beats get three lines.
    if (vortex)
        for (int beat = 1; beat < lastSecBeats; ++beat)
            addLine(0, 4 * rowHeight() * beat, width, 1, 0x44FF0000);
    // They part the event column from lanes 0 to 3, and those from lanes 4 to 7.
    for (const int column : {1, 5}) addLine(column * GRID_SIZE, 0, 2, height, FlxColor::BLACK);
    updateWaveform();
    updateGrid();
}

// ---- what lies on them ----

void ChartingState::updateGrid() {
    for (const Ref<FlxTypedGroup>& group :
         std::initializer_list<Ref<FlxTypedGroup>>{curRenderedNotes, curRenderedSustains, curRenderedNoteType,
                                                   nextRenderedNotes, nextRenderedSustains})
        group->clear();
    // Emptied together with the notes, or the indexes of the two lists would no longer match.
    shownEntries.clear();
    times = SectionTimes(_song);
    placeNotes(curSec);
    Conductor::changeBPM(times.tempo(curSec));
    showSection(curSec);
    showEvents(curSec);
    // The last section has none after it whose notes could be shown.
    if (curSec + 1 < _song.notes.length) showSection(curSec + 1);
    showEvents(curSec + 1);
}

Ref<Note> ChartingState::show(const Array<>& entry, bool isNextSection) {
    if (!isNextSection) shownEntries.push(entry);
    return (isNextSection ? nextRenderedNotes : curRenderedNotes)->add(setupNoteData(entry, isNextSection));
}

void ChartingState::showSection(int section) {
    const ChartSection shown = _song.notes[section];
    const bool isNext = section > curSec;
    for (const ChartNote& entry : shown.sectionNotes) {
        const Ref<Note> note = show(entry, isNext);
        // In a must-hit section lanes 0 to 3 are the player's, otherwise lanes 4 to 7: lane 5 with
        // mustHitSection off gives false != true, so it must be pressed.
        note->mustPress = shown.mustHitSection != (entry.lane > 3);
        if (note->sustainLength > 0)
            (isNext ? nextRenderedSustains : curRenderedSustains)->add(setupSusNote(note));
        if (!isNext && !note->noteType.isEmpty()) addTypeLabel(note);
    }
}

void ChartingState::showEvents(int section) {
    const bool isNext = section > curSec;
    for (const ChartEvents& entry : _song.events) {
        // Events lie in one list for the whole song, so their time decides where they are shown.
        if (!times.holds(section, entry.time)) continue;
        const Ref<Note> marker = show(entry, isNext);
        if (!isNext) addEventLabel(marker);
    }
}

Ref<Note> ChartingState::setupNoteData(Array<> entry, bool isNextSection) {
    const ChartNote data{entry};
    const bool isMarker = isEvent(entry);
    // Lane -1 puts a marker at x = 0 below, in the column before the lanes.
    int lane = isMarker ? -1 : data.lane;
    Ref<Note> note = make<Note>(data.time, lane % 4, nullptr, false, true);
    if (isMarker) {
        const ChartEvents marked{entry};
        note->loadGraphic(Paths::image("eventArrow"));
        note->eventName = getEventName(marked.events);
        note->eventLength = marked.events.length;
        // Values are taken over for a single event. For several, the label shows their names
        // alone.
        if (note->eventLength == 1) {
            note->eventVal1 = marked.events[0].value1;
            note->eventVal2 = marked.events[0].value2;
        }
    } else {
        note->sustainLength = data.hold;
        note->noteType = data.type.toText();
    }
    // At small zooms a step is lower than a note; smaller ones cover less of each other.
    const double size = GRID_SIZE * std::sqrt(std::min(zoom(), 1.0));
    note->setGraphicSize(size, size);
    // setGraphicSize() changes the scale alone. Width and height, which the mouse test, bars and
    // labels use, follow with this call.
    note->updateHitbox();

    // Whoever sings stays on one side of the grid.
    const int section = curSec + isNextSection;
    // When the next section turns the sides round, its lane 1 is drawn as 5 and lane 6 as 2. Only
    // the picture moves; the entry keeps its lane.
    const bool changesSides =
        isNextSection && _song.notes[section].mustHitSection != shownSection().mustHitSection;
    if (changesSides && !isMarker) lane = lane > 3 ? lane - 4 : lane + 4;
    // One cell is skipped for the event column, and half of the space left over centres a smaller
    // note.
    note->x = (lane + 1) * GRID_SIZE + (GRID_SIZE - size) / 2;
    constexpr double HIGHEST = -150;
    // An entry timed long before its section is drawn at this height instead of far above the
    // grid.
    note->y = std::max(yOf(data.time, section), HIGHEST);
    note->alpha = isNextSection ? 0.6 : 1;
    return note;
}

Ref<FlxSprite> ChartingState::setupSusNote(Ref<Note> note) {
    constexpr int WIDTH = 8;
    const double middle = note->width * 0.5;
    // The comparison adds 1 for a note of the next section, whose steps may have another length.
    const int section = curSec + (note->y >= nextGridBG->y);
    const double length = note->sustainLength / times.stepLength(section) * rowHeight();
    constexpr double LONGEST = 1e6; // pixels
    const double shortest = std::max(std::trunc(rowHeight() * 0.5 + middle), 1.0);
    // The bar starts at the note's middle and ends with the row its hold reaches. With rows and
    // notes of 40 pixels and a hold of four steps it is 160 + 40 - 20 = 180 high and ends 200
    // below the note's top. The upper limit keeps the conversion to int in range.
    const double height = std::clamp(std::floor(length + rowHeight() - middle), shortest, LONGEST);
    Ref<FlxSprite> bar = make<FlxSprite>(note->x + middle - WIDTH / 2, note->y + middle);
    bar->makeGraphic(WIDTH, int(height), FlxColor::WHITE, true);
    bar->color = LANE_COLOURS[note->noteData & 3];
    bar->shader = note->shader; // with the player's own shift
    return bar;
}

// ---- labels ----

void ChartingState::addTypeLabel(const Ref<Note>& note) {
    // A type that is in no list keeps its name in the chart and shows as "?".
    const String number =
        noteTypeMap.exists(note->noteType) ? Value(noteTypeMap[note->noteType]).text() : String("?");
    const Ref<AttachedFlxText> label = curRenderedNoteType->add(make<AttachedFlxText>(0, 0, 100, number, 24));
    label->setFormat(Paths::font("vcr.ttf"), 24, FlxColor::WHITE, "center", FlxTextBorderStyle::OUTLINE,
                     FlxColor::BLACK);
    // The label is 100 wide, so its middle lands 2 pixels left of the note's middle.
    label->xAdd = note->width / 2 - 52;
    label->yAdd = note->height / 2 - 14;
    label->sprTracker = note;
}

void ChartingState::addEventLabel(const Ref<Note>& marker) {
    // An entry without events also takes the first form.
    const bool isOne = marker->eventLength < 2;
    const String line = isOne
                            ? "Event: " + marker->eventName + " (" + std::floor(marker->strumTime) + " ms)" +
                                  "\nValue 1: " + marker->eventVal1 + "\nValue 2: " + marker->eventVal2
                            : Value(marker->eventLength).text() + " Events:\n" + marker->eventName;
    const Ref<AttachedFlxText> label = curRenderedNoteType->add(make<AttachedFlxText>(0, 0, 400, line, 12));
    label->setFormat(Paths::font("vcr.ttf"), 12, FlxColor::WHITE, "right", FlxTextBorderStyle::OUTLINE_FAST,
                     FlxColor::BLACK);
    // With a width of 400 and text set to the right, the label ends 10 pixels before the marker.
    label->xAdd = -410;
    label->yAdd = isOne ? 0 : 8;
    label->sprTracker = marker;
}

String ChartingState::getEventName(Array<ChartEvent> events) const {
    return events.map([](const ChartEvent& event) { return event.name; }).join(", ");
}

} // namespace editors
