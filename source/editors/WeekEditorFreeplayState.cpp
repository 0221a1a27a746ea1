/*
 * Edits how the songs of a week look in freeplay: their icon, background colour and victory flag,
 * for one selected song at a time. changeSelection moves through the rows and showSong fills the
 * widgets from the song, while the widgets' callbacks write back to it and redraw. Rows, icons and
 * songs share one index, so they have to be added together and in order. A week loaded from a file
 * comes through WeekEditorState::loadedWeek and opens a new state in place of this one.
 */
#include "editors/WeekEditorFreeplayState.h"

#include "editors/MasterEditorMenu.h"
#include "editors/WeekEditorState.h"
#include "editors/editor_files.h"
#include "editors/panel.h"
#include "flixel/addons/transition/FlxTransitionableState.h"
#include "lime/system/Clipboard.h"
#include "runtime/std/Std.h"
#include "widgets/menu_parts.h"

using flixel::addons::transition::FlxTransitionableState;
using flixel::addons::ui::FlxUINumericStepper;
using lime::system::Clipboard;

namespace editors {

WeekEditorFreeplayState::WeekEditorFreeplayState(Record record)
    : weekFile{record.isNull() ? WeekData::createWeekFile() : record} {}

// ---- the list ----

void WeekEditorFreeplayState::create() {
    beginWork(weekFile);
    bg = add(menuBackdrop());
    grpSongs = add(make<GroupOf<Alphabet>>());
    const Array<WeekSong> songs = weekFile.songs;
    for (int i = 0; i < songs.length; ++i) addSong(songs[i], i);
    addEditorBox();
    // With no change given it selects the first song and fills the panel, so the panel has to be
    // there already.
    changeSelection();
    FlxG::mouse->visible = true;
    MusicBeatState::create();
}

void WeekEditorFreeplayState::addSong(const WeekSong& song, int index) {
    const Ref<Alphabet> row = grpSongs->add(make<Alphabet>(90, 320, song.name, true));
    row->isMenuItem = true;
    row->targetY = index;
    row->snapToPosition();
    const Ref<HealthIcon> icon = add(make<HealthIcon>(song.icon, false, song.hasVictory));
    icon->reload(); // it may have been drawn anew
    icon->sprTracker = row;
    iconArray.push(icon);
}

void WeekEditorFreeplayState::changeSelection(int change) {
    playMenuSound("scrollMenu", 0.4);
    const int count = grpSongs->length;
    // A week without songs has no row to light and song() is null, so the widgets keep their
    // starting values.
    if (count == 0) return;
    curSelected = wrapRow(curSelected + change, count);
    for (int i = 0; i < count; ++i) {
        // Places are counted from the selected row. With row 2 of four selected they are -2, -1, 0
        // and 1.
        grpSongs->at(i)->targetY = i - curSelected;
        grpSongs->at(i)->alpha = iconArray[i]->alpha = i == curSelected ? 1 : 0.6;
    }
    trace(song());
    showSong();
}

void WeekEditorFreeplayState::showSong() {
    iconInputText->text = song().icon;
    victoryCheckbox->checked = song().hasVictory;
    const Array<double> colour = song().shownColour();
    const Ref<FlxUINumericStepper> steppers[] = {bgColorStepperR, bgColorStepperG, bgColorStepperB};
    // The steppers come first, because both updateBG and showColour read the colour from them.
    for (int i = 0; i < int(std::size(steppers)); ++i) steppers[i]->value = std::round(colour[i]);
    if (song().hasColour()) updateBG();
    else showColour(); // it stays without one until somebody chooses
}

void WeekEditorFreeplayState::showColour() {
    bg->color = FlxColor::fromRGB(int(bgColorStepperR->value), int(bgColorStepperG->value),
                                  int(bgColorStepperB->value));
}

void WeekEditorFreeplayState::updateBG() {
    // updateBG stores the colour in the song and showColour merely paints it. In a week without
    // songs the background still changes, but there is nowhere to store it.
    if (!song().isNull())
        song().colour = {bgColorStepperR->value, bgColorStepperG->value, bgColorStepperB->value};
    showColour();
}

// ---- the panel ----

void WeekEditorFreeplayState::addEditorBox() {
    constexpr int WIDTH = 250, HEIGHT = 200, BAR = 50;
    UI_box = makePanel({"Freeplay"}, FlxG::width - WIDTH - 100, FlxG::height - HEIGHT - 60, WIDTH, HEIGHT);
    addFreeplayUI();
    add(UI_box);

    add(blackStrip(FlxG::height - BAR, BAR, 0.6));
    WeekEditorState::addFileButtons(*this, "Story Mode",
                                    Function(this, [this] { switchState(make<WeekEditorState>(weekFile)); }),
                                    Function(this, [this] { WeekEditorState::saveWeek(weekFile); }), 35);
}

void WeekEditorFreeplayState::addFreeplayUI() {
    constexpr PanelPage::Range COLOUR = {20, 0, 255};
    PanelPage page(UI_box, "Freeplay");
    page.text(10, 22, "Selected background Color R/G/B:");
    const Function update(this, [this] { updateBG(); });
    bgColorStepperR = page.stepper(10, 40, COLOUR, 255, update);
    bgColorStepperG = page.stepper(80, 40, COLOUR, 255, update);
    bgColorStepperB = page.stepper(150, 40, COLOUR, 255, update);
    page.button(10, 65, "Copy Color", Function(this, [this] { copyColour(); }));
    page.button(140, 65, "Paste Color", Function(this, [this] { pasteColour(); }));
    page.text(10, 92, "Selected icon:");
    iconInputText = page.field(10, 110, 100, "", Function(this, [this](const String& name) {
                                   // Comes before the icon is touched, as an empty week has no
                                   // entry in iconArray either.
                                   if (song().isNull()) return;
                                   song().icon = name;
                                   iconArray[curSelected]->show(name, song().hasVictory);
                               }));
    page.checkBox(10, 140, "Hide Week from Freeplay?", weekFile.hideFreeplay,
                  Function(this, [this](bool checked) { weekFile.hideFreeplay = checked; }));
    victoryCheckbox = page.checkBox(140, 140, "Has Victory Icon", false, Function(this, [this](bool checked) {
                                        if (song().isNull()) return;
                                        song().hasVictory = checked;
                                        iconArray[curSelected]->show(song().icon, checked);
                                    }));
}

void WeekEditorFreeplayState::copyColour() {
    // Takes the colour on screen, so it also works for a song that has none of its own. The text,
    // such as "255,0,10", is what pasteColour reads.
    const FlxColor colour = bg->color;
    Clipboard::set_text(""_s + colour.red + "," + colour.green + "," + colour.blue);
}

// Three numbers with commas between; what is none is passed over.
void WeekEditorFreeplayState::pasteColour() {
    const Value copied = Clipboard::get_text();
    if (copied.isNull()) return;
    // "300,x,-20,7" gives 255, 20 and 7: too large is cut to 255, a minus sign is dropped and "x"
    // is passed over.
    Array<int> numbers;
    for (const String& piece : copied.text().trim().split(","))
        if (const Value number = Std::parseInt(piece); !number.isNull())
            numbers.push(number.toInt() > 255 ? 255 : std::abs(number.toInt()));
    // Too few numbers leave the colour as it was; a fourth and later ones are ignored.
    if (numbers.length < 3) return;
    bgColorStepperR->value = numbers[0];
    bgColorStepperG->value = numbers[1];
    bgColorStepperB->value = numbers[2];
    // Called once all three are set, so the song gets the whole new colour.
    updateBG();
}

// ---- frames ----

void WeekEditorFreeplayState::update(double elapsed) {
    if (!WeekEditorState::loadedWeek.isNull()) {
        MusicBeatState::update(elapsed);
        FlxTransitionableState::skipNextTransIn = FlxTransitionableState::skipNextTransOut = true;
        // The exchange empties loadedWeek while handing it on. Were it left full, the new state
        // would find it in its first update and switch again without end.
        switchState(make<WeekEditorFreeplayState>(std::exchange(WeekEditorState::loadedWeek, nullptr)));
        // The keys are left out in this frame, since this state is about to be replaced.
        return;
    }
    if ((*FlxG::keys->justPressed)["ESCAPE"]) MasterEditorMenu::returnFromEditor();
    if (controls->UI_UP_P) changeSelection(-1);
    if (controls->UI_DOWN_P) changeSelection(1);
    MusicBeatState::update(elapsed);
}

} // namespace editors
