/*
 * Edits three colour numbers for each of four note lanes and keeps them in ClientPrefs::arrowHSV.
 * changingNote switches between two modes: browse() moves the selected lane and column, and
 * changeValue() alters the number found there. Both store first and then call showValue(), which
 * redraws the number from the preference and refreshes the lane's shader. curValue belongs to the
 * selected number alone, so each move of the selection has to load it again through changeType().
 */
#include "options/NotesSubState.h"

#include "options/page.h"
#include "settings/ClientPrefs.h"
#include "settings/Paths.h"

namespace options {

static constexpr const char* LANE_PICTURES[] = {"purple", "blue", "green", "red"};
static constexpr int LANES = std::size(LANE_PICTURES);
// One entry for each column. The limit holds both ways: 180 allows -180 to 180, which at 90 a
// second takes two seconds of running from 0.
static constexpr struct {
    int limit, perSecond; // while a key is held
} TYPES[] = {{180, 90}, {100, 50}, {100, 50}};
static constexpr int TYPE_COUNT = std::size(TYPES);

// ---- what is shown ----

NotesSubState::NotesSubState() {
    while (ClientPrefs::arrowHSV.length < LANES) ClientPrefs::arrowHSV.push({0, 0, 0});
    checker = addPageBackdrop(*this);
    blackBG = add(make<FlxSprite>(posX - 25, 0));
    blackBG->makeGraphic(870, 200, FlxColor::BLACK);
    blackBG->alpha = 0.4;
    grpNotes = add(make<GroupOf<FlxSprite>>());
    grpNumbers = add(make<GroupOf<Alphabet>>());
    // addLane() reads arrowHSV and fills both groups, so the missing lanes and the groups have to
    // be there before this loop.
    for (int lane = 0; lane < LANES; ++lane) addLane(lane);
    hsbText = add(make<Alphabet>(posX + 560, 0, "Hue    Saturation  Brightness", false));
    hsbText->scaleX = hsbText->scaleY = 0.6;
    changeSelection();
}

void NotesSubState::addLane(int lane) {
    // The last term keeps the layout's place around the middle: at a height of 800 it adds 40, so
    // lane 1 stands at 165 + 35 + 40 = 240.
    const double y = 165 * lane + 35 + (FlxG::height - 720) / 2.0;
    const Ref<FlxSprite> note = grpNotes->add(make<FlxSprite>(posX, y));
    note->loadGraphic(Paths::image(LANE_PICTURES[lane]));
    note->antialiasing = ClientPrefs::globalAntialiasing;
    const Ref<ColorSwap> colours = make<ColorSwap>();
    note->shader = colours->shader;
    // Has to come before showValue() below, which looks up the lane's shader here.
    shaderArray.push(colours);
    for (int type = 0; type < TYPE_COUNT; ++type) {
        grpNumbers->add(make<Alphabet>(posX + 225 * type + 250, y + 60, "", true));
        showValue(lane, type);
    }
}

// The number stands around the middle of its first digit; a minus sign moves it a little further.
void NotesSubState::showValue(int lane, int type) {
    const int value = ClientPrefs::arrowHSV[lane][type];
    // Numbers were added lane by lane: lane 2, type 1 is at 2 * 3 + 1 = 7.
    const Ref<Alphabet> number = grpNumbers->at(lane * TYPE_COUNT + type);
    number->text = Value(value).text();
    for (const Ref<AlphaCharacter>& letter : number->letters)
        letter->offset.x += 20 * (number->letters.length - 1) + (value < 0 ? 10 : 0);
    shaderArray[lane]->takeColoursOf(lane);
}

void NotesSubState::highlightValue(double othersAlpha) {
    for (int i = 0; i < LANES * TYPE_COUNT; ++i)
        grpNumbers->at(i)->alpha = i == curSelected * TYPE_COUNT + typeSelected ? 1 : othersAlpha;
}

// ---- choosing ----

void NotesSubState::changeSelection(int change) {
    curSelected = wrapRow(curSelected + change, LANES);
    // Has to follow the new curSelected; with 0 it keeps the column but loads this lane's value.
    changeType();
    for (int lane = 0; lane < LANES; ++lane) {
        const Ref<FlxSprite> note = grpNotes->at(lane);
        const bool isSelected = lane == curSelected;
        note->alpha = isSelected ? 1 : 0.6;
        note->scale.set(isSelected ? 1 : 0.75, isSelected ? 1 : 0.75);
        if (!isSelected) continue;
        hsbText->y = note->y - 70;
        blackBG->y = note->y - 20;
    }
    playMenuSound("scrollMenu");
}

void NotesSubState::changeType(int change) {
    typeSelected = wrapRow(typeSelected + change, TYPE_COUNT);
    // Without this, updateValue() would write the previously selected number over this one. Called
    // with 0 it still clamps, so a stored 250 in the first column becomes 180 once selected.
    curValue = ClientPrefs::arrowHSV[curSelected][typeSelected];
    updateValue();
    highlightValue(0.6);
}

void NotesSubState::update(double elapsed) {
    if (changingNote) changeValue(elapsed);
    else browse();
    // Counts frames, not seconds: from 5, ACCEPT is first taken in the sixth update.
    if (nextAccept > 0) --nextAccept;
    MusicBeatSubstate::update(elapsed);
}

void NotesSubState::browse() {
    if (controls->UI_UP_P) changeSelection(-1);
    if (controls->UI_DOWN_P) changeSelection(1);
    if (controls->UI_LEFT_P || controls->UI_RIGHT_P) {
        changeType(controls->UI_RIGHT_P - controls->UI_LEFT_P);
        playMenuSound("scrollMenu");
    }
    if (controls->RESET) {
        for (int type = 0; type < TYPE_COUNT; ++type) resetValue(curSelected, type);
        playMenuSound("scrollMenu");
    }
    if (controls->BACK) {
        close();
        playMenuSound("cancelMenu");
    } else if (controls->ACCEPT && nextAccept <= 0) {
        startChanging();
    }
}

// ---- changing a value ----

void NotesSubState::startChanging() {
    changingNote = true;
    holdTime = 0;
    highlightValue(0);
    // The comparison gives 1 or 0, so the other lanes vanish until stopChanging() calls
    // changeSelection().
    for (int lane = 0; lane < LANES; ++lane) grpNotes->at(lane)->alpha = lane == curSelected;
    playMenuSound("scrollMenu");
}

void NotesSubState::stopChanging() {
    changingNote = false;
    changeSelection();
    playMenuSound("cancelMenu");
}

void NotesSubState::changeValue(double elapsed) {
    const KeyPair keys = KeyPair::leftRight(*controls);
    // Read before keys.running() gets holdTime, so that a release is still judged by how long the
    // key was held.
    const bool hasRun = holdTime > 0.5, isReleased = controls->UI_LEFT_R || controls->UI_RIGHT_R;
    if (keys.pressed() != 0 || controls->RESET || (hasRun && isReleased)) playMenuSound("scrollMenu");
    if (controls->RESET) resetValue(curSelected, typeSelected);
    const double change = keys.pressed() + TYPES[typeSelected].perSecond * keys.running(holdTime, elapsed);
    if (change != 0) updateValue(change);
    if (controls->BACK || controls->ACCEPT) stopChanging();
}

void NotesSubState::updateValue(double change) {
    const double limit = TYPES[typeSelected].limit;
    curValue = std::clamp(curValue + change, -limit, limit);
    // Only the stored number is rounded; curValue keeps the fraction. Two steps of 0.4 from 0
    // store 0 and then 1, while adding to the stored number would stay at 0.
    ClientPrefs::arrowHSV[curSelected].set(typeSelected, int(std::floor(curValue + 0.5)));
    showValue(curSelected, typeSelected);
}

void NotesSubState::resetValue(int selected, int type) {
    // Otherwise the next updateValue() would bring back the old number.
    curValue = 0;
    ClientPrefs::arrowHSV[selected].set(type, 0);
    showValue(selected, type);
}

} // namespace options
