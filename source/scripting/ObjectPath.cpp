/*
 * Turns dotted texts into chains of steps and reads or writes the values they lead to.
 * ObjectPath::of() hands out parsed paths from a shared table; a longer path then walks to the
 * owner of its last name and lets the last step act on it. The first step differs from the rest,
 * as it has to choose between script-made objects, shared variables and the current screen. Steps
 * keep their member lookups between calls, which is why paths are reused and not parsed anew.
 */
#include "scripting/ObjectPath.h"

#include "runtime/std/Std.h"
#include "song/PlaySession.h"

#include <cmath>
#include <cstdlib>

// Hexadecimal is tried first, so "0x10" gives 16. "1.5" has no x and goes on to parseFloat, and
// "abc" gives no finite number and stays a text.
static Value numberOrText(const String& text) {
    if (const Value pattern = Std::parseInt(text); text.contains("x") && !pattern.isNull())
        return pattern; // "0xFF…"
    const double number = Std::parseFloat(text);
    return std::isfinite(number) ? Value(number) : Value(text);
}

Value readAs(Value::Kind kind, const String& text) {
    switch (kind) {
    // "True" and " true " count as true, and so does a number other than 0, such as "1".
    case Value::Kind::Bool: return text.toLowerCase().trim() == "true" || numberOrText(text).toFloat() != 0;
    case Value::Kind::Int:
    case Value::Kind::Float: return numberOrText(text);
    default: return text;
    }
}

Value currentScreen() {
    static MemberSite isDead("isDead");
    Value play = PlaySession::instance;
    if (!isDead.get(play).toBool()) return play;
    static const Class* gameOver = Class::resolve("GameOverSubstate");
    return getProperty(gameOver, "instance");
}

// Values that scripts share, by name.
static Map<String> sharedVariables() {
    static MemberSite variables("variables");
    const Map<String> shared = variables.get(PlaySession::instance).to<Map<String>>();
    // The empty map spares callers a null check. Nothing written gets lost in it, because
    // writeFirst() sets only names that exist already.
    return shared.isNull() ? Map<String>() : shared;
}

// "grid[1][2]" gives the member "grid" and the indexes 1 and 2. atoi stops at the closing bracket,
// and gives 0 where no number stands.
ObjectPath::Step::Step(std::string_view text) : member(text.substr(0, text.find('['))) {
    for (size_t bracket = text.find('['); bracket != text.npos; bracket = text.find('[', bracket + 1))
        indexes.push_back(std::atoi(std::string(text.substr(bracket + 1)).c_str()));
}

// Follows the first `count` indexes only, so that writeElement() can stop one short. A value that
// is no list yields null, which raises an error if another index follows.
Value ObjectPath::Step::element(Value value, size_t count) const {
    for (size_t i = 0; i < count; ++i) {
        if (value.isNull()) throwNullReference();
        const Array<> list = value.to<Array<>>();
        value = list.isNull() ? Value() : list[indexes[i]];
    }
    return value;
}

Value ObjectPath::Step::writeElement(const Value& whole, const Value& value) const {
    // Needs at least one index, which both callers check. For "grid[1][2]" this gives grid[1], in
    // which element 2 is then set.
    Value owner = element(whole, indexes.size() - 1);
    if (owner.isNull()) throwNullReference();
    if (Array<> list = owner.to<Array<>>(); !list.isNull()) list.set(indexes.back(), value);
    return owner;
}

Value ObjectPath::Step::read(const Value& object) { return element(member.get(object), indexes.size()); }

// Lua has one kind of table: an empty one becomes a list where a list stands. Texts become numbers likewise.
static Value fitting(const Value& value, const Value& before) {
    // The kind of the old value decides: "5" becomes a number over 3 but stays a text over "a".
    if (value.isText()) return readAs(before.kind(), value.toText());
    const bool isEmptyTable = value.kind() == Value::Kind::Record && value.to<Record>().fields().length == 0;
    return isEmptyTable && before.kind() == Value::Kind::Array ? Value(Array<>()) : value;
}

Value ObjectPath::Step::write(const Value& object, const Value& value) {
    if (!indexes.empty()) return writeElement(member.get(object), value);
    const bool isTyped = object.isObject() || object.kind() == Value::Kind::Class;
    // The old value is read only when its kind matters. A text written into a plain record is
    // stored as it is, since only objects and classes count as typed.
    const bool mayNeedFitting = value.kind() == Value::Kind::Record || (value.isText() && isTyped);
    member.set(object, mayNeedFitting ? fitting(value, member.get(object)) : value);
    return true;
}

Value ObjectPath::Step::readEntry(const Value& object) {
    const Map<Value, Value> map = object.to<Map<Value, Value>>();
    const String& name = member.name.text();
    // An entry of that name goes before a member of the map itself.
    return !map.isNull() && map.exists(name) ? map[name] : read(object);
}

Value ObjectPath::Step::readFirst() {
    const Map<String> shared = sharedVariables();
    const String& name = member.name.text();
    // A shared variable holding null gives way to the screen's member of that name. With brackets
    // after the name it doesn't, and element() raises the null reference.
    if (const Value found = shared[name]; !found.isNull() || (!indexes.empty() && shared.exists(name)))
        return element(found, indexes.size());
    return read(currentScreen());
}

Value ObjectPath::Step::writeFirst(const Value& value) {
    Map<String> shared = sharedVariables();
    const String& name = member.name.text();
    // A name not yet shared is never added here; it is taken for a member of the screen.
    if (!shared.exists(name)) return write(currentScreen(), value);
    if (!indexes.empty()) return writeElement(shared[name], value);
    // Shared variables have no fixed type, so "5" written over 3 stays a text.
    shared.set(name, value.isText() ? value : fitting(value, shared[name]));
    return true;
}

Value ObjectPath::Step::findObject(bool withTexts) {
    static MemberSite getLuaObject("getLuaObject");
    // Script-made objects are found by their bare name; a name with brackets goes straight to
    // readFirst().
    if (indexes.empty() && PlaySession::instance) {
        const Value arguments[] = {member.name.text(), withTexts};
        if (Value made = getLuaObject.call(PlaySession::instance, arguments, 2); !made.isNull()) return made;
    }
    return readFirst();
}

ObjectPath::ObjectPath(const String& text) : text(text) {
    // Even an empty text makes one step, so steps[0] and steps.back() exist in every path.
    for (std::string_view rest = text.view();;) {
        size_t dot = rest.find('.');
        steps.emplace_back(rest.substr(0, dot));
        if (dot == rest.npos) break;
        rest.remove_prefix(dot + 1);
    }
}

Ref<ObjectPath> ObjectPath::of(const String& text) {
    constexpr size_t LONGEST = 10'000;
    if (text.view().size() > LONGEST) raise("A path can't be that long");
    static Ref<ObjectPath> known[1024]; // a new path takes the place of an old one
    Ref<ObjectPath>& place = known[text.hash() % std::size(known)];
    // Different texts can fall on the same place, so the text itself is compared. A replaced path
    // lives on for as long as someone holds a Ref to it.
    if (!place || !(place->text == text)) place = make<ObjectPath>(text);
    return place;
}

Value ObjectPath::findOwner(bool withTexts) {
    Value object = steps[0].findObject(withTexts);
    // For "a.b.c" this reads a, then b, and returns b. For a single name the loop doesn't run, and
    // the named object itself comes back.
    for (size_t i = 1; i + 1 < steps.size(); ++i) object = steps[i].read(object);
    return object;
}

Value ObjectPath::findObject(bool withTexts) {
    return steps.size() == 1 ? steps[0].findObject(withTexts) : steps.back().read(findOwner(withTexts));
}

Value ObjectPath::read() { return steps.size() == 1 ? steps[0].readFirst() : findObject(); }

Value ObjectPath::write(const Value& value) {
    return steps.size() == 1 ? steps[0].writeFirst(value) : steps.back().write(findOwner(), value);
}

Value ObjectPath::readFrom(Value object) {
    // The first name gets no special lookup here: it too is sought in the given object.
    for (Step& step : steps) object = step.readEntry(object);
    return object;
}

void ObjectPath::writeTo(Value object, const Value& value) {
    for (size_t i = 0; i + 1 < steps.size(); ++i) object = steps[i].read(object);
    steps.back().write(object, value);
}
