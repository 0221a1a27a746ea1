/*
 * Describes the built-in types to the script runtime: the members of strings, lists and maps, and
 * the classes that values belong to. Each row of a member table wraps a small lambda in a function
 * of one common form, which takes the body and the script's arguments and returns a Value.
 * addClasses registers the tables before main, and classFor is then used to find the classes. The
 * functions at the end lead from a value to its class and from a class to a new value; maps need
 * extra care, as they have a class for each kind of keys.
 */
#include "runtime/builtin.h"

#include "runtime/iterator.h"
#include "runtime/tables.h"

using tables::Arguments;

namespace {

// A map as a script asks for it by its kind of keys.
template <MapBody::Keys> struct MapWith {};
using Keys = MapBody::Keys;

// Rows of the tables below.
template <class Action> constexpr Member onText(const char* name, Action) {
    // Only the type of the action is used: Action() makes a new one inside the call. That lets the
    // wrapper capture nothing and serve as a plain function, but the action must not capture
    // anything either.
    return {.text = name,
            .kind = Member::Kind::Method,
            .call = [](Counted* self, const Value* values, int count) -> Value {
                return Action()(String::of(static_cast<TextBody*>(self)), Arguments{values, count});
            }};
}
template <class Action> constexpr Member onList(const char* name, Action) {
    return {.text = name,
            .kind = Member::Kind::Method,
            .call = [](Counted* self, const Value* values, int count) -> Value {
                // The cast isn't checked, so rows made here belong only in the table registered
                // for ArrayBody.
                return Action()(Array<>::of(static_cast<ArrayBody*>(self)), Arguments{values, count});
            }};
}
template <class Action> constexpr Member onMap(const char* name, Action) {
    return {.text = name,
            .kind = Member::Kind::Method,
            .call = [](Counted* self, const Value* values, int count) -> Value {
                return Action()(Map<Value>::of(static_cast<MapBody*>(self)), Arguments{values, count});
            }};
}
template <class Get> constexpr Member readOnly(const char* name, Get) {
    // The type is fixed to int, so the getter must return a whole number, as length does. There is
    // no setter.
    return {.text = name, .kind = Member::Kind::Property, .type = &tables::typeOps<int>, .get = Get()};
}

// Its row is marked static, so there is no string to work on and the first parameter stays unused.
Value fromCharCode(Counted*, const Value* values, int count) {
    return String::fromCharCode(Arguments{values, count}.get<int>(0));
}

// constinit makes the compiler fill the table, so it is complete before addClasses passes it on,
// whatever the order of other initializers.
constinit Member textMembers[] = {
    readOnly("length",
             [](Counted* self) -> Value { return String::of(static_cast<TextBody*>(self)).length; }),
    onText("charAt", [](String text, Arguments a) -> Value { return text.charAt(a.get<int>(0)); }),
    onText("charCodeAt", [](String text, Arguments a) -> Value { return text.charCodeAt(a.get<int>(0)); }),
    onText("indexOf",
           [](String text, Arguments a) -> Value { return text.indexOf(a.get<String>(0), a.get<int>(1)); }),
    onText("lastIndexOf",
           [](String text, Arguments a) -> Value {
               // Where the script leaves out the second argument, INT32_MAX stands in and means as
               // far as the text goes: here the search starts at its end, and substr and substring
               // run up to it.
               return text.lastIndexOf(a.get<String>(0), a.get(1, INT32_MAX));
           }),
    onText("substr",
           [](String text, Arguments a) -> Value { return text.substr(a.get<int>(0), a.get(1, INT32_MAX)); }),
    onText(
        "substring",
        [](String text, Arguments a) -> Value { return text.substring(a.get<int>(0), a.get(1, INT32_MAX)); }),
    onText("split", [](String text, Arguments a) -> Value { return text.split(a.get<String>(0)); }),
    onText("toLowerCase", [](String text, Arguments) -> Value { return text.toLowerCase(); }),
    onText("toUpperCase", [](String text, Arguments) -> Value { return text.toUpperCase(); }),
    onText("toString", [](String text, Arguments) -> Value { return text; }),
    {.text = "fromCharCode", .kind = Member::Kind::Method, .isStatic = true, .call = fromCharCode},
};

// Methods without a result, such as insert or reverse, end in ", nullptr": the call is made first,
// and the script gets null.
constinit Member listMembers[] = {
    readOnly("length", [](Counted* self) -> Value { return static_cast<ArrayBody*>(self)->size(); }),
    onList("push", [](Array<> list, Arguments a) -> Value { return list.push(a[0]); }),
    onList("pop", [](Array<> list, Arguments) -> Value { return list.pop(); }),
    onList("shift", [](Array<> list, Arguments) -> Value { return list.shift(); }),
    onList("unshift", [](Array<> list, Arguments a) -> Value { return list.unshift(a[0]), nullptr; }),
    onList("insert",
           [](Array<> list, Arguments a) -> Value { return list.insert(a.get<int>(0), a[1]), nullptr; }),
    onList("remove", [](Array<> list, Arguments a) -> Value { return list.remove(a[0]); }),
    onList("indexOf", [](Array<> list, Arguments a) -> Value { return list.indexOf(a[0], a.get<int>(1)); }),
    onList("contains", [](Array<> list, Arguments a) -> Value { return list.contains(a[0]); }),
    onList("concat", [](Array<> list, Arguments a) -> Value { return list.concat(a.get(0, Array<>())); }),
    onList("copy", [](Array<> list, Arguments) -> Value { return list.copy(); }),
    onList("slice",
           [](Array<> list, Arguments a) -> Value { return list.slice(a.get<int>(0), a.get(1, INT32_MAX)); }),
    onList("splice",
           [](Array<> list, Arguments a) -> Value { return list.splice(a.get<int>(0), a.get<int>(1)); }),
    onList("reverse", [](Array<> list, Arguments) -> Value { return list.reverse(), nullptr; }),
    onList("join", [](Array<> list, Arguments a) -> Value { return list.join(a.get<String>(0)); }),
    onList("map", [](Array<> list, Arguments a) -> Value { return list.map(a.get<Function>(0)); }),
    onList("filter",
           [](Array<> list, Arguments a) -> Value {
               // The script's function is taken from the arguments once and kept in the lambda,
               // not looked up again for each item.
               return list.filter(
                   [keep = a.get<Function>(0)](const Value& item) { return keep(item).toBool(); });
           }),
    onList("sort",
           [](Array<> list, Arguments a) -> Value {
               // The script's answer is used as a number whose sign gives the order: below 0 puts
               // x first, above 0 puts y first.
               list.sort([compare = a.get<Function>(0)](const Value& x, const Value& y) {
                   return compare(x, y).toInt();
               });
               return nullptr;
           }),
    onList("resize", [](Array<> list, Arguments a) -> Value { return list.resize(a.get<int>(0)), nullptr; }),
    onList("iterator", [](Array<> list, Arguments) -> Value { return make<Iterator>(list); }),
    onList("toString", [](Array<> list, Arguments) -> Value { return Value(list).text(); }),
};

// Copies the values into a new list, in the order of keys(). An iterator over it keeps its items
// even if the script changes the map on the way.
Array<> valuesOf(const Map<Value>& map) {
    Array<> values;
    for (const Value& key : map.keys()) values.push(map[key]);
    return values;
}
// Like valuesOf, but with a record for each key: a map of "a" to 1 gives one record with key "a"
// and value 1.
Array<> entriesOf(const Map<Value>& map) {
    Array<> entries;
    for (const Value& key : map.keys()) entries.push(Record{{"key", key}, {"value", map[key]}});
    return entries;
}

constinit Member mapMembers[] = {
    onMap("get", [](Map<Value> map, Arguments a) -> Value { return map.get(a[0]); }),
    onMap("set", [](Map<Value> map, Arguments a) -> Value { return map.set(a[0], a[1]), nullptr; }),
    onMap("exists", [](Map<Value> map, Arguments a) -> Value { return map.exists(a[0]); }),
    onMap("remove", [](Map<Value> map, Arguments a) -> Value { return map.remove(a[0]); }),
    onMap("clear", [](Map<Value> map, Arguments) -> Value { return map.clear(), nullptr; }),
    onMap("copy", [](Map<Value> map, Arguments) -> Value { return map.copy(); }),
    onMap("keys", [](Map<Value> map, Arguments) -> Value { return make<Iterator>(map.keys()); }),
    onMap("iterator", [](Map<Value> map, Arguments) -> Value { return make<Iterator>(valuesOf(map)); }),
    onMap("keyValueIterator",
          [](Map<Value> map, Arguments) -> Value { return make<Iterator>(entriesOf(map)); }),
    onMap("toString", [](Map<Value> map, Arguments) -> Value { return Value(map).text(); }),
};

// An array can't have zero elements, so this holds one blank row; the classes that use it give a
// count of 0.
Member noMembers[] = {{}};

// Each row ties a script name to a C++ type, by which classFor finds it. The four map classes have
// no members of their own, and their MapWith types serve only as such tags.
const tables::ClassTable classes[] = {
    {"Bool", &typeid(bool), noMembers, 0},
    {"Int", &typeid(int), noMembers, 0},
    {"Float", &typeid(double), noMembers, 0},
    {"String", &typeid(TextBody), textMembers, int(std::size(textMembers))},
    {"Array", &typeid(ArrayBody), listMembers, int(std::size(listMembers))},
    {"Map", &typeid(MapBody), mapMembers, int(std::size(mapMembers))},
    {"haxe.ds.StringMap", &typeid(MapWith<Keys::Text>), noMembers, 0},
    {"haxe.ds.IntMap", &typeid(MapWith<Keys::Int>), noMembers, 0},
    {"haxe.ds.ObjectMap", &typeid(MapWith<Keys::Object>), noMembers, 0},
    {"haxe.ds.EnumValueMap", &typeid(MapWith<Keys::EnumValue>), noMembers, 0},
};

// Priority 101 runs before constructors without a priority, so static objects elsewhere can
// already look up these classes.
[[gnu::constructor(101)]] void addClasses() {
    tables::add(classes, int(std::size(classes)), nullptr, 0, nullptr, 0);
}

// The rows must keep the order of MapBody::Keys, whose value is the index; a new kind there needs
// a row here. The table is filled at the first call, which has to come after addClasses.
const Class* mapClass(Keys keys) {
    static const Class* const byKeys[] = {
        classFor<MapBody>(),
        classFor<MapWith<Keys::Text>>(),
        classFor<MapWith<Keys::Int>>(),
        classFor<MapWith<Keys::Object>>(),
        classFor<MapWith<Keys::EnumValue>>(),
    };
    return byKeys[size_t(keys)];
}

// Maps that scripts make are open at first: their keys tell.
Keys keysOf(const MapBody& map) {
    // A kind given at creation counts, even if the map is empty. Otherwise the first key decides:
    // "a" gives Text, 7 gives Int.
    if (map.keys != Keys::Any) return map.keys;
    // The cast is there because Map is made from a body that isn't const; the map is only read.
    Array<> keys = Map<Value>::of(const_cast<MapBody*>(&map)).keys();
    switch (keys[0].kind()) {
    case Value::Kind::String: return Keys::Text;
    case Value::Kind::Int: return Keys::Int;
    case Value::Kind::EnumValue: return Keys::EnumValue;
    // Null as first key tells nothing, so the map stays open.
    case Value::Kind::Null: return Keys::Any;
    default: return Keys::Object;
    }
}

} // namespace

const Class* builtinClass(Value::Kind kind) {
    // Indexed by Value::Kind, so the order of the rows must match it, with null in front. Kinds
    // after Map have no built-in class and give null.
    static const Class* const byKind[] = {
        nullptr,
        classFor<bool>(),
        classFor<int>(),
        classFor<double>(),
        classFor<TextBody>(),
        classFor<ArrayBody>(),
        classFor<MapBody>(),
    };
    return size_t(kind) < std::size(byKind) ? byKind[size_t(kind)] : nullptr;
}

bool isBuiltinInstance(const Value& value, const Class* type) {
    // Null is an instance of nothing. A missing type has to stop here too: for kinds without a
    // built-in class the last comparison would be null with null, and true.
    if (!type || value.isNull()) return false;
    // A whole number also passes as Float, but not the other way round: 3 is both Int and Float,
    // 3.5 only Float.
    if (value.kind() == Value::Kind::Int && type == classFor<double>()) return true;
    // A map with text keys matches haxe.ds.StringMap here and Map in the last line, so both tests
    // succeed for it.
    if (value.kind() == Value::Kind::Map && type == mapClass(keysOf(*static_cast<MapBody*>(value.rawBody()))))
        return true;
    return type == builtinClass(value.kind());
}

Value createBuiltin(const Class* type) {
    if (type == classFor<ArrayBody>()) return Array<>();
    // Any stands for the plain Map class and makes an open map; the others fix the kind of keys
    // from the start. The Ref owns the new body until the Value has been made from it.
    for (Keys keys : {Keys::Any, Keys::Text, Keys::Int, Keys::Object, Keys::EnumValue})
        if (type == mapClass(keys))
            return Value(Value::Kind::Map, Ref<MapBody>::adopt(new MapBody(keys)).get());
    // Bool, Int, Float, String and classes that aren't built in end here with an empty Value.
    return {};
}
