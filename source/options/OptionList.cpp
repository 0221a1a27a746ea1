/*
 * Drives a list of settings from the keys: moving, toggling, stepping, running on while a key is
 * held, and resetting. A change is first stored through the Option, and the row is then redrawn
 * from what was stored, so rounding and limits show at once. A row's label in grpOptions and its
 * entry in optionsArray must have the same index. Subclasses have to call addGroups() and make
 * both before they add a value or checkbox.
 */
#include "options/OptionList.h"

#include "options/page.h"

namespace options {

// ---- rows ----

void OptionList::addGroups() {
    grpOptions = add(make<GroupOf<Alphabet>>());
    grpTexts = add(make<GroupOf<AttachedText>>());
    checkboxGroup = add(make<GroupOf<CheckboxThingie>>());
}

void OptionList::addValue(int row, const Ref<AttachedText>& text) {
    text->sprTracker = grpOptions->at(row);
    text->copyAlpha = true;
    text->ID = row;
    grpTexts->add(text);
    optionsArray[row]->setChild(text);
    // Has to follow setChild(), since an option without a child has nowhere to show its text.
    updateTextFrom(optionsArray[row]);
}

void OptionList::addCheckbox(int row, double offsetX, double offsetY) {
    const Ref<Alphabet> label = grpOptions->at(row);
    const Ref<CheckboxThingie> box =
        make<CheckboxThingie>(label->x - 105, label->y, optionsArray[row]->getValue().toBool());
    box->sprTracker = label;
    box->offsetX = offsetX;
    box->offsetY = offsetY;
    // Rows without a box make a box's place in its group differ from its row, so
    // reloadCheckboxes() goes by this ID.
    box->ID = row;
    checkboxGroup->add(box);
}

// Rows and their list know each other.
void OptionList::destroy() {
    // A callback may hold the page itself, so it is dropped before the page is torn down.
    for (const Ref<Option>& option : optionsArray) option->onChange = nullptr;
    MusicBeatSubstate::destroy();
}

void OptionList::changeSelection(int change) {
    const int count = optionsArray.length;
    curSelected = wrapRow(curSelected + change, count);
    curOption = optionsArray[curSelected];
    // A key that is still held leaves the new row alone until it is pressed again and step() sets
    // heldOption.
    heldOption = nullptr;
    holdTime = 0;
    for (int i = 0; i < count; ++i) {
        grpOptions->at(i)->targetY = i - curSelected;
        grpOptions->at(i)->alpha = i == curSelected ? 1 : 0.6; // boxes and values follow
    }
    playMenuSound("scrollMenu");
}

void OptionList::reloadCheckboxes() {
    for (const Ref<CheckboxThingie>& box : checkboxGroup->all())
        box->daValue = optionsArray[box->ID]->getValue().toBool();
}

void OptionList::updateTextFrom(Ref<Option> option) { option->text = option->textFor(option->getValue()); }

// ---- changing values ----

void OptionList::update(double elapsed) {
    if (controls->UI_UP_P) changeSelection(-1);
    if (controls->UI_DOWN_P) changeSelection(1);
    if (controls->BACK) {
        close();
        playMenuSound("cancelMenu");
    } else if (nextAccept <= 0) {
        changeOption(elapsed);
        if (controls->RESET) {
            playMenuSound("cancelMenu");
            reset();
        }
    }
    if (nextAccept > 0) --nextAccept;
    MusicBeatSubstate::update(elapsed);
}

void OptionList::changeOption(double elapsed) {
    if (curOption->type == "bool") {
        if (!controls->ACCEPT) return;
        playMenuSound("scrollMenu");
        curOption->setValue(!curOption->getValue().toBool());
        curOption->change();
        reloadCheckboxes();
        return;
    }
    // Comes before the new press is handled, so that changing from one key to the other starts a
    // new hold.
    if (controls->UI_LEFT_R || controls->UI_RIGHT_R) clearHold();
    const KeyPair keys = KeyPair::leftRight(*controls);
    if (keys.pressed() != 0) step(keys.pressed());
    if (curOption != heldOption || !curOption->isNumber()) return;
    if (const double seconds = keys.running(holdTime, elapsed)) runOn(seconds);
}

void OptionList::step(int way) {
    heldOption = curOption;
    if (curOption->isNumber()) {
        const double change = curOption->changeValue.toFloat() * way;
        curOption->setNumber(curOption->limit(curOption->getValue().toFloat() + change));
        // Read back after rounding, so that a run starts from the number shown.
        holdValue = curOption->getValue().toFloat();
    } else {
        curOption->choose(curOption->curOption + way);
    }
    updateTextFrom(curOption);
    curOption->change();
    playMenuSound("scrollMenu");
}

void OptionList::runOn(double seconds) {
    // holdValue keeps what rounding drops: at a speed of 1.6, 0.016 seconds add just 0.0256, which
    // one decimal would lose each time.
    holdValue = curOption->limit(holdValue + curOption->scrollSpeed * seconds);
    curOption->setNumber(valueOnTheWay(holdValue));
    updateTextFrom(curOption);
    curOption->change();
}

void OptionList::clearHold() {
    if (holdTime > 0.5) playMenuSound("scrollMenu");
    holdTime = 0;
}

void OptionList::reset() {
    for (const Ref<Option>& option : optionsArray) {
        option->setValue(option->defaultValue);
        // The index has to follow the text, or the next press would step from the old choice.
        if (option->type == "string")
            option->curOption = option->options.indexOf(option->getValue().toText());
        updateTextFrom(option);
        option->change();
    }
    reloadCheckboxes();
}

} // namespace options
