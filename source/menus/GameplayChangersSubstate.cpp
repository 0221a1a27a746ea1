/*
 * Offers the modifiers of a game as a list of options. getOptions makes them, and addRow gives
 * each a label with either a checkbox or its value as text. Scroll Speed depends on Scroll Type: a
 * change of the type runs limitScrollSpeed, which sets the format and the ceiling of the speed.
 */
#include "menus/GameplayChangersSubstate.h"

#include "settings/ClientPrefs.h"
#include "widgets/menu_parts.h"

// ---- the modifiers ----

void GameplayChangersSubstate::getOptions() {
    // Inside getOptions this hides the group's own add: it puts the option in optionsArray, not on
    // the screen, and hands it back so that more can be set on it.
    auto add = [this](Ref<GameplayOption> option) { return optionsArray.push(option), option; };
    add(make<GameplayOption>("Scroll Type", "scrolltype", "string", "multiplicative",
                             Array<String>{"multiplicative", "constant"}))
        ->onChange = Function(this, [this] { limitScrollSpeed(); });
    static constexpr struct {
        const char *name, *variable;
        double step, holdSpeed, least, most;
        int decimals;
    } NUMBERS[] = {
        {"Scroll Speed", "scrollspeed", 0.05, 2, 0.35, 3, 2},
        {"Playback Rate", "songspeed", 0.05, 1, 0.5, 3, 2},
        {"Health Gain Multiplier", "healthgain", 0.1, 2.5, 0, 5, 1},
        {"Health Loss Multiplier", "healthloss", 0.1, 2.5, 0.5, 5, 1},
    };
    for (const auto& number : NUMBERS) {
        const Ref<GameplayOption> option =
            add(make<GameplayOption>(number.name, number.variable, "float", 1));
        option->changeValue = number.step;
        option->scrollSpeed = number.holdSpeed;
        option->minValue = number.least;
        option->maxValue = number.most;
        option->decimals = number.decimals;
        option->displayFormat = "%vX";
    }
    // Needs both scroll options in optionsArray. Run once here, it replaces the 3 of the table by
    // 6 if the type is already constant.
    limitScrollSpeed();
    add(make<GameplayOption>("Instakill on Miss", "instakill", "bool", false));
    add(make<GameplayOption>("Practice Mode", "practice", "bool", false));
    add(make<GameplayOption>("Botplay", "botplay", "bool", false));
}

Ref<options::Option> GameplayChangersSubstate::getOptionByName(String name) {
    for (const Ref<options::Option>& option : optionsArray)
        if (option->name == name) return option;
    return nullptr;
}

// A constant speed replaces that of the chart; the other kind multiplies it.
void GameplayChangersSubstate::limitScrollSpeed() {
    // Found by the label that is shown, so a new wording there has to be repeated here.
    const Ref<options::Option> type = getOptionByName("Scroll Type"), speed = getOptionByName("Scroll Speed");
    if (!type || !speed) return;
    const bool isConstant = type->getValue() == "constant";
    speed->displayFormat = isConstant ? "%v" : "%vX";
    speed->maxValue = isConstant ? 6 : 3;
    // Going from constant to multiplicative with a speed of 5 brings it down to 3.
    if (speed->getValue().toFloat() > speed->maxValue.toFloat()) speed->setValue(speed->maxValue);
    updateTextFrom(speed);
}

// ---- the list ----

GameplayChangersSubstate::GameplayChangersSubstate() {
    build([&] { fill(); });
}

void GameplayChangersSubstate::fill() {
    add(blackStrip(0, FlxG::height, 0.9));
    addGroups();
    // The options have to exist before the rows, which are made one for each of them and share
    // their numbering.
    getOptions();
    for (int i = 0; i < optionsArray.length; ++i) addRow(i);
    changeSelection();
}

void GameplayChangersSubstate::addRow(int index) {
    const Ref<options::Option> option = optionsArray[index];
    const bool hasBox = option->type == "bool";
    const Ref<Alphabet> label = grpOptions->add(make<Alphabet>(200, 360, option->name, true));
    label->isMenuItem = true;
    label->scaleX = label->scaleY = 0.8;
    label->targetY = index;
    if (hasBox) label->startPosition.x += 110;
    // The places are meant for a height of 720; at 900 each row starts 90 lower.
    label->startPosition.y += (FlxG::height - 720) / 2.0;
    label->snapToPosition();
    if (hasBox) addCheckbox(index, -32, -120);
    else addValue(index, make<AttachedText>("", label->width, -72, true, 0.8));
}

// ---- changing values ----

void GameplayChangersSubstate::update(double elapsed) {
    if (controls->BACK) ClientPrefs::saveSettings();
    OptionList::update(elapsed);
}

// In whole steps.
double GameplayChangersSubstate::valueOnTheWay(double value) {
    // With a step of 0.05, a value of 1.07 is 21.4 steps, which rounds to 21 and gives 1.05; the
    // result then goes through the option's limit.
    const double change = curOption->changeValue.toFloat();
    return curOption->type == "int" ? value : curOption->limit(std::round(value / change) * change);
}
