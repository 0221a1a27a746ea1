/*
 * Keeps a modifier's value in ClientPrefs::gameplaySettings, under the name in variable. The
 * constructor settles the default and the range, and setNumber() and choose() both store through
 * setValue().
 */
#include "menus/GameplayOption.h"

#include "settings/ClientPrefs.h"

GameplayOption::GameplayOption(String name, String variable, String type, Value defaultValue,
                               Array<String> options)
    : variable(variable), defaultValue(defaultValue), options(options), name(name), type_(type) {
    bool isPercent = this->type == "percent", isText = this->type == "string";
    // This text marks a default that was not given: strings then take their first option, bools
    // false, percents 1 and other numbers 0.
    if (defaultValue == "null variable value") {
        if (isText) this->defaultValue = options.isNull() || options.length == 0 ? "" : options[0];
        else this->defaultValue = this->type == "bool" ? Value(false) : Value(isPercent ? 1 : 0);
    }
    // A value that is already stored wins over the default.
    if (getValue().isNull()) setValue(this->defaultValue);
    if (isPercent) {
        displayFormat = "%v%";
        changeValue = 0.01;
        minValue = 0;
        maxValue = 1;
        scrollSpeed = 0.5;
        decimals = 2;
    }
    // A stored text that is not among the options gives -1, which becomes the first option.
    if (isText && !options.isNull()) curOption = std::max(0, options.indexOf(getValue().toText()));
}

// Scripts write it in several ways.
String GameplayOption::get_type() {
    static const Map<String, String> KNOWN = {
        {"int", "int"},       {"integer", "int"}, {"float", "float"},     {"fl", "float"},
        {"string", "string"}, {"str", "string"},  {"percent", "percent"}, {"bool", "bool"}};
    String known = KNOWN[type_.toLowerCase().trim()];
    return type_ = known.isNull() ? "bool" : known;
}

String GameplayOption::set_text(String value) {
    if (child) child->text = value.isNull() ? "" : value;
    return value;
}

Value GameplayOption::getValue() const { return ClientPrefs::gameplaySettings[variable]; }
void GameplayOption::setValue(Value value) { ClientPrefs::gameplaySettings.set(variable, value); }

double GameplayOption::limit(double value) const {
    // A null bound leaves its side open.
    if (!minValue.isNull()) value = std::max(value, minValue.toFloat());
    if (!maxValue.isNull()) value = std::min(value, maxValue.toFloat());
    return value;
}

void GameplayOption::setNumber(double value) {
    // Halves go up: 2.5 becomes 3 and -2.5 becomes -2.
    setValue(type == "int" ? Value(int(std::floor(value + 0.5)))
                           : Value(FlxMath::roundDecimal(value, decimals)));
}

void GameplayOption::choose(int place) {
    int count = options.length;
    // Goes round the ends: with 3 options, -1 becomes 2 and 3 becomes 0.
    curOption = place < 0 ? count - 1 : place >= count ? 0 : place;
    setValue(options[curOption]);
}
