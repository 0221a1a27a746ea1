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
    updateTextFrom(optionsArray[row]);
}

void OptionList::addCheckbox(int row, double offsetX, double offsetY) {
    Ref<Alphabet> label = grpOptions->at(row);
    Ref<CheckboxThingie> box =
        make<CheckboxThingie>(label->x - 105, label->y, optionsArray[row]->getValue().toBool());
    box->sprTracker = label;
    box->offsetX = offsetX;
    box->offsetY = offsetY;
    box->ID = row;
    checkboxGroup->add(box);
}

// Rows and their list know each other.
void OptionList::destroy() {
    for (const Ref<Option>& option : optionsArray) option->onChange = nullptr;
    MusicBeatSubstate::destroy();
}

void OptionList::changeSelection(int change) {
    int count = optionsArray.length;
    curSelected = (curSelected + change + count) % count;
    curOption = optionsArray[curSelected];
    heldOption = nullptr;
    holdTime = 0;
    for (int i = 0; i < count; ++i) {
        grpOptions->at(i)->targetY = i - curSelected;
        grpOptions->at(i)->alpha = i == curSelected ? 1 : 0.6; // boxes and values follow
    }
    playPageSound("scrollMenu");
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
        playPageSound("cancelMenu");
    } else if (nextAccept <= 0) {
        changeOption(elapsed);
        if (controls->RESET) reset();
    }
    if (nextAccept > 0) --nextAccept;
    MusicBeatSubstate::update(elapsed);
}

void OptionList::changeOption(double elapsed) {
    if (curOption->type == "bool") {
        if (!controls->ACCEPT) return;
        playPageSound("scrollMenu");
        curOption->setValue(!curOption->getValue().toBool());
        curOption->change();
        reloadCheckboxes();
    } else if (controls->UI_LEFT || controls->UI_RIGHT) {
        if (controls->UI_LEFT_P || controls->UI_RIGHT_P) step();
        if (curOption != heldOption || !curOption->isNumber()) return;
        if (holdTime > 0.5) repeat(elapsed);
        holdTime += elapsed;
    } else if (controls->UI_LEFT_R || controls->UI_RIGHT_R) {
        clearHold();
    }
}

void OptionList::step() {
    heldOption = curOption;
    if (curOption->isNumber()) {
        double change = curOption->changeValue.toFloat();
        curOption->setNumber(
            curOption->limit(curOption->getValue().toFloat() + (controls->UI_LEFT ? -change : change)));
        holdValue = curOption->getValue().toFloat();
    } else {
        curOption->choose(curOption->curOption + (controls->UI_LEFT_P ? -1 : 1));
    }
    updateTextFrom(curOption);
    curOption->change();
    playPageSound("scrollMenu");
}

void OptionList::repeat(double elapsed) {
    double way = curOption->scrollSpeed * elapsed;
    holdValue = curOption->limit(holdValue + (controls->UI_LEFT ? -way : way));
    curOption->setNumber(valueOnTheWay(holdValue));
    updateTextFrom(curOption);
    curOption->change();
}

void OptionList::clearHold() {
    if (holdTime > 0.5) playPageSound("scrollMenu");
    holdTime = 0;
}

void OptionList::reset() {
    for (const Ref<Option>& option : optionsArray) {
        option->setValue(option->defaultValue);
        if (option->type == "string")
            option->curOption = option->options.indexOf(option->getValue().toText());
        updateTextFrom(option);
        option->change();
    }
    playPageSound("cancelMenu");
    reloadCheckboxes();
}

} // namespace options
