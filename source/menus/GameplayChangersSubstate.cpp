#include "menus/GameplayChangersSubstate.h"

#include "menus/menu_tools.h"
#include "settings/ClientPrefs.h"

// ---- the modifiers ----

void GameplayChangersSubstate::getOptions() {
    auto add = [this](Ref<GameplayOption> option) { return optionsArray.push(option), option; };
    add(make<GameplayOption>("Scroll Type", "scrolltype", "string", "multiplicative",
                             Array<String>{"multiplicative", "constant"}));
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
        Ref<GameplayOption> option = add(make<GameplayOption>(number.name, number.variable, "float", 1));
        option->changeValue = number.step;
        option->scrollSpeed = number.holdSpeed;
        option->minValue = number.least;
        option->maxValue = number.most;
        option->decimals = number.decimals;
        option->displayFormat = "%vX";
    }
    limitScrollSpeed();
    add(make<GameplayOption>("Instakill on Miss", "instakill", "bool", false));
    add(make<GameplayOption>("Practice Mode", "practice", "bool", false));
    add(make<GameplayOption>("Botplay", "botplay", "bool", false));
}

Ref<GameplayOption> GameplayChangersSubstate::getOptionByName(String name) {
    for (const Ref<GameplayOption>& option : optionsArray)
        if (option->name == name) return option;
    return nullptr;
}

// A constant speed replaces that of the chart; the other kind multiplies it.
void GameplayChangersSubstate::limitScrollSpeed() {
    Ref<GameplayOption> type = getOptionByName("Scroll Type"), speed = getOptionByName("Scroll Speed");
    if (!type || !speed) return;
    bool isConstant = type->getValue() == "constant";
    speed->displayFormat = isConstant ? "%v" : "%vX";
    speed->maxValue = isConstant ? 6 : 3;
    if (speed->getValue().toFloat() > speed->maxValue.toFloat()) speed->setValue(speed->maxValue);
    updateTextFrom(speed);
}

// ---- the list ----

GameplayChangersSubstate::GameplayChangersSubstate() {
    Ref<FlxSprite> shade = add(make<FlxSprite>());
    shade->makeGraphic(FlxG::width, FlxG::height, FlxColor::BLACK);
    shade->scrollFactor.set(0, 0);
    shade->alpha = 0.8;
    grpOptions = add(make<GroupOf<Alphabet>>());
    grpTexts = add(make<GroupOf<AttachedText>>());
    checkboxGroup = add(make<GroupOf<CheckboxThingie>>());
    getOptions();
    for (int i = 0; i < optionsArray.length; ++i) addRow(i);
    changeSelection();
    reloadCheckboxes();
}

void GameplayChangersSubstate::addRow(int index) {
    Ref<GameplayOption> option = optionsArray[index];
    bool hasBox = option->type == "bool";
    Ref<Alphabet> label = grpOptions->add(make<Alphabet>(200, 360, option->name, true));
    label->isMenuItem = true;
    label->scaleX = label->scaleY = 0.8;
    label->targetY = index;
    if (hasBox) label->startPosition.x += 110;
    label->startPosition.y += (FlxG::height - 720) / 2.0;
    label->snapToPosition();

    if (hasBox) {
        Ref<CheckboxThingie> box =
            make<CheckboxThingie>(label->x - 105, label->y, option->getValue() == Value(true));
        box->sprTracker = label;
        box->offsetX = -32;
        box->offsetY = -120;
        box->ID = index;
        checkboxGroup->add(box);
    } else {
        Ref<AttachedText> value = make<AttachedText>("", label->width, -72, true, 0.8);
        value->sprTracker = label;
        value->copyAlpha = true;
        value->ID = index;
        grpTexts->add(value);
        option->setChild(value);
        updateTextFrom(option);
    }
}

void GameplayChangersSubstate::changeSelection(int change) {
    int count = optionsArray.length;
    curSelected = (curSelected + change + count) % count;
    for (int i = 0; i < count; ++i) {
        grpOptions->at(i)->targetY = i - curSelected;
        grpOptions->at(i)->alpha = i == curSelected ? 1 : 0.6;
    }
    for (const Ref<AttachedText>& value : grpTexts->all()) value->alpha = value->ID == curSelected ? 1 : 0.6;
    curOption = optionsArray[curSelected];
    playMenuSound("scrollMenu");
}

void GameplayChangersSubstate::reloadCheckboxes() {
    for (const Ref<CheckboxThingie>& box : checkboxGroup->all())
        box->daValue = optionsArray[box->ID]->getValue().toBool();
}

void GameplayChangersSubstate::updateTextFrom(Ref<GameplayOption> option) {
    Value value = option->getValue();
    if (option->type == "percent") value = value.toFloat() * 100;
    String shown = value.text(), usual = option->defaultValue.text();
    option->text = option->displayFormat.replace("%v", shown.view()).replace("%d", usual.view());
}

// ---- changing values ----

void GameplayChangersSubstate::update(double elapsed) {
    if (controls->UI_UP_P) changeSelection(-1);
    if (controls->UI_DOWN_P) changeSelection(1);
    if (controls->BACK) {
        close();
        ClientPrefs::saveSettings();
        playMenuSound("cancelMenu");
    } else if (nextAccept <= 0) {
        changeOption(elapsed);
        if (controls->RESET) reset();
    }
    if (nextAccept > 0) --nextAccept;
    MusicBeatSubstate::update(elapsed);
}

void GameplayChangersSubstate::changeOption(double elapsed) {
    if (curOption->type == "bool") {
        if (!controls->ACCEPT) return;
        playMenuSound("scrollMenu");
        curOption->setValue(!curOption->getValue().toBool());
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

void GameplayChangersSubstate::step() {
    if (curOption->isNumber()) {
        double change = curOption->changeValue.toFloat();
        curOption->setNumber(
            curOption->limit(curOption->getValue().toFloat() + (controls->UI_LEFT ? -change : change)));
        holdValue = curOption->getValue().toFloat();
    } else {
        curOption->choose(curOption->curOption + (controls->UI_LEFT_P ? -1 : 1));
        if (curOption->name == "Scroll Type") limitScrollSpeed();
    }
    updateTextFrom(curOption);
    curOption->change();
    playMenuSound("scrollMenu");
}

// The value runs on by itself and shows in whole steps.
void GameplayChangersSubstate::repeat(double elapsed) {
    double way = curOption->scrollSpeed * elapsed, change = curOption->changeValue.toFloat();
    holdValue = curOption->limit(holdValue + (controls->UI_LEFT ? -way : way));
    bool isWhole = curOption->type == "int";
    curOption->setNumber(isWhole ? holdValue
                                 : curOption->limit(holdValue + change - std::fmod(holdValue, change)));
    updateTextFrom(curOption);
    curOption->change();
}

void GameplayChangersSubstate::clearHold() {
    if (holdTime > 0.5) playMenuSound("scrollMenu");
    holdTime = 0;
}

void GameplayChangersSubstate::reset() {
    for (const Ref<GameplayOption>& option : optionsArray) {
        option->setValue(option->defaultValue);
        if (option->type == "string")
            option->curOption = option->options.indexOf(option->defaultValue.toText());
        updateTextFrom(option);
        option->change();
    }
    limitScrollSpeed();
    playMenuSound("cancelMenu");
    reloadCheckboxes();
}
