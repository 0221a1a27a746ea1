/*
 * A number made of a text field and two buttons. Typing, the keys Up and Down and the buttons all
 * lead to change(), which calls onChange and sends the event only if the value differs afterwards.
 * Code that assigns `value` goes through set_value() alone, which rounds it, holds it within the
 * bounds and rewrites the field.
 */
#include "flixel/addons/ui/FlxUINumericStepper.h"

#include "flixel/FlxG.h"
#include "flixel/addons/ui/FlxUI.h"

#include <algorithm>
#include <cmath>

namespace flixel::addons::ui {

using flixel::ui::Sign;

static constexpr int FIELD_WIDTH = 36, BUTTON_WIDTH = 12;

FlxUINumericStepper::FlxUINumericStepper(double x, double y, double stepSize, double defaultValue, double min,
                                         double max, int decimals)
    : FlxUIGroup(x, y), stepSize(stepSize), min(min), max(max), decimals(decimals) {
    text_field = add(make<FlxUIInputText>(0, 0, FIELD_WIDTH));
    // The screen hears of the number from change(); the field would report every letter of it.
    text_field->broadcastToFlxUI = false;
    text_field->onEnd = text_field->onTaken = Function(this, [this] { takeTypedNumber(); });
    text_field->takesInstead = [this](std::string_view key) {
        if (key != "UP" && key != "DOWN") return false;
        // What is typed counts first: with a value of 1, a typed 7 and steps of 1, Up leads to 8
        // and not to 2.
        takeTypedNumber();
        change(value + (key == "UP" ? this->stepSize : -this->stepSize));
        return true;
    };
    minus = addButton(FIELD_WIDTH, Sign::Minus, -1);
    plus = addButton(FIELD_WIDTH + BUTTON_WIDTH, Sign::Plus, 1);
    value = defaultValue;
}

Ref<FlxUIButton> FlxUINumericStepper::addButton(double x, Sign sign, int direction) {
    Ref<FlxUIButton> button = add(make<FlxUIButton>(x, 0));
    button->resize(BUTTON_WIDTH, text_field->height);
    button->sign = sign;
    button->onDown->callback = Function(this, [this, direction] { change(value + direction * stepSize); });
    return button;
}

double FlxUINumericStepper::set_value(double wanted) {
    const double parts = std::pow(10, decimals);
    // With one decimal 0.26 becomes round(2.6) / 10 = 0.3. NaN becomes 0 and is then held within
    // the bounds like the rest.
    value_ = std::isnan(wanted) ? 0 : std::round(wanted * parts) / parts;
    value_ = std::clamp(value_, min, std::max(min, max)) + 0.0; // no -0
    text_field->text = Value(value_).text();
    return value_;
}

void FlxUINumericStepper::change(double wanted) {
    const double before = value;
    // Assigned even if the number is the same, because set_value() also tidies the field: a typed
    // "5x" loses its x.
    value = wanted;
    if (value == before) return;
    onChange(value);
    if (broadcastToFlxUI) FlxUI::event(CHANGE_EVENT, this, value, params);
}

// A decimal comma works as well; text that doesn't begin with a number counts as 0.
void FlxUINumericStepper::takeTypedNumber() { change(std::atof(text_field->text.replace(",", ".").c_str())); }

// A button that is held goes on by itself.
void FlxUINumericStepper::update(double elapsed) {
    constexpr double DELAY = 0.4, INTERVAL = 0.05;
    FlxUIGroup::update(elapsed);
    // Both buttons together cancel out, which also sets heldFor back to 0.
    const int direction = FlxG::focus->isHolding(*plus) - FlxG::focus->isHolding(*minus);
    heldFor = direction ? heldFor + elapsed : 0;
    if (heldFor < DELAY + INTERVAL) return;
    // Goes back by one interval and not to 0: the first repeat comes after 0.45 seconds, the next
    // ones 0.05 apart, at most one for each update.
    heldFor -= INTERVAL;
    change(value + direction * stepSize);
}

void FlxUINumericStepper::destroy() {
    onChange = nullptr;
    FlxUIGroup::destroy();
}

} // namespace flixel::addons::ui
