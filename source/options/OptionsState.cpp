/*
 * Shows a column of categories and opens the page of the chosen one. listCategories() turns the
 * table into translated labels and files an action under each; addRows() draws the labels, and
 * ACCEPT finds the action by the selected label. create() needs that order, and the rows must
 * exist before changeSelection() can place the arrows beside one.
 */
#include "options/OptionsState.h"

#include "options/ControlsSubState.h"
#include "options/GameplaySettingsSubState.h"
#include "options/GraphicsSettingsSubState.h"
#include "options/NoteOffsetState.h"
#include "options/NotesSubState.h"
#include "options/VisualsUISubState.h"
#include "options/page.h"
#include "screens/CustomFadeTransition.h"
#include "screens/LoadingState.h"
#include "screens/create_screen.h"
#include "settings/ClientPrefs.h"
#include "settings/Locale.h"
#include "shell/DiscordClient.h"

namespace options {

// The order here is the order on the screen. Each text is a key for Locale, and each page is built
// only when its action runs.
static constexpr struct Category {
    const char* text;
    Ref<FlxState> (*make)();
} CATEGORIES[] = {
    {"noteColorsOption", makeScreen<NotesSubState>},
    {"controlsOption", makeScreen<ControlsSubState>},
    {"delayOption", makeScreen<NoteOffsetState>},
    {"graphicsOption", makeScreen<GraphicsSettingsSubState>},
    {"visualsUIOption", makeScreen<VisualsUISubState>},
    {"gameplayOption", makeScreen<GameplaySettingsSubState>},
};

Array<String> OptionsState::options;
Map<String, Function> OptionsState::things;

void OptionsState::create() {
    listCategories();
    DiscordClient::changePresence("Options Menu");
    checker = addPageBackdrop(*this);
    // Replaces the position that addPageBackdrop() took from the hub's own checkerX and checkerY.
    checker->setPosition(BaseOptionsMenu::checkerX, BaseOptionsMenu::checkerY);
    checker->scrollFactor.set(0.07, 0);
    addRows();
    changeSelection();
    ClientPrefs::saveSettings();
    MusicBeatState::create();
}

// The actions outlive the hub, so they look for the one that is open.
void OptionsState::listCategories() {
    // Both are static: without emptying them, a second visit would list each category twice.
    options = {};
    things = {};
    for (const Category& category : CATEGORIES) {
        const String label = kavo::Locale::get(category.text);
        options.push(label);
        // The label is the key, so two categories must not have the same translation; the later
        // one would replace the other's action.
        things.set(label, Function([make = category.make] {
                       if (const Ref<OptionsState> hub = cast<OptionsState>(FlxG::state)) hub->open(make());
                   }));
    }
}

void OptionsState::addRows() {
    constexpr double DISTANCE = 100;
    grpOptions = add(make<GroupOf<Alphabet>>());
    for (int i = 0; i < options.length; ++i) {
        const Ref<Alphabet> row = grpOptions->add(make<Alphabet>(128, 0, options[i], true));
        // Centres the column: with six rows the first is moved by (0 - 3) * 100 + 50 = -250 and
        // the last by 250.
        row->y = (FlxG::height - row->height) / 2 + (i - options.length / 2.0) * DISTANCE + DISTANCE / 2;
    }
    selectorLeft = add(make<Alphabet>(0, 0, ">", true));
    selectorRight = add(make<Alphabet>(0, 0, "<", true));
}

// ---- choosing ----

void OptionsState::update(double elapsed) {
    MusicBeatState::update(elapsed);
    // Copied after the base class has moved the pattern, so that a page opened later starts from
    // the newest place.
    checkerX = checker->x;
    checkerY = checker->y;
    if (controls->UI_UP_P) changeSelection(-1);
    if (controls->UI_DOWN_P) changeSelection(1);
    if (controls->BACK) {
        playMenuSound("cancelMenu");
        switchState(createScreen("MainMenuState"));
    } else if (controls->ACCEPT) {
        openSelectedSubstate(options[curSelected]);
    }
}

void OptionsState::changeSelection(int change) {
    const int count = options.length;
    curSelected = wrapRow(curSelected + change, count);
    for (int i = 0; i < count; ++i) {
        const Ref<Alphabet> row = grpOptions->at(i);
        row->targetY = i - curSelected;
        row->alpha = i == curSelected ? 1 : 0.6;
    }
    const Ref<Alphabet> chosen = grpOptions->at(curSelected);
    selectorLeft->setPosition(chosen->x - 63, chosen->y);
    selectorRight->setPosition(chosen->x + chosen->width + 15, chosen->y);
    playMenuSound("scrollMenu");
}

void OptionsState::openSelectedSubstate(String label) { things[label](); }

void OptionsState::open(const Ref<FlxState>& page) {
    // A sub-state lies over the hub, which stays; any other state replaces it.
    if (const Ref<FlxSubState> above = cast<FlxSubState>(page)) openSubState(above);
    else LoadingState::loadAndSwitchState(page);
}

// Nobody has to wait until the screen has faded in.
void OptionsState::openSubState(Ref<FlxSubState> sub) {
    // Decides whether the hub goes on updating underneath. Below a page it must not, or the up and
    // down keys would move the hub's selection too.
    persistentUpdate = CustomFadeTransition::reveals(sub);
    MusicBeatState::openSubState(sub);
}

void OptionsState::closeSubState() {
    MusicBeatState::closeSubState();
    ClientPrefs::saveSettings();
}

} // namespace options
