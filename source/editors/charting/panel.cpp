/*
 * Builds the tabbed panel and takes what its widgets report. getEvent() sorts reports by kind:
 * takeNumber() knows steppers by their names, takeText() compares the fields themselves. Changes
 * to tempo or beats are passed to changeTempo() as functions, because it must note the music's
 * place before the change and find it again after.
 */
#include "editors/ChartingState.h"
#include "settings/Paths.h"
#include "song/Conductor.h"

using flixel::addons::ui::FlxUIInputText, flixel::addons::ui::FlxUINumericStepper;

namespace editors {

void ChartingState::addPanel() {
    UI_box =
        add(makePanel({"Song", "Section", "Note", "Events", "Charting"}, 640 + GRID_SIZE / 2, 25, 300, 400));
    addSongUI();
    addSectionUI();
    addNoteUI();
    addEventsUI();
    addChartingUI();
}

// ---- what its widgets say ----

void ChartingState::getEvent(String id, Value sender, Value data, Array<> params) {
    if (id == FlxUINumericStepper::CHANGE_EVENT) {
        // A sender that is no such stepper fails the test and is passed over.
        if (const Ref<FlxUINumericStepper> stepper = sender.to<Ref<FlxUINumericStepper>>())
            takeNumber(stepper->name, stepper->value);
    } else if (id == FlxUIInputText::CHANGE_EVENT) {
        if (const Ref<FlxUIInputText> field = sender.to<Ref<FlxUIInputText>>()) takeText(field);
    }
}

void ChartingState::takeNumber(const String& stepper, double value) {
    // A handle on the section in the chart, so what the functions below assign ends up in _song.
    ChartSection section = _song.notes[curSec];
    if (stepper == "song_speed") _song.speed = value;
    if (stepper == "song_bpm") changeTempo([&] { _song.bpm = tempBpm = value; });
    if (stepper == "section_bpm") changeTempo([&] { section.bpm = value; });
    if (stepper == "section_beats") changeTempo([&] { section.sectionBeats = value; });
    if (stepper == "note_susLength" && !curSelectedNote.isNull())
        changeNoteSustain(value - ChartNote{curSelectedNote}.hold);
    if (stepper.endsWith("_volume")) applyVolumes();
}

void ChartingState::takeText(const Ref<FlxUIInputText>& field) {
    if (field == UI_songTitle) {
        _song.song = field->text;
        lastSong = Paths::formatToSongPath(_song.song); // it is still the same work
    }
    if (field == noteSplashesInputText) _song.splashSkin = field->text;
    if (field == strumTimeInputText && !curSelectedNote.isNull()) {
        const double time = std::atof(field->text.c_str());
        curSelectedNote.set(0, std::isfinite(time) ? std::min(time, FlxG::sound->music->length) : 0);
        reloadGridLayer();
    }
    ChartEvent event = selectedEvent();
    // The two value fields need a selected event. Other fields have done their work above and
    // return without another redraw.
    if (event.isNull()) return;
    if (field == value1InputText) event.value1 = field->text;
    else if (field == value2InputText) event.value2 = field->text;
    else return;
    updateGrid();
}

// The music stays where it is in the section on screen, whatever that means in milliseconds.
void ChartingState::changeTempo(const std::function<void()>& change) {
    // The place is kept in beats from the section's start. With the whole song at 120, a section
    // starting at 2000 and the music at 3000, that is 2 beats; at 60 the section starts at 4000
    // and the music goes to 6000.
    const double beat = times.beatAt(FlxG::sound->music->time) - times.beatAt(sectionStartTime());
    // Noted before the move, so that music that was running can be set going again afterwards.
    const bool wasPlaying = FlxG::sound->music->playing;
    change();
    // Comes between change and conversion: the lines below need times to know the new tempo.
    mapTempo();
    const double time = times.timeOf(times.beatAt(sectionStartTime()) + beat);
    // Fewer beats can push the place out of the section. Music at beat 3 goes to the start when
    // the section shrinks to 2 beats.
    moveMusic(times.holds(curSec, time) ? time : sectionStartTime());
    if (wasPlaying) togglePlaying();
    reloadGridLayer();
    dropUnseen();
    updateNoteUI();
}

} // namespace editors
