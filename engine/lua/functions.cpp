/*
 * Turns script values into the numbers and lists that functions of the game take; a text gives the
 * number it begins with, or 0.
 */
#include "lua/functions.h"

#include <charconv>

namespace lua {

// The number that a text begins with. Scripts write decimal numbers only.
static double leadingNumber(std::string_view text, std::chars_format format) {
    size_t start = text.find_first_not_of(" \t\n\v\f\r");
    if (start == text.npos) return 0;
    text.remove_prefix(start);
    // from_chars() takes no plus sign. "+-5" keeps its plus and so gives 0.
    if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
    // Lets "-.5" through but not "inf" or "nan", which from_chars() would read.
    bool isNumber = text.find_first_of("0123456789") <= text.find_first_not_of("-.");
    double number = 0;
    if (isNumber) std::from_chars(text.data(), text.data() + text.size(), number, format);
    return number;
}

static double leadingWholeNumber(std::string_view text) {
    // "12.7" is cut to "12", and the fixed format reads "1e3" as 1.
    return leadingNumber(text.substr(0, text.find('.')), std::chars_format::fixed);
}

template <> int converted(const Value& value) {
    return value.isText() ? wholeNumber(leadingWholeNumber(value.toText().view())) : value.toInt();
}
template <> double converted(const Value& value) {
    return value.isText() ? leadingNumber(value.toText().view(), std::chars_format::general)
                          : value.toFloat();
}

Array<> listAt(lua_State* stack, int index) {
    Value value = lua_istable(stack, index) ? read(stack, index) : Value();
    // An empty Lua table doesn't show whether it is a list, so a Record without fields counts as
    // an empty one.
    bool isEmpty = value.kind() == Value::Kind::Record && value.to<Record>().fields().length == 0;
    return isEmpty ? Array<>() : value.to<Array<>>();
}

} // namespace lua
