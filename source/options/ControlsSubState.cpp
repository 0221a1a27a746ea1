/*
 * Builds the page of key binds from the ROWS table and lets the player give each action two keys.
 * In each frame update() goes either to browse(), which moves curSelected and curAlt, or, while
 * rebindingKey is set, to waitForKey(), which ends in bind() or gives up. New binds go into
 * ClientPrefs::keyBinds at once, and reloadKeys() builds the key texts anew from there. The two
 * text columns have entries only for rows with keys, so they are indexed through
 * getInputTextNum(), not by row number.
 */
#include "options/ControlsSubState.h"

#include "options/page.h"
#include "settings/ClientPrefs.h"
#include "settings/InputFormatter.h"
#include "settings/Locale.h"

namespace options {

static constexpr struct {
    const char *label, *action; // without an action: a heading, or a gap
} ROWS[] = {
    {"notesNCOText", ""},
    {"leftNCOText", "note_left"},
    {"downNCOText", "note_down"},
    {"upNCOText", "note_up"},
    {"rightNCOText", "note_right"},
    {"", ""},
    {"uiNCOText", ""},
    {"leftNCOText", "ui_left"},
    {"downNCOText", "ui_down"},
    {"upNCOText", "ui_up"},
    {"rightNCOText", "ui_right"},
    {"", ""},
    {"resetNCOText", "reset"},
    {"acceptNCOText", "accept"},
    {"backNCOText", "back"},
    {"pauseNCOText", "pause"},
    {"", ""},
    {"volumeNCOText", ""},
    {"muteNCOText", "volume_mute"},
    {"upNCOText", "volume_up"},
    {"downNCOText", "volume_down"},
    {"", ""},
    {"debugNCOText", ""},
    {"key1NCOText", "debug_1"},
    {"key2NCOText", "debug_2"},
    {"", ""},
    {"resetDefaultKeysNCOText", ""},
};

// Always two, also where a mod has put binds in place that know fewer actions.
static Array<int> keysOf(const String& action) {
    Array<int> keys = ClientPrefs::keyBinds[action];
    // An action without an entry gives null, which becomes an empty list and then {-1, -1}; -1
    // marks a slot without a key.
    if (keys.isNull()) keys = {};
    while (keys.length < 2) keys.push(-1);
    return keys;
}

// ---- the list ----

ControlsSubState::ControlsSubState() {
    // Set before any row is built, because unselectableCheck() finds the reset row by comparing
    // labels with this text.
    defaultKey = kavo::Locale::get("resetDefaultKeysNCOText");
    for (auto [label, action] : ROWS) {
        Array<String> row = {*label ? kavo::Locale::get(label) : String("")};
        if (*action) row.push(action);
        optionShit.push(row);
    }
    checker = addPageBackdrop(*this);
    grpOptions = add(make<GroupOf<Alphabet>>());
    for (int i = 0; i < optionShit.length; ++i) addRow(i);
    changeSelection();
}

void ControlsSubState::addRow(int index) {
    // The two checks differ for the reset row: it can be selected but has no keys, so it is
    // centred like a heading.
    const bool hasKeys = !unselectableCheck(index, true);
    const Ref<Alphabet> label =
        grpOptions->add(make<Alphabet>(200, 300, optionShit[index][0], !unselectableCheck(index)));
    label->isMenuItem = true;
    if (!hasKeys) {
        label->screenCenter(FlxAxes::X);
        label->startPosition.y -= 55;
    }
    label->changeX = false;
    label->distancePerItem.y = 60;
    label->targetY = index - curSelected;
    label->snapToPosition();
    if (!hasKeys) return;
    addBindTexts(label, index);
    ++bindLength;
}

void ControlsSubState::addBindTexts(Ref<Alphabet> optionText, int num) {
    const Array<int> keys = keysOf(optionShit[num][1]);
    grpInputs.push(addKeyText(optionText, InputFormatter::getKeyName(keys[0]), false));
    grpInputsAlt.push(addKeyText(optionText, InputFormatter::getKeyName(keys[1]), true));
}

Ref<AttachedText> ControlsSubState::addKeyText(const Ref<Alphabet>& label, const String& text,
                                               bool isSecond) {
    constexpr double FIRST = 400, SECOND = 650, GAP = 20;
    Ref<AttachedText> key = add(make<AttachedText>(text, isSecond ? SECOND : FIRST, -55));
    // The columns stand 250 apart, which leaves 230 for a name after the gap; a text 460 wide gets
    // scaleX 0.5.
    if (const double widest = SECOND - FIRST - GAP; key->width > widest) key->scaleX = widest / key->width;
    key->setPosition(label->x + key->offsetX, label->y + key->offsetY);
    key->sprTracker = label;
    return key;
}

// The old texts are destroyed, so a result of selectedKeyText() is of no use after this call.
// Going through the rows in order keeps both columns in step with getInputTextNum().
void ControlsSubState::reloadKeys() {
    for (const Array<Ref<AttachedText>>& column : {grpInputs, grpInputsAlt}) {
        for (const Ref<AttachedText>& key : column) {
            remove(key, true);
            key->destroy();
        }
    }
    grpInputs = {};
    grpInputsAlt = {};
    for (int i = 0; i < optionShit.length; ++i)
        if (!unselectableCheck(i, true)) addBindTexts(grpOptions->at(i), i);
    highlight();
}

// ---- the selection ----

bool ControlsSubState::unselectableCheck(int num, bool checkDefaultKey) {
    // The reset row has a label but no action, so by length alone it would pass for a heading; for
    // it the caller's flag is the answer.
    return optionShit[num][0] == defaultKey ? checkDefaultKey : optionShit[num].length < 2;
}

// Counts the rows with keys above the selected one: for row 7 these are rows 1 to 4, so its texts
// are at index 4.
int ControlsSubState::getInputTextNum() {
    int place = 0;
    for (int i = 0; i < curSelected; ++i) place += optionShit[i].length > 1;
    return place;
}

Ref<AttachedText> ControlsSubState::selectedKeyText() {
    if (unselectableCheck(curSelected, true)) return nullptr;
    return (curAlt ? grpInputsAlt : grpInputs)[getInputTextNum()];
}

void ControlsSubState::highlight() {
    for (const Array<Ref<AttachedText>>& column : {grpInputs, grpInputsAlt})
        for (const Ref<AttachedText>& key : column) key->alpha = 0.6;
    for (int i = 0; i < optionShit.length; ++i) {
        grpOptions->at(i)->targetY = i - curSelected;
        if (!unselectableCheck(i)) grpOptions->at(i)->alpha = i == curSelected ? 1 : 0.6;
    }
    if (const Ref<AttachedText> key = selectedKeyText()) key->alpha = 1;
}

void ControlsSubState::changeSelection(int change) {
    auto move = [this](int step) { curSelected = wrapRow(curSelected + step, optionShit.length); };
    // The first step may land on a heading or a gap, so the search goes on in the same direction:
    // down from row 4 it passes 5 and 6 and stops at 7. A change of 0 searches downwards.
    move(change);
    while (unselectableCheck(curSelected)) move(change < 0 ? -1 : 1);
    highlight();
    playMenuSound("scrollMenu");
}

void ControlsSubState::changeAlt() {
    curAlt = !curAlt;
    highlight();
    playMenuSound("scrollMenu");
}

// While a key is chosen, it doesn't change the volume, not even when it is let go.
static void listenToVolumeKeys(bool listen) {
    FlxG::sound->muteKeys = listen ? ClientPrefs::muteKeys : Array<int>();
    FlxG::sound->volumeDownKeys = listen ? ClientPrefs::volumeDownKeys : Array<int>();
    FlxG::sound->volumeUpKeys = listen ? ClientPrefs::volumeUpKeys : Array<int>();
}

void ControlsSubState::update(double elapsed) {
    if (rebindingKey) listenToVolumeKeys(false);
    else if (!(*FlxG::keys->pressed)["ANY"]) listenToVolumeKeys(true);
    // Only one of the two runs in a frame, so the press that starts the wait isn't taken as the
    // new key, and the new key doesn't also move the selection.
    if (rebindingKey) waitForKey(elapsed);
    else browse();
    // Counts down from 5, so ACCEPT is ignored in the first five updates and the press that opened
    // the page can't choose a row.
    if (nextAccept > 0) --nextAccept;
    MusicBeatSubstate::update(elapsed);
}

void ControlsSubState::browse() {
    if (controls->UI_UP_P) changeSelection(-1);
    if (controls->UI_DOWN_P) changeSelection(1);
    if (controls->UI_LEFT_P || controls->UI_RIGHT_P) changeAlt();
    if (controls->BACK) {
        ClientPrefs::reloadControls();
        close();
        playMenuSound("cancelMenu");
    } else if (controls->ACCEPT && nextAccept <= 0) {
        choose();
    }
}

void ControlsSubState::choose() {
    if (unselectableCheck(curSelected, true)) restoreDefaults();
    else startWaiting();
}

// ---- changing keys ----

void ControlsSubState::restoreDefaults() {
    ClientPrefs::keyBinds = ClientPrefs::copyBinds(ClientPrefs::defaultKeys);
    reloadKeys();
    changeSelection();
    playMenuSound("confirmMenu");
}

void ControlsSubState::startWaiting() {
    bindingTime = 0;
    rebindingKey = true;
    selectedKeyText()->alpha = 0;
    waitingMark = addKeyText(grpOptions->at(curSelected), "...", curAlt);
    playMenuSound("scrollMenu");
}

// ACCEPT and BACK share no key: whoever took Enter to go back could open nothing any more, not even this page.
bool ControlsSubState::locksMenus(int key) const {
    const String action = optionShit[curSelected][1];
    const char* other = action == "accept" ? "back" : action == "back" ? "accept" : nullptr;
    return other && keysOf(other).contains(key);
}

// Nearly any key will do, also those that mean something in menus.
void ControlsSubState::waitForKey(double elapsed) {
    constexpr double LONGEST_WAIT = 5;
    bindingTime += elapsed;
    // No key gives -1, which is also the mark of an empty slot, so it is ruled out before
    // locksMenus() looks. A refused key ends the wait just as the time limit does, with the old
    // bind kept.
    if (const int key = FlxG::keys->firstJustPressed(); key > -1 && !locksMenus(key)) {
        bind(key);
        stopWaiting();
        playMenuSound("confirmMenu");
    } else if (key > -1 || bindingTime > LONGEST_WAIT) {
        stopWaiting();
        playMenuSound("scrollMenu");
    }
}

void ControlsSubState::stopWaiting() {
    rebindingKey = false;
    bindingTime = 0;
    remove(waitingMark, true);
    waitingMark->destroy();
    waitingMark = nullptr;
    // Looked up again rather than remembered, since bind() may have replaced the texts by now.
    selectedKeyText()->alpha = 1;
}

void ControlsSubState::bind(int key) {
    const String action = optionShit[curSelected][1];
    Array<int> keys = keysOf(action);
    keys.set(curAlt, key);
    // One action doesn't hold a key twice: with {10, 20}, giving 10 to the second slot leaves {-1,
    // 10}. The binds of other actions aren't compared here.
    if (keys[!curAlt] == key) keys.set(!curAlt, -1);
    ClientPrefs::keyBinds.set(action, keys);
    reloadKeys();
}

} // namespace options
