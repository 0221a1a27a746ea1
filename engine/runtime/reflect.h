#pragma once

#include "runtime/error.h"

// Every public member of every engine and game class can be reached by name. The tables behind this are
// written by scripts/reflect.py, which reads the class headers: there is no second list to keep.
//
// What the tables hold of a class, and how its header steers that:
//   - public fields, methods with their default arguments, statics, the constructor;
//   - PROPERTY(type, name): its get_name() and set_name() run when scripts read and write `name`. A field
//   called
//     `name_` of the same type is its storage, which Reflect.field reads without the getter;
//   - static get_name() and set_name() make a static property, which C++ can't declare;
//   - HIDDEN members are left out, SCRIPT_NAME("other") renames one, ALSO_NAMED("other.Name") adds a class
//   name;
//   - enums whose values are 0, 1, 2 … have names in scripts; all others are plain Ints there.
// `scripts/reflect.py --left-out` lists the public members that have no form in scripts.

struct TypeOps { // how a place of some C++ type is read and written as a dynamic value
    Value (*read)(const void* place);
    bool (*write)(void* place, const Value& value); // false: it can't stand there
    Value::Kind kind; // Int, Float and the like for a look at what a text has to be parsed to; Null: anything
};

struct Member {
    enum class Kind : uint8_t { Field, Property, Method, Constant };
    const char* text;
    Kind kind;
    bool isStatic = false;
    bool hasPlace = false;                 // false for a property without storage, and for methods
    uint32_t distance = 0;                 // from its object
    void* address = nullptr;               // of a static or a shared field
    const TypeOps* type = nullptr;         // of a field or property
    Value (*get)(Counted* self) = nullptr; // properties; null: can't be read
    Value (*set)(Counted* self, const Value& value) = nullptr; // properties; null: can't be written
    Value (*call)(Counted* self, const Value* arguments, int count) = nullptr; // methods
    Name name = {};                                                            // interned when registered
    bool isNeverNull = false;                                                  // see NEVER_NULL

    void* place(Counted* self) const { return address ? address : reinterpret_cast<char*>(self) + distance; }
    // As an assignment or an expression in a script does it. `self` is ignored for statics.
    Value read(Counted* self) const {
        if (get) return get(self);
        return type ? type->read(place(self)) : method(self);
    }
    // Raises "Invalid field:" where nothing can be written.
    Value write(Counted* self, const Value& value) const {
        if (set) return set(self, value);
        if (kind != Kind::Field) [[unlikely]]
            refuse();
        const bool isMissed = isNeverNull && value.isNull();
        if (isMissed || !type->write(place(self), value)) [[unlikely]]
            return keep(self, value);
        return value;
    }

  private:
    Value method(Counted* self) const; // bound to its object
    [[noreturn]] void refuse() const;
    Value keep(Counted* self, const Value& refused) const;
};

class Class {
  public:
    String name; // "flixel.FlxSprite"
    const Class* base = nullptr;
    Ref<Object> (*create)(const Value* arguments, int count) = nullptr; // null: abstract or static only

    // Members of its objects, own and inherited; its own statics.
    const Member* find(Name name) const { return instance.find(*this, name); }
    const Member* findStatic(Name name) const { return statics.find(*this, name); }
    Array<String> fields(bool withMethods) const; // own ones in declaration order, then those of the bases
    Array<String> staticFields() const;

    static const Class* resolve(const String& fullName); // null when unknown
    static Array<String> all();

  private:
    friend struct Registry;
    // One flat table for all members, so that inherited ones cost nothing more.
    struct Lookup {
        struct Slot {
            Name name;
            const Member* member;
        };
        bool ofStatics;
        mutable Slot* slots = nullptr;
        mutable uint32_t mask = 0;

        const Member* find(const Class& owner, Name name) const {
            if (!slots) [[unlikely]]
                fill(owner);
            for (uint32_t i = name.hash() & mask;; i = (i + 1) & mask) {
                if (slots[i].name == name) return slots[i].member;
                if (!slots[i].name) return nullptr;
            }
        }
        void fill(const Class& owner) const;
    };
    Member* members = nullptr;
    int count = 0;
    const std::type_info* type = nullptr;
    Lookup instance{false}, statics{true};
};

class Enum {
  public:
    String name;
    Array<String> constructors;                                        // in order
    Value value(int index) const;                                      // null outside
    Value value(Name name, const Array<>& parameters = nullptr) const; // null when unknown
    static const Enum* resolve(const String& fullName);

  private:
    friend struct Registry;
    Array<> plainValues; // those without parameters, one of each
};

class EnumValueBody final : public Counted {
  public:
    const Enum* type;
    int index;
    Array<> parameters = nullptr;
};

// The one road to members, for scripts, tweens, bars and option rows. `object` may be any value: objects,
// records, classes (statics), enums, lists, maps and texts all answer by name.
Value getProperty(const Value& object, Name name);                     // getters run; null when missing
Value setProperty(const Value& object, Name name, const Value& value); // setters run; gives their result
Value getField(const Value& object, Name name);                        // stored values only
Value setField(const Value& object, Name name, const Value& value);
bool hasField(const Value& object, Name name);
Value callMethod(const Value& object, Name name, const Value* arguments, int count);
template <class... Arguments>
Value callMethod(const Value& object, Name name, const Arguments&... arguments) {
    const Value values[sizeof...(arguments) + 1] = {arguments...};
    return callMethod(object, name, values, int(sizeof...(arguments)));
}
// As `new` does it in a script: runs the constructor, and makes lists and maps too.
Value createInstance(const Class* type, const Value* arguments = nullptr, int count = 0);

// Remembers where a member was found: for places that ask the same name every frame.
class MemberSite {
  public:
    explicit MemberSite(Name name) : name(name) {}
    Value get(const Value& object) {
        const Member* found = find(object);
        return found ? found->read(object.rawBody()) : getProperty(object, name);
    }
    Value set(const Value& object, const Value& value) {
        const Member* found = find(object);
        return found ? found->write(object.rawBody(), value) : setProperty(object, name, value);
    }
    Value call(const Value& object, const Value* arguments, int count) {
        const Member* found = find(object);
        return found && found->call ? found->call(object.rawBody(), arguments, count)
                                    : callMethod(object, name, arguments, count);
    }
    const Name name;

  private:
    const Member* find(const Value& object) {
        if (!object.isObject()) return nullptr;
        const Class* type = classOf(object.rawObject());
        if (type != seen) seen = type, member = type->find(name);
        return member;
    }
    const Class* seen = nullptr;
    const Member* member = nullptr;
};
