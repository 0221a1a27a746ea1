#include "editors/ChartingState.h"
#include "editors/content_list.h"
#include "settings/content_files.h"
#include "widgets/menu_parts.h"

namespace editors {

// The game's own, and what their values mean.
static constexpr const char* EVENTS[][2] = {
    {"", "Nothing. Yep, that's right."},
    {"Dadbattle Spotlight", "Used in Dad Battle,\nValue 1: 0/1 = ON/OFF,\n2 = Target Dad\n3 = Target BF"},
    {"Hey!",
     "Plays the \"Hey!\" animation from Bopeebo,\nValue 1: BF = Only Boyfriend, GF = Only Girlfriend,\n"
     "Something else = Both.\nValue 2: Custom animation duration,\nleave it blank for 0.6s"},
    {"Set GF Speed",
     "Sets GF head bopping speed,\nValue 1: 1 = Normal speed,\n2 = 1/2 speed, 4 = 1/4 speed etc.\n"
     "Used on Fresh during the beatbox parts.\n\nWarning: Value must be integer!"},
    {"Philly Glow", "Exclusive to Week 3\nValue 1: 0/1/2 = OFF/ON/Reset Gradient\n \n"
                    "No, i won't add it to other weeks."},
    {"Kill Henchmen", "For Mom's songs, don't use this please, i love them :("},
    {"Add Camera Zoom",
     "Used on MILF on that one \"hard\" part\nValue 1: Camera zoom add (Default: 0.015)\n"
     "Value 2: UI zoom add (Default: 0.03)\nLeave the values blank if you want to use Default."},
    {"BG Freaks Expression", "Should be used only in \"school\" Stage!"},
    {"Trigger BG Ghouls", "Should be used only in \"schoolEvil\" Stage!"},
    {"Play Animation", "Plays an animation on a Character,\nonce the animation is completed,\n"
                       "the animation changes to Idle\n\nValue 1: Animation to play.\n"
                       "Value 2: Character (Dad, BF, GF)"},
    {"Camera Follow Pos", "Value 1: X\nValue 2: Y\n\nThe camera won't change the follow point\n"
                          "after using this, for getting it back\nto normal, leave both values blank."},
    {"Alt Idle Animation", "Sets a specified suffix after the idle animation name.\n"
                           "You can use this to trigger 'idle-alt' if you set\nValue 2 to -alt\n\n"
                           "Value 1: Character to set (Dad, BF or GF)\n"
                           "Value 2: New suffix (Leave it blank to disable)"},
    {"Screen Shake", "Value 1: Camera shake\nValue 2: HUD shake\n\n"
                     "Every value works as the following example: \"1, 0.05\".\n"
                     "The first number (1) is the duration.\nThe second number (0.05) is the intensity."},
    {"Change Character", "Value 1: Character to change (Dad, BF, GF)\nValue 2: New character's name"},
    {"Change Scroll Speed", "Value 1: Scroll Speed Multiplier (1 is default)\n"
                            "Value 2: Time it takes to change fully in seconds."},
    {"Set Property", "Value 1: Variable name\nValue 2: New value"},
};

void ChartingState::listEvents() {
    eventStuff = {};
    for (auto [name, description] : EVENTS) eventStuff.push({name, description});
    const Map<String, String> custom = listContent("custom_events", ".txt", true);
    for (const String& name : custom.keys())
        if (!(name == "readme")) eventStuff.push({name, readText(custom[name])});
}

void ChartingState::addEventsUI() {
    PanelPage page(UI_box, "Events");
    descText = page.text(20, 200, "");
    page.text(20, 30, "Event:");
    page.text(20, 90, "Value 1:");
    value1InputText = page.field(20, 110, 100, "");
    page.text(20, 130, "Value 2:");
    value2InputText = page.field(20, 150, 100, "");

    auto smallButton = [&](double x, const char* label, FlxColor colour, Function onClick) {
        constexpr int SIZE = 20;
        Ref<PanelPage::FlxButton> button = page.button(x, 50, label, onClick);
        button->setGraphicSize(SIZE, SIZE);
        button->updateHitbox();
        button->color = colour;
        button->label->size = 12;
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
    eventDropDown = page.list(20, 50, names, "", Function(this, [this](String name) { chooseEvent(name); }));
}

void ChartingState::setAllLabelsOffset(Ref<flixel::ui::FlxButton> button, double x, double y) {
    for (const Ref<FlxPoint>& offset : button->labelOffsets) offset->set(x, y);
}

// ---- what is selected ----

ChartEvent ChartingState::selectedEvent() const {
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
    if (place == eventStuff.length) { // of a script that isn't here
        eventStuff.push({name, ""});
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
        curEventSelected = std::max(curEventSelected - 1, 0);
        changeEventSelected();
    } else {
        Array<>(_song.events).remove(curSelectedNote);
        select(nullptr);
    }
    updateGrid();
}

} // namespace editors
