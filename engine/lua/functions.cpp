#include "lua/functions.h"

#include <charconv>

namespace lua {

// The number that a text begins with. Scripts write decimal numbers only.
static double leadingNumber(std::string_view text, std::chars_format format) {
    size_t start = text.find_first_not_of(" \t\n\v\f\r");
    if (start == text.npos) return 0;
    text.remove_prefix(start);
    if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
    bool isNumber = text.find_first_of("0123456789") <= text.find_first_not_of("-.");
    double number = 0;
    if (isNumber) std::from_chars(text.data(), text.data() + text.size(), number, format);
    return number;
}

static double leadingWholeNumber(std::string_view text) {
    return leadingNumber(text.substr(0, text.find('.')), std::chars_format::fixed);
}

template <> Value argument(lua_State* stack, int index) { return read(stack, index); }
template <> String argument(lua_State* stack, int index) {
    return lua_isstring(stack, index) ? textAt(stack, index) : read(stack, index).toText();
}
template <> int argument(lua_State* stack, int index) {
    if (lua_type(stack, index) == LUA_TSTRING)
        return wholeNumber(leadingWholeNumber(lua_tostring(stack, index)));
    return lua_isboolean(stack, index) ? lua_toboolean(stack, index)
                                       : wholeNumber(lua_tonumber(stack, index));
}
template <> double argument(lua_State* stack, int index) {
    if (lua_type(stack, index) == LUA_TSTRING)
        return leadingNumber(lua_tostring(stack, index), std::chars_format::general);
    return lua_isboolean(stack, index) ? lua_toboolean(stack, index) : lua_tonumber(stack, index);
}
template <> Array<> argument(lua_State* stack, int index) {
    Value value = lua_istable(stack, index) ? read(stack, index) : Value();
    bool isEmpty = value.kind() == Value::Kind::Record && value.to<Record>().fields().length == 0;
    return isEmpty ? Array<>() : value.to<Array<>>();
}
template <> Array<int> argument(lua_State* stack, int index) {
    Array<> list = argument<Array<>>(stack, index);
    if (list.isNull()) return nullptr;
    Array<int> result;
    for (int i = 0; i < list.length; ++i)
        result.push(list[i].isText() ? wholeNumber(leadingWholeNumber(list[i].toText().view()))
                                     : list[i].toInt());
    return result;
}

} // namespace lua
