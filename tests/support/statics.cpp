/*
 * Remembers the static fields of the game's classes when created and writes them back when
 * destroyed, so what a test changes in between doesn't last. Engine classes are skipped by the
 * start of their names.
 */
#include "support/statics.h"

// With lists and maps of its own, which the test can't change.
static Value copyOf(const Value& value) {
    switch (value.kind()) {
    // Lists and maps are copied with all they contain, a record only at its own level.
    case Value::Kind::Array: return value.to<Array<>>().map([](const Value& item) { return copyOf(item); });
    case Value::Kind::Map: {
        Map<Value> copy = value.to<Map<Value>>().copy();
        for (const Value& key : copy.keys()) copy.set(key, copyOf(copy[key]));
        // The copy was made through a Map<Value>, so this member is carried over from the
        // original's body.
        copy.getBody()->keys = static_cast<MapBody*>(value.rawBody())->keys;
        return copy;
    }
    case Value::Kind::Record: return value.to<Record>().copy();
    default: return value;
    }
}

// Properties have effects; those with a list or a map only keep scripts from writing something else there.
static bool isKept(const Member& member, const Value& value) {
    if (member.kind == Member::Kind::Field) return true;
    bool isCollection = value.kind() == Value::Kind::Array || value.kind() == Value::Kind::Map;
    return member.kind == Member::Kind::Property && isCollection && member.set;
}

static bool isOfEngine(const String& name) {
    return name.startsWith("flixel.") || name.startsWith("openfl.") || name.startsWith("lime.");
}

Statics::Statics() {
    for (const String& name : Class::all()) {
        if (isOfEngine(name)) continue;
        const Class* type = Class::resolve(name);
        for (const String& field : type->staticFields()) {
            const Member* member = type->findStatic(field);
            // The value is read first, as isKept decides by its kind.
            if (Value value = member->read(nullptr); isKept(*member, value))
                kept.push_back({member, copyOf(value)});
        }
    }
}

Statics::~Statics() {
    for (const Kept& field : kept) field.member->write(nullptr, field.value);
}
