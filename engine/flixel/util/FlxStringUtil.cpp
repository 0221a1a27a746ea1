/*
 * Turns times, amounts, records and classes into text, and comma-separated text into lists of
 * numbers. The functions share no state; the two list readers differ only in the type that
 * `numbers` converts to.
 */
#include "flixel/util/FlxStringUtil.h"

#include "flixel/math/FlxMath.h"

#include <cmath>
#include <cstdio>
#include <cstdlib>

namespace flixel::util {

String FlxStringUtil::formatTime(double seconds, bool showMS) {
    char text[48];
    int whole = wholeNumber(seconds);
    // 125 gives "2:05". The remainder has the sign of the whole, which the minutes already show:
    // -65 is "-1:05".
    int length = std::snprintf(text, sizeof text, "%d:%02d", whole / 60, std::abs(whole % 60));
    // Adds hundredths of a second: 65.25 becomes "1:05.25".
    if (showMS)
        std::snprintf(text + length, sizeof text - size_t(length), ".%02d",
                      wholeNumber((seconds - whole) * 100));
    return text;
}

template <class T> static Array<T> numbers(const String& text) {
    // Empty text gives a null list, not an empty one.
    if (text.isEmpty()) return nullptr;
    Array<T> result;
    // A piece that doesn't begin with a number counts as 0, as `strtod` gives that.
    for (const String& piece : text.split(","))
        result.push(Value(std::strtod(piece.c_str(), nullptr)).to<T>());
    return result;
}
Array<int> FlxStringUtil::toIntArray(String text) { return numbers<int>(text); }
Array<double> FlxStringUtil::toFloatArray(String text) { return numbers<double>(text); }

String FlxStringUtil::formatMoney(double amount, bool showDecimal, bool englishStyle) {
    char digits[48];
    // Printed as a double, so amounts beyond the range of an int keep their digits.
    std::snprintf(digits, sizeof digits, "%.0f", std::floor(std::abs(amount)));
    std::string text = digits;
    // Goes from right to left, so an insertion doesn't shift the places still to come: 1234567 is
    // split at 4, then at 1.
    for (int place = int(text.size()) - 3; place > 0; place -= 3)
        text.insert(size_t(place), englishStyle ? "," : ".");
    // Added after the grouping, or the sign would count as a digit.
    if (amount < 0) text.insert(0, "-");
    if (showDecimal) {
        std::snprintf(digits, sizeof digits, "%02d", wholeNumber(std::fmod(std::abs(amount) * 100, 100)));
        text += (englishStyle ? "." : ",") + std::string(digits);
    }
    return text;
}

String FlxStringUtil::getDebugString(Record labelledValues) {
    std::string text = "(";
    for (const String& label : labelledValues.fields()) {
        // Anything longer than the opening bracket means that an entry stands before this one.
        if (text.size() > 1) text += " | ";
        Value value = labelledValues[label];
        if (value.kind() == Value::Kind::Float) value = math::FlxMath::roundDecimal(value.toFloat(), 3);
        text += (label + ": " + value).view();
    }
    return text + ")";
}

String FlxStringUtil::getClassName(Value classOrObject, bool simple) {
    // An object is asked for its class; anything else is taken as the class itself.
    const Class* type =
        classOrObject.isObject() ? classOf(classOrObject.rawObject()) : classOrObject.to<const Class*>();
    if (!type) return nullptr;
    // Without a dot this is negative, and the name is given whole.
    int dot = type->name.lastIndexOf(".");
    return simple && dot >= 0 ? type->name.substr(dot + 1) : type->name;
}

} // namespace flixel::util
