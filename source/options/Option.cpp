/*
 * Ties one setting to a preference that is looked up by name at each read and write. The
 * constructor completes the default and stores it if the preference is null. After that a list
 * passes numbers through limit() and setNumber(), or texts through choose(), and gets the row's
 * text from textFor().
 */
#include "options/Option.h"

#include "settings/ClientPrefs.h"

namespace options {

Option::Option(Place place, String name, String description, String variable, String type, Value defaultValue,
               Array<String> options)
    : variable(variable), defaultValue(defaultValue), options(options),
      description(description.isNull() ? "" : description), name(name), place(place),
      type_(type.isNull() ? "bool" : type) {
    const bool isPercent = type_ == "percent", isText = type_ == "string";
    if (defaultValue.isNull() || defaultValue == "null variable value") {
        if (isText) this->defaultValue = options.isNull() || options.length == 0 ? "" : options[0];
        else this->defaultValue = this->type == "bool" ? Value(false) : Value(isPercent ? 1 : 0);
    }
    if (getValue().isNull()) setValue(this->defaultValue);
    // Percentages are stored as 0 to 1. Two decimals are needed for this step: with one, 0.5 +
    // 0.01 would round back to 0.5.
    if (isPercent) {
        displayFormat = "%v%";
        changeValue = 0.01;
        minValue = 0;
        maxValue = 1;
        scrollSpeed = 0.5;
        decimals = 2;
    }
    // A stored text that isn't among the options gives -1, which becomes 0; the preference itself
    // stays as it is.
    if (isText && !options.isNull()) curOption = std::max(0, options.indexOf(getValue().toText()));
}

// Scripts write it in several ways.
String Option::get_type() {
    static const Map<String, String> KNOWN = {{"int", "int"},        {"integer", "int"},   {"float", "float"},
                                              {"fl", "float"},       {"string", "string"}, {"str", "string"},
                                              {"percent", "percent"}};
    const String known = KNOWN[type_.toLowerCase().trim()];
    // Writes the plain name back, because setNumber() compares type_ directly.
    return type_ = known.isNull() ? "bool" : known;
}

String Option::set_text(String value) {
    if (child) child->text = value.isNull() ? "" : value;
    return value;
}

Value Option::getValue() const {
    if (place == Place::Modifiers) return ClientPrefs::gameplaySettings[variable];
    return getProperty(classFor<ClientPrefs>(), variable);
}

void Option::setValue(Value value) {
    if (place == Place::Modifiers) ClientPrefs::gameplaySettings.set(variable, value);
    else setProperty(classFor<ClientPrefs>(), variable, value);
}

String Option::textFor(Value value) {
    // A stored 0.75 is shown as 75.
    if (type == "percent") value = value.toFloat() * 100;
    const String shown = value.text(), usual = defaultValue.text();
    return displayFormat.replace("%v", shown.view()).replace("%d", usual.view());
}

double Option::limit(double value) const {
    if (!minValue.isNull()) value = std::max(value, minValue.toFloat());
    if (!maxValue.isNull()) value = std::min(value, maxValue.toFloat());
    return value;
}

void Option::setNumber(double value) {
    setValue(type_ == "int" ? Value(int(std::floor(value + 0.5)))
                            : Value(FlxMath::roundDecimal(value, decimals)));
}

void Option::choose(int place) {
    const int count = options.length;
    // With three options, -1 gives 2 and 3 gives 0. There has to be at least one option.
    curOption = place < 0 ? count - 1 : place >= count ? 0 : place;
    setValue(options[curOption]);
}

} // namespace options
