#include "options/BaseOptionsMenu.h"

#include "options/page.h"
#include "settings/CoolUtil.h"
#include "settings/Paths.h"
#include "shell/DiscordClient.h"

using flixel::text::FlxText;
using flixel::text::FlxTextBorderStyle;

namespace options {

// ---- the page ----

Ref<Option> BaseOptionsMenu::addOption(Ref<Option> option) {
    optionsArray.push(option);
    return option;
}

void BaseOptionsMenu::create() {
    MusicBeatSubstate::create();
    DiscordClient::changePresence(rpcTitle);
    checker = addPageBackdrop(*this);
    checker->scrollFactor.set(0.07, 0);
    grpOptions = add(make<GroupOf<Alphabet>>());
    grpTexts = add(make<GroupOf<AttachedText>>());
    checkboxGroup = add(make<GroupOf<CheckboxThingie>>());
    addTexts();
    for (int i = 0; i < optionsArray.length; ++i) addRow(i);
    changeSelection();
    reloadCheckboxes();
}

void BaseOptionsMenu::addTexts() {
    descBox = add(make<FlxSprite>());
    descBox->makeGraphic(1, 1, FlxColor::BLACK);
    descBox->alpha = 0.9; // rows pass below it
    Ref<Alphabet> heading = add(make<Alphabet>(75, 40, title, true));
    heading->scaleX = heading->scaleY = 0.6;
    heading->alpha = 0.4;
    descText = add(make<FlxText>(50, 600, 1180, "", 32));
    descText->setFormat(Paths::font("vcr.ttf"), 32, FlxColor::WHITE, "center", FlxTextBorderStyle::OUTLINE,
                        FlxColor::BLACK);
    descText->scrollFactor.set(0, 0);
    descText->borderSize = 2.4;
}

// What a row shows for a value.
static String shownText(Option& option, Value value) {
    if (option.type == "percent") value = value.toFloat() * 100;
    String shown = value.text(), usual = option.defaultValue.text();
    return option.displayFormat.replace("%v", shown.view()).replace("%d", usual.view());
}

static double widestValue(Option& option, AttachedText& text) {
    Array<String> values = option.options;
    if (values.isNull()) values = {shownText(option, option.maxValue)};
    double widest = 0;
    for (const String& value : values) {
        text.text = value;
        widest = std::max(widest, text.width);
    }
    return widest;
}

void BaseOptionsMenu::addRow(int index) {
    constexpr double GAP = 80, BESIDE_BOX = 290, WITHOUT_BOX = 210, MARGIN = 60;
    Ref<Option> option = optionsArray[index];
    bool hasBox = option->type == "bool";
    double x = hasBox ? BESIDE_BOX : WITHOUT_BOX;
    Ref<Alphabet> label = make<Alphabet>(0, 0, option->name, false);
    Ref<AttachedText> value = hasBox ? nullptr : make<AttachedText>();

    // Texts take a new size only at the world's corner.
    double width = label->width + (value ? GAP + widestValue(*option, *value) : 0);
    double scale = std::min(1.0, (FlxG::width - x - MARGIN) / width);
    label->scaleX = label->scaleY = scale;
    label->setPosition(x, 260);
    label->startPosition.set(x, 260);
    label->isMenuItem = true;
    label->targetY = index;
    grpOptions->add(label);
    if (value) {
        value->scaleX = value->scaleY = scale;
        value->offsetX = label->width + GAP * scale;
        value->sprTracker = label;
        value->copyAlpha = true;
        value->ID = index;
        grpTexts->add(value);
        option->setChild(value);
        updateTextFrom(option);
    } else {
        Ref<CheckboxThingie> box = make<CheckboxThingie>(x - 105, 260, option->getValue() == Value(true));
        box->sprTracker = label;
        box->ID = index;
        checkboxGroup->add(box);
    }
}

// Rows and their page know each other.
void BaseOptionsMenu::destroy() {
    for (const Ref<Option>& option : optionsArray) option->onChange = nullptr;
    MusicBeatSubstate::destroy();
}

void BaseOptionsMenu::changeSelection(int change) {
    int count = optionsArray.length;
    curSelected = (curSelected + change + count) % count;
    curOption = optionsArray[curSelected];
    descText->text = curOption->description;
    descText->screenCenter(FlxAxes::Y);
    descText->y += 270;
    descBox->setPosition(descText->x - 10, descText->y - 10);
    descBox->setGraphicSize(int(descText->width + 20), int(descText->height + 25));
    descBox->updateHitbox();
    for (int i = 0; i < count; ++i) grpOptions->at(i)->targetY = i - curSelected;
    fadeRows();
    playPageSound("scrollMenu");
}

// The chosen row stands out; those on their way up are gone before they reach the heading. Boxes and values
// follow their labels.
void BaseOptionsMenu::fadeRows() {
    constexpr double HEADING = 30, WAY = 60;
    for (const Ref<Alphabet>& label : grpOptions->all())
        label->alpha = (label->targetY == 0 ? 1 : 0.6) * CoolUtil::boundTo((label->y - HEADING) / WAY, 0, 1);
}

void BaseOptionsMenu::reloadCheckboxes() {
    for (const Ref<CheckboxThingie>& box : checkboxGroup->all())
        box->daValue = optionsArray[box->ID]->getValue() == Value(true);
}

void BaseOptionsMenu::updateTextFrom(Ref<Option> option) {
    option->text = shownText(*option, option->getValue());
}

// ---- changing values ----

void BaseOptionsMenu::update(double elapsed) {
    checkerX = checker->x;
    checkerY = checker->y;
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
    fadeRows();
}

void BaseOptionsMenu::changeOption(double elapsed) {
    if (curOption->type == "bool") {
        if (!controls->ACCEPT) return;
        playPageSound("scrollMenu");
        curOption->setValue(curOption->getValue() != Value(true));
        curOption->change();
        reloadCheckboxes();
    } else if (controls->UI_LEFT || controls->UI_RIGHT) {
        if (controls->UI_LEFT_P || controls->UI_RIGHT_P) step();
        else if (holdTime > 0.5 && curOption->isNumber()) repeat(elapsed);
        if (curOption->isNumber()) holdTime += elapsed;
    } else if (controls->UI_LEFT_R || controls->UI_RIGHT_R) {
        clearHold();
    }
}

void BaseOptionsMenu::step() {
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

void BaseOptionsMenu::repeat(double elapsed) {
    double way = curOption->scrollSpeed * elapsed;
    holdValue = curOption->limit(holdValue + (controls->UI_LEFT ? -way : way));
    curOption->setNumber(holdValue);
    updateTextFrom(curOption);
    curOption->change();
}

void BaseOptionsMenu::clearHold() {
    if (holdTime > 0.5) playPageSound("scrollMenu");
    holdTime = 0;
}

void BaseOptionsMenu::reset() {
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
