/*
 * Keeps the classes and enums that scripts can name, found by C++ type or by full name.
 * tables::add() turns the generated tables into Class and Enum entries, then adds the aliases and
 * links each class to its base. Only after that may members be looked up, because the first lookup
 * on a class builds its hash table from its own members and those of its bases, and that table is
 * not built again. The entries are never freed, so plain pointers to them stay valid.
 */
#include "runtime/tables.h"

#include <cxxabi.h>
#include <map>
#include <typeindex>
#include <unordered_map>

// All classes and enums by type and by name. It is filled before any static constructor runs.
struct Registry {
    std::unordered_map<std::type_index, Class*> classes;
    std::unordered_map<std::type_index, Enum*> enums;
    // std::less<> lets resolve() search with a string view, without building a std::string first.
    std::map<std::string, const Class*, std::less<>> classNames;
    std::map<std::string, const Enum*, std::less<>> enumNames;
    Class unknown; // of objects that have no registered base

    static Registry& get() {
        // Made on first use and never destroyed, so lookups still work while static objects are
        // torn down at exit.
        static Registry& registry = *new Registry;
        return registry;
    }

    // Climbs from the type itself to the first one that is registered. An object of an
    // unregistered subclass of a sprite class thus answers as that sprite class.
    Class* nearest(const std::type_info* type) {
        for (; type; type = baseOf(*type))
            if (auto found = classes.find(*type); found != classes.end()) return found->second;
        return nullptr;
    }

    // Reads the base from the type information of the Itanium C++ ABI. With several bases only the
    // first is followed, so members that come from the others aren't inherited by name. A class
    // without bases gives null and ends the climb.
    static const std::type_info* baseOf(const std::type_info& type) {
        if (auto single = dynamic_cast<const abi::__si_class_type_info*>(&type)) return single->__base_type;
        if (auto several = dynamic_cast<const abi::__vmi_class_type_info*>(&type))
            return several->__base_info[0].__base_type;
        return nullptr;
    }

    void add(const tables::ClassTable& table) {
        if (!table.type) return; // declared in a header, but not written yet
        Class* added = new Class;
        added->name = table.name;
        added->create = table.create;
        // The members are used in place, not copied, so the table has to live as long as the
        // registry.
        added->members = table.members, added->count = table.count;
        added->type = table.type;
        // Lookups compare the Name, not the text, so it must be set before the first find().
        for (int i = 0; i < table.count; ++i) table.members[i].name = table.members[i].text;
        classes[*table.type] = added;
        classNames[table.name] = added;
    }

    void add(const tables::EnumTable& table) {
        Enum* added = new Enum;
        added->name = table.name;
        for (int i = 0; i < table.count; ++i) {
            EnumValueBody* value = new EnumValueBody;
            // The index is the position in both `constructors` and `plainValues`; the lookups
            // below depend on the two staying in step. Nobody gives back the reference that the
            // body is born with, so these shared values stay alive.
            value->type = added, value->index = i;
            added->constructors.push(table.constructors[i]);
            added->plainValues.push(Value(Value::Kind::EnumValue, value));
        }
        enums[*table.type] = added;
        enumNames[table.name] = added;
    }

    void linkBases() { // tables come in any order
        // The search starts at the base, as the class would otherwise find itself. Unregistered
        // classes in between are skipped.
        for (auto& [type, entry] : classes) entry->base = nearest(baseOf(*entry->type));
    }
};

void tables::add(const ClassTable* classes, int classCount, const EnumTable* enums, int enumCount,
                 const AliasTable* aliases, int aliasCount) {
    Registry& registry = Registry::get();
    for (int i = 0; i < classCount; ++i) registry.add(classes[i]);
    for (int i = 0; i < enumCount; ++i) registry.add(enums[i]);
    // Aliases need their class registered already, and are left out when it isn't. They lead to
    // the same Class, whose `name` stays the main one.
    for (int i = 0; i < aliasCount; ++i)
        if (const Class* type = aliases[i].type ? findClass(*aliases[i].type) : nullptr)
            registry.classNames[aliases[i].name] = type;
    registry.linkBases();
}

// Matches this exact type and doesn't climb to a base, unlike findClassOf().
const Class* findClass(const std::type_info& type) {
    auto& classes = Registry::get().classes;
    auto found = classes.find(type);
    return found == classes.end() ? nullptr : found->second;
}

const Enum* findEnum(const std::type_info& type) {
    auto& enums = Registry::get().enums;
    auto found = enums.find(type);
    return found == enums.end() ? nullptr : found->second;
}

const Class* findClassOf(const Object* object) {
    Registry& registry = Registry::get();
    // typeid gives the dynamic type, so the object must not be null. While a base constructor
    // runs, that is still the base class, and members of the subclass aren't found yet.
    const Class* type = registry.nearest(&typeid(*object));
    // Callers get a class in any case; the unknown one has no members, so lookups on it simply
    // miss.
    return type ? type : &registry.unknown;
}

// A class counts as a subclass of itself. A null `type` gives false, even when `base` is null too.
bool isSubclass(const Class* type, const Class* base) {
    for (; type; type = type->base)
        if (type == base) return true;
    return false;
}

const Class* Class::resolve(const String& fullName) {
    auto& names = Registry::get().classNames;
    auto found = names.find(fullName.view());
    return found == names.end() ? nullptr : found->second;
}

Array<String> Class::all() {
    Array<String> names;
    // Aliases are listed as well, and the map's order makes the names sorted.
    for (const auto& [name, type] : Registry::get().classNames) names.push(name);
    return names;
}

void Class::Lookup::fill(const Class& owner) const {
    // Counts statics and instance members together, which may be more than needed but never less.
    // Five members need 10 places, so 8 doubles to 16. At least half the slots stay empty, and
    // find() relies on meeting an empty one to stop at an unknown name.
    uint32_t all = 0, room = 8;
    for (const Class* type = &owner; type; type = ofStatics ? nullptr : type->base)
        all += uint32_t(type->count);
    while (room < all * 2) room *= 2;
    slots = new Slot[room]{};
    // The room is a power of two, so `& mask` wraps an index around: with 16 slots, 15 + 1 becomes
    // 0.
    mask = room - 1;
    for (const Class* type = &owner; type; type = ofStatics ? nullptr : type->base) {
        for (int m = 0; m < type->count; ++m) {
            const Member& member = type->members[m];
            if (member.isStatic != ofStatics) continue;
            // Must probe in the same order as find(), or members that collided would not be found
            // again.
            uint32_t i = member.name.hash() & mask;
            while (slots[i].name && !(slots[i].name == member.name)) i = (i + 1) & mask;
            if (!slots[i].name) slots[i] = {member.name, &member}; // the subclass's own came first
        }
    }
}

static void appendNames(Array<String>& names, const Member* members, int count, bool ofStatics,
                        bool withMethods) {
    for (int i = 0; i < count; ++i) {
        const Member& member = members[i];
        if (member.isStatic != ofStatics || (member.kind == Member::Kind::Method && !withMethods)) continue;
        // A member that a subclass declares again is listed once, at the subclass's place.
        if (!names.contains(member.name.text())) names.push(member.name.text());
    }
}

Array<String> Class::fields(bool withMethods) const {
    Array<String> names;
    for (const Class* type = this; type; type = type->base)
        appendNames(names, type->members, type->count, false, withMethods);
    return names;
}

Array<String> Class::staticFields() const {
    Array<String> names;
    appendNames(names, members, count, true, true);
    return names;
}

const Enum* Enum::resolve(const String& fullName) {
    auto& names = Registry::get().enumNames;
    auto found = names.find(fullName.view());
    return found == names.end() ? nullptr : found->second;
}

Value Enum::value(int index) const { return plainValues[index]; }

// Case matters here, unlike in findConstructor(). An unknown name has the index -1, which gives
// null. Without parameters the shared value is returned; with some, as in Gamepad(3), each call
// makes a new body.
Value Enum::value(Name name, const Array<>& parameters) const {
    int index = constructors.indexOf(name.text());
    if (index < 0 || parameters.isNull() || parameters.length == 0) return plainValues[index];
    Ref<EnumValueBody> body = make<EnumValueBody>();
    body->type = this, body->index = index, body->parameters = parameters;
    return Value(Value::Kind::EnumValue, body.get());
}

static int findConstructor(const Enum& type, const Value& wanted) {
    if (wanted.kind() == Value::Kind::EnumValue) {
        const auto* body = static_cast<EnumValueBody*>(wanted.rawBody());
        // A value of another enum doesn't count, even if its index would fit.
        return body->type == &type ? body->index : -1;
    }
    // With three constructors, 2 is taken and 7 gives -1. A negative number passes through as it
    // is, which the caller also treats as not found.
    if (wanted.isNumber()) return wanted.toInt() < type.constructors.length ? wanted.toInt() : -1;
    // Spaces around the name and its case don't matter: ' multiply ' finds MULTIPLY.
    const String name = wanted.isText() ? wanted.toText().trim().toUpperCase() : String();
    for (int i = 0; i < type.constructors.length; ++i)
        if (type.constructors[i].toUpperCase() == name) return i;
    return -1;
}

// Scripts write names and numbers too: sprite.blend = 'multiply'. What makes no sense is NORMAL, or else the first.
int enumIndex(const Value& value, const Enum* type) {
    // An enum without names in scripts is a plain Int there, so the number is taken unchecked.
    // Value::ofEnum() does the reverse.
    if (!type) return value.toInt();
    const int found = findConstructor(*type, value);
    // If nothing was found and there is no NORMAL either, -1 is left, and max() turns it into 0,
    // the first constructor.
    return std::max(0, found < 0 ? type->constructors.indexOf("NORMAL") : found);
}

Value Value::ofEnum(const ::Enum* type, int index) { return type ? type->value(index) : Value(index); }
