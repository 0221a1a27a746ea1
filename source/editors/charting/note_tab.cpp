/*
 * Builds the tab for the selected note and keeps it in step with the selection. The widgets'
 * callbacks write into curSelectedNote and have the grid redrawn; updateNoteUI() goes the other
 * way and fills the widgets from the note. For an event it fills in the time and leaves the rest
 * to updateEventUI().
 */
#include "editors/ChartingState.h"
#include "song/Conductor.h"

namespace editors {

// The number stands in front so that atoi() can read it back from the chosen label: "3. name"
// gives 3, and a name that does not begin with a number gives 0.
static String typeLabel(int number, const String& name) {
    return number > 0 ? Value(number).text() + ". " + name : name;
}

void ChartingState::addNoteUI() {
    PanelPage page(UI_box, "Note");
    page.text(10, 10, "Sustain length:");
    stepperSusLength = page.stepper(10, 25, {0, 0, 0, 3}, 0, // see updateNoteUI()
                                    Function(this, [this](double length) {
                                        // The stepper reports the whole length, but a difference
                                        // is wanted: from 250 to 400 passes 150.
                                        if (!curSelectedNote.isNull())
                                            changeNoteSustain(length - ChartNote{curSelectedNote}.hold);
                                    }));
    page.text(10, 50, "Strum time (in miliseconds):");
    strumTimeInputText = page.field(
        10, 65, 180, "0", Function(this, [this](String typed) {
            if (curSelectedNote.isNull()) return;
            const double time = std::atof(typed.c_str());
            // Text that is no number counts as 0, as do "inf" and "nan". A time behind the end of
            // the music becomes its length.
            curSelectedNote.set(0, std::isfinite(time) ? std::min(time, FlxG::sound->music->length) : 0);
            reloadGridLayer();
        }));
    // Waits until typing ends. A half-typed time may lie in another section, and dropping the note
    // then would cut the input short.
    strumTimeInputText->onEnd = Function(this, [this] {
        updateNoteUI();
        dropUnseen();
    });

    Array<String> labels;
    for (int number = 0; number < noteTypeIntMap.size(); ++number)
        labels.push(typeLabel(number, noteTypeIntMap[number]));
    page.text(10, 90, "Note type:");
    noteTypeDropDown = page.list(10, 105, labels, "", Function(this, [this](String label) {
                                     currentType = std::atoi(label.c_str());
                                     setType(curSelectedNote, currentType);
                                 }));
}

void ChartingState::updateNoteUI() {
    if (curSelectedNote.isNull()) return;
    strumTimeInputText->text = curSelectedNote[0].text();
    if (isEvent(curSelectedNote)) return updateEventUI();
    const ChartNote note{curSelectedNote};
    // Step and maximum follow the tempo and come before the value, which the stepper holds within
    // its limits. Steps of 125 ms give 62.5 and 8000.
    stepperSusLength->stepSize = Conductor::stepCrochet / 2;
    stepperSusLength->max = Conductor::stepCrochet * 64;
    stepperSusLength->value = note.hold;
    // A note stored without a type leaves currentType alone, so the choice for new notes outlasts
    // selecting it.
    if (note.type.isNull()) return;
    const String name = note.type.text();
    currentType = noteTypeMap[name];
    noteTypeDropDown->selectedLabel = typeLabel(currentType, currentType > 0 ? name : String(""));
}

} // namespace editors
