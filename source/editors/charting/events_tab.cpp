/*
 * Lists the events that can be chosen and edits those in the selected entry of the chart. An entry
 * holds its events at one time: curSelectedNote is the entry, curEventSelected the place in it,
 * and selectedEvent() joins them, giving null when a note or nothing is selected. Callbacks of the
 * page change that event and draw the grid again. eventStuff, pairs of name and description, feeds
 * both the drop-down and the description, so listEvents() has to run before addEventsUI().
 */
#include "editors/ChartingState.h"
#include "editors/content_list.h"
#include "play/events/actions.h"
#include "settings/content_files.h"
#include "widgets/menu_parts.h"

namespace editors {

void ChartingState::listEvents() {
    eventStuff = {{"", "Nothing. Yep, that's right."}};
    for (const BuiltInEvent& event : builtInEvents()) eventStuff.push({event.name, event.description});
    const Map<String, String> custom = listContent("custom_events", ".txt", true);
    for (const String& name : custom.keys())
        if (!(name == "readme")) eventStuff.push({name, readText(custom[name])});
}

void ChartingState::addEventsUI() {
    PanelPage page(UI_box, "Events");
    descText = page.text(20, 200, "");
    page.text(20, 30, "Event:");
    page.text(20, 90, "Value 1:");
    // Looks up the event when the text changes, not when the page is built. Without one the text
    // just stays in its field, where newEvent() finds it.
    auto setValue = [this](auto change) {
        return Function(this, [this, change](String value) {
            const ChartEvent event = selectedEvent();
            if (event.isNull()) return;
            change(event, value);
            updateGrid();
        });
    };
    value1InputText = page.field(
        20, 110, 100, "", setValue([](ChartEvent event, const String& value) { event.value1 = value; }));
    page.text(20, 130, "Value 2:");
    value2InputText = page.field(
        20, 150, 100, "", setValue([](ChartEvent event, const String& value) { event.value2 = value; }));

    auto smallButton = [&](double x, const char* label, FlxColor colour, Function onClick) {
        constexpr int SIZE = 20;
        Ref<PanelPage::FlxButton> button = page.button(x, 50, label, onClick);
        button->setGraphicSize(SIZE, SIZE);
        button->updateHitbox();
        button->color = colour;
        button->label->size = 12;
        // The label is 80 wide, the button 20: (20 - 80) / 2 = -30 centres it.
        setAllLabelsOffset(button, -30, 0);
        return button;
    };
    smallButton(150, "-", FlxColor::RED, Function(this, [this] { removeEvent(); }))->label->color =
        FlxColor::WHITE;
    smallButton(180, "+", FlxColor::GREEN, Function(this, [this] { addEvent(); }))->label->color =
        FlxColor::WHITE;
    smallButton(220, "<", FlxColor::WHITE, Function(this, [this] { changeEventSelected(-1); }));
    smallButton(250, ">", FlxColor::WHITE, Function(this, [this] { changeEventSelected(1); }));
    selectedEventText = page.text(80, 76, "Selected Event: None");
    selectedEventText->fieldWidth = 256;
    selectedEventText->alignment = "center";

    const Array<String> names = eventStuff.map([](const Array<String>& event) { return event[0]; });
    // Added last, so that it unfolds over the fields.
    eventDropDown = page.list(20, 50, names, "", Function(this, [this](String name) { chooseEvent(name); }));
}

void ChartingState::setAllLabelsOffset(Ref<flixel::ui::FlxButton> button, double x, double y) {
    // A button has an offset for each of its states; if one were left out, the label would jump
    // under the mouse.
    for (const Ref<FlxPoint>& offset : button->labelOffsets) offset->set(x, y);
}

// ---- what is selected ----

ChartEvent ChartingState::selectedEvent() const {
    // curEventSelected isn't checked here: changeEventSelected() keeps it in range, so it has to
    // follow when another entry is selected.
    const bool isEntryOfEvents = !curSelectedNote.isNull() && isEvent(curSelectedNote);
    return isEntryOfEvents ? ChartEvents{curSelectedNote}.events[curEventSelected] : ChartEvent{nullptr};
}

void ChartingState::changeEventSelected(int change) {
    const bool isEntryOfEvents = !curSelectedNote.isNull() && isEvent(curSelectedNote);
    const int count = isEntryOfEvents ? ChartEvents{curSelectedNote}.events.length : 0;
    curEventSelected = count > 0 ? wrapRow(curEventSelected + change, count) : 0;
    selectedEventText->text = count > 0 ? "Selected Event: "_s + (curEventSelected + 1) + " / " + count
                                        : String("Selected Event: None");
    updateNoteUI();
}

void ChartingState::updateEventUI() {
    const ChartEvent event = selectedEvent();
    if (event.isNull()) return;
    showEventName(event.name);
    value1InputText->text = event.value1;
    value2InputText->text = event.value2;
}

void ChartingState::showEventName(const String& name) {
    int place = 0;
    while (place < eventStuff.length && !(eventStuff[place][0] == name)) ++place;
    // place is then the old length, which becomes the index of the pair pushed here: with 20 pairs
    // it is 20, and eventStuff[20] is the new one.
    if (place == eventStuff.length) { // of a script that isn't here
        eventStuff.push({name, ""});
        // The list must know the name before it can be selected.
        eventDropDown->setData(FlxUIDropDownMenuCustom::makeStrIdLabelArray(
            eventStuff.map([](const Array<String>& event) { return event[0]; })));
    }
    eventDropDown->selectedLabel = name;
    descText->text = eventStuff[place][1];
}

// ---- changes ----

ChartEvent ChartingState::newEvent() const {
    return {Array<>{eventDropDown->selectedLabel, value1InputText->text, value2InputText->text}};
}

void ChartingState::chooseEvent(const String& name) {
    showEventName(name);
    ChartEvent event = selectedEvent();
    if (event.isNull()) return;
    event.name = name;
    updateGrid();
}

void ChartingState::addEvent() {
    if (selectedEvent().isNull()) return;
    ChartEvents{curSelectedNote}.events.push({Array<>{"", "", ""}});
    changeEventSelected(1);
    updateGrid();
}

void ChartingState::removeEvent() {
    if (selectedEvent().isNull()) return;
    Array<ChartEvent> events = ChartEvents{curSelectedNote}.events;
    if (events.length > 1) {
        events.splice(curEventSelected, 1);
        // Of three events, removing index 2 selects 1; removing index 0 stays at 0, where the next
        // one has moved up.
        curEventSelected = std::max(curEventSelected - 1, 0);
        changeEventSelected();
    } else {
        // An entry without events isn't kept, and the selection must not point to one that has
        // left the chart.
        Array<>(_song.events).remove(curSelectedNote);
        select(nullptr);
    }
    updateGrid();
}

} // namespace editors
