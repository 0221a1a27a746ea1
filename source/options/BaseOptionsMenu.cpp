/*
 * Lays out a page of options as a list, with a checkbox or a value beside each name and a
 * description in a box below. Options have to be in optionsArray before create reaches its loop,
 * since that is where the rows are made. changeSelection fills the box and fits it to the text,
 * and update lets the base class run first, then fades the rows by where they are now.
 */
#include "options/BaseOptionsMenu.h"

#include "options/page.h"
#include "screens/Question.h"
#include "settings/CoolUtil.h"
#include "shell/DiscordClient.h"
#include "widgets/game_text.h"

namespace options {

Ref<Option> BaseOptionsMenu::addOption(Ref<Option> option) {
    optionsArray.push(option);
    return option;
}

void BaseOptionsMenu::create() {
    OptionList::create();
    DiscordClient::changePresence(rpcTitle);
    checker = addPageBackdrop(*this);
    checker->scrollFactor.set(0.07, 0);
    addGroups();
    addTexts();
    for (int i = 0; i < optionsArray.length; ++i) addRow(i);
    // Comes last, since it writes to the description and its box, which addTexts makes.
    changeSelection();
}

void BaseOptionsMenu::addTexts() {
    descBox = add(make<FlxSprite>());
    descBox->makeGraphic(1, 1, FlxColor::BLACK);
    descBox->alpha = 0.9; // rows pass below it
    const Ref<Alphabet> heading = add(make<Alphabet>(75, 40, title, true));
    heading->scaleX = heading->scaleY = 0.6;
    heading->alpha = 0.4;
    descText = add(makeText(50, 600, 1180, "", {.size = 32, .border = 2.4}));
}

// Measures by putting each choice into the text itself, which is left holding the last one tried.
// Without a list of choices, the text for the largest value is taken as the widest.
static double widestValue(Option& option, AttachedText& text) {
    Array<String> values = option.options;
    if (values.isNull()) values = {option.textFor(option.maxValue)};
    double widest = 0;
    for (const String& value : values) {
        text.text = value;
        widest = std::max(widest, text.width);
    }
    return widest;
}

void BaseOptionsMenu::addRow(int index) {
    constexpr double GAP = 80, BESIDE_BOX = 290, WITHOUT_BOX = 210, Y = 260, MARGIN = 60;
    const Ref<Option> option = optionsArray[index];
    const bool hasBox = option->type == "bool";
    const double x = hasBox ? BESIDE_BOX : WITHOUT_BOX;
    const Ref<Alphabet> label = grpOptions->add(make<Alphabet>(0, 0, option->name, false));
    const Ref<AttachedText> value = hasBox ? nullptr : make<AttachedText>();

    // Texts take a new size only at the world's corner.
    const double width = label->width + (value ? GAP + widestValue(*option, *value) : 0);
    // Shrinks long rows but doesn't enlarge short ones. On a screen 1280 wide a row without a box
    // has 1280 - 210 - 60 = 1010 pixels, so one of 2020 gets a scale of 0.5.
    const double scale = std::min(1.0, (FlxG::width - x - MARGIN) / width);
    label->scaleX = label->scaleY = scale;
    label->setPosition(x, Y);
    label->startPosition.set(x, Y);
    label->isMenuItem = true;
    if (hasBox) return addCheckbox(index);
    value->scaleX = value->scaleY = scale;
    // The label has its new scale by now, so only the gap still needs multiplying.
    value->offsetX = label->width + GAP * scale;
    addValue(index, value);
}

void BaseOptionsMenu::changeSelection(int change) {
    const double fromBottom = FlxG::height > 720 ? 76 : 90; // so that taller windows show one more row whole
    OptionList::changeSelection(change);
    descText->text = curOption->description;
    // Centres the text on a fixed line, however many rows it wraps to: at height 720 that line is
    // 630, and a text 60 high starts at 600.
    descText->y = FlxG::height - fromBottom - descText->height / 2;
    descBox->setPosition(descText->x - 10, descText->y - 10);
    // The box is one black pixel stretched over the text with a margin. The hitbox has to follow,
    // so that descBox->y is its visible upper edge, which fadeRows relies on.
    descBox->setGraphicSize(int(descText->width + 20), int(descText->height + 25));
    descBox->updateHitbox();
}

// The key lies beside those that move through the rows.
void BaseOptionsMenu::reset() {
    openSubState(make<Question>(Array<String>{"Reset all options", "of this page?"},
                                Function(this, [this] { OptionList::reset(); })));
}

void BaseOptionsMenu::update(double elapsed) {
    checkerX = checker->x;
    checkerY = checker->y;
    OptionList::update(elapsed);
    fadeRows();
}

// Those on their way are gone before they reach the heading or the description.
void BaseOptionsMenu::fadeRows() {
    // A row is undimmed by the heading from y = 90 downwards, at half strength at 60 and gone at
    // 30. Rows other than the selected one, whose targetY is 0, reach 0.6 at most.
    constexpr double HEADING = 30, WAY = 60;
    for (const Ref<Alphabet>& label : grpOptions->all())
        label->alpha = (label->targetY == 0 ? 1 : 0.6) * label->endsAbove(descBox->y) *
                       CoolUtil::boundTo((label->y - HEADING) / WAY, 0, 1);
}

} // namespace options
