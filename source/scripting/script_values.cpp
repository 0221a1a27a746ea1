/*
 * Reads, writes and removes what scripts name by a place or a text, in groups as well as in plain
 * lists, and turns text into colours. An element is found by elementOf first; its property is then
 * either a place in a list or a path that ObjectPath follows.
 */
#include "scripting/script_values.h"

#include "scripting/ObjectPath.h"

#include <cstdlib>

Value elementOf(const Value& group, int index) {
    if (group.isNull()) throwNullReference();
    if (auto* members = objectAs<FlxTypedGroup>(group)) return members->members[index];
    const Array<> list = group.to<Array<>>();
    return list.isNull() ? Value() : list[index];
}

static bool isPosition(const Value& element, const Value& property) {
    // Both must fit: the text "0" is treated as a path even when the element is a list.
    return element.kind() == Value::Kind::Array && property.kind() == Value::Kind::Int;
}

Value readFromElement(const Value& element, const Value& property) {
    if (isPosition(element, property)) return element.to<Array<>>()[property.toInt()];
    return ObjectPath::of(property.text())->readFrom(element);
}

void writeToElement(const Value& element, const Value& property, const Value& value) {
    // The null test covers paths only; a write to a null element is dropped.
    if (isPosition(element, property)) element.to<Array<>>().set(property.toInt(), value);
    else if (!element.isNull()) ObjectPath::of(property.text())->writeTo(element, value);
}

void removeElement(const Value& group, int index, bool keepAlive) {
    const Value element = elementOf(group, index);
    auto* members = objectAs<FlxTypedGroup>(group);
    if (!members) {
        group.to<Array<>>().remove(element);
        return;
    }
    const Ref<FlxBasic> member = element.to<Ref<FlxBasic>>();
    // The member is destroyed only after it has left the group, so the group never holds a
    // destroyed one. The `true` closes the gap in the list.
    if (!keepAlive) member->kill();
    members->remove(member, true);
    if (!keepAlive) member->destroy();
}

FlxColor colorFromText(const String& text) {
    const std::string digits = text.startsWith("0x") ? text.std().substr(2) : "ff" + Value(text).text().std();
    // Cutting here keeps strtoull from accepting a sign: "0x-1" becomes empty text and gives 0.
    size_t end = digits.find_first_not_of("0123456789abcdefABCDEF");
    const unsigned long long number = std::strtoull(digits.substr(0, end).c_str(), nullptr, 16);
    // "FF00000" has a digit too many: with "ff" in front it is 0xFFFF00000, which doesn't fit, and
    // becomes white.
    return number > 0xFFFFFFFF ? 0xFFFFFFFF : unsigned(number);
}
