/*
 * Gives dynamic values access to members by name: reading, writing, calling and creating. Kinds
 * without a member table (null, records, enums) are mostly handled on their own. For the rest,
 * findMember() picks the Member and selfOf() the object it works on, and the Member does the
 * access. getField() and setField() go straight to the storage of a property and otherwise fall
 * back on getProperty() and setProperty(). A method that is read instead of called becomes a
 * BoundMethod, which holds its object and remembers the rights and the era of its reader.
 */
#include "runtime/reflect.h"

#include "platform/log.h"
#include "runtime/builtin.h"
#include "runtime/script_call.h"
#include "runtime/script_rights.h"

#include <set>

namespace {

// A method read by name: calls it for the object it was read from, with the rights of who read it.
class BoundMethod final : public FunctionBody {
  public:
    // `self` is null for a static method. The rights are taken here, at the read, because whoever
    // calls later may have others.
    BoundMethod(Counted* self, const Member* member)
        : self(self), member(member), asking(ScriptRights::current()) {}
    Value call(const Value* arguments, int count) override {
        const Level level;
        ScriptRights rights(asking);
        // True when a script read the method but no script is running now, so the game itself is
        // calling. In the other cases errors pass on to the caller.
        const bool isWithoutScript = asking.of != ScriptRights::Of::Game && !ScriptCall::isRunning();
        if (!isWithoutScript) return member->call(self.get(), arguments, count);
        if (rests()) return {};
        // A script has left it to the game, as a listener or a timer's
        // callback, and nobody deals with its errors.
        try {
            return member->call(self.get(), arguments, count);
        } catch (const std::exception& error) {
            platform::log(std::string("A script's callback, ") + member->text + ": " + error.what());
            return {};
        }
    }
    // Each read of a method makes a new BoundMethod, so comparing addresses would never match a
    // listener with the one added before. Object and member are compared instead.
    bool isSameMethod(const FunctionBody* other) const override {
        auto method = dynamic_cast<const BoundMethod*>(other);
        // One that rests doesn't keep a script that has begun anew from adding its listener again.
        return method && method->self == self && method->member == member && method->rests() == rests();
    }

  private:
    // With awakeSince at 4, a method that a script read in era 3 rests and one read in era 4
    // doesn't. What the game read itself never rests.
    bool rests() const { return asking.of != ScriptRights::Of::Game && era < ScriptCall::awakeSince; }

    Ref<Counted> self;
    const Member* member;
    const ScriptRights::Asking asking;
    const int era = ScriptCall::era;
};

// Callers go on to use the member right after their check, so this must not return.
[[noreturn]] void invalidField(Name name) { raise("Invalid field:"_s + name.text()); }

// The class whose members a value answers to; null for null, records and enums.
const Class* classOfValue(const Value& value) {
    return value.isObject() ? classOf(value.rawObject()) : builtinClass(value.kind());
}

// A class value answers with its statics, an object with its instance members; neither finds the
// other's. Null, records and enums have no class here and give null.
const Member* findMember(const Value& object, Name name) {
    if (object.kind() == Value::Kind::Class) return object.rawClass()->findStatic(name);
    const Class* type = classOfValue(object);
    return type ? type->find(name) : nullptr;
}

Counted* selfOf(const Value& object) {
    return object.kind() == Value::Kind::Class ? nullptr : object.rawBody();
}

// In debug builds the first miss of a name on a class is logged, so that gaps show.
void missing([[maybe_unused]] const Value& object, [[maybe_unused]] Name name) {
#ifdef DEBUG
    const Class* type = object.kind() == Value::Kind::Class ? object.rawClass() : classOfValue(object);
    // The set keeps views of the names instead of copies, so it depends on the text of a Name
    // staying where it is.
    static std::set<std::pair<const Class*, std::string_view>> seen;
    if (type && seen.emplace(type, name.view()).second)
        platform::log((type->name + " has no member " + name.text()).view());
#endif
}

} // namespace

// The body is born with one reference, which the temporary Ref gives back at the end of the
// statement. From then on the Function's own reference keeps it alive.
Value Member::method(Counted* self) const {
    return Function::of(Ref<BoundMethod>::adopt(new BoundMethod(self, this)).get());
}

void Member::refuse() const { invalidField(name); }

// The game would trip over a null there.
Value Member::keep(Counted* self, const Value& refused) const {
    // Reached from write() after a null for a never-null field or a value that the type couldn't
    // store. The result becomes the value of the script's assignment, so it shows what the field
    // holds, except for a list emptied by null.
    const Value held = type->read(place(self));
    if (refused.isNull() && held.isNull()) return held;
    if (refused.isNull() && held.kind() == Value::Kind::Array) {
        type->write(place(self), Array<>()); // as a script means it: no keys, no places
        return refused;
    }
    // Told once per member, not per object: a script that repeats the mistake for a thousand
    // sprites each frame logs one line.
    static std::set<const Member*> told;
    if (told.insert(this).second)
        platform::log((name.text() + " can't be " + refused + " and stays as it is").view());
    return held;
}

// Records and enums come first, as they look names up in themselves. A real member goes before
// `__get`, so `__get` sees just the names that the class lacks. What nobody answers reads as null,
// without an error.
Value getProperty(const Value& object, Name name) {
    if (object.kind() == Value::Kind::Record) return object.to<Record>().get(name);
    if (object.kind() == Value::Kind::Enum) return object.rawEnum()->value(name);
    if (object.isNull()) return {};
    if (const Member* member = findMember(object, name)) return member->read(selfOf(object));
    static const Name any("__get"); // answers for all names, as the lists of keys do it: keys.pressed.SPACE
    if (const Member* answer = findMember(object, any)) {
        const Value wanted = name.text();
        return answer->call(selfOf(object), &wanted, 1);
    }
    missing(object, name);
    return {};
}

// Writing to null does nothing, and a record takes any name, but a missing member of a class
// raises an error, unlike in getProperty(). The result comes from write() and can differ from
// `value` where the field refused it.
Value setProperty(const Value& object, Name name, const Value& value) {
    if (object.isNull()) return value;
    if (object.kind() == Value::Kind::Record) {
        object.to<Record>().set(name, value);
        return value;
    }
    const Member* member = findMember(object, name);
    if (!member) invalidField(name);
    return member->write(selfOf(object), value);
}

Value getField(const Value& object, Name name) {
    const Member* member = findMember(object, name);
    if (!member || member->kind != Member::Kind::Property) return getProperty(object, name);
    // Skips the getter. A property that is computed and has no storage reads as null, while
    // setField() raises an error for it.
    return member->hasPlace ? member->type->read(member->place(selfOf(object))) : Value();
}

Value setField(const Value& object, Name name, const Value& value) {
    const Member* member = findMember(object, name);
    if (!member || member->kind != Member::Kind::Property) return setProperty(object, name, value);
    if (!member->hasPlace) invalidField(name);
    member->type->write(member->place(selfOf(object)), value);
    return value;
}

// Runs no getter. Methods count as well, which raiseFailure() needs to find "destroy". Names that
// only `__get` would answer don't count, and null has no fields.
bool hasField(const Value& object, Name name) {
    if (object.kind() == Value::Kind::Record) return object.to<Record>().has(name);
    if (object.kind() == Value::Kind::Enum) return !object.rawEnum()->value(name).isNull();
    return findMember(object, name);
}

Value callMethod(const Value& object, Name name, const Value* arguments, int count) {
    if (object.isNull()) throwNullReference();
    const Member* member = findMember(object, name);
    if (member && member->call) return member->call(selfOf(object), arguments, count);
    if (object.kind() == Value::Kind::Enum) { // Device.Gamepad(3)
        Array<> parameters;
        for (int i = 0; i < count; ++i) parameters.push(arguments[i]);
        return object.rawEnum()->value(name, parameters);
    }
    // Not a method, so it may be a function stored in a field, a property or a record. Here a
    // getter can run before the call.
    Function function = getProperty(object, name).to<Function>();
    if (!function) {
        const Class* type = object.kind() == Value::Kind::Class ? object.rawClass() : classOfValue(object);
        raise("There is no function "_s + name.text() + " in " + (type ? type->name : "the record"_s));
    }
    Ref<FunctionBody> running = function.getBody(); // it may replace itself
    return running->call(arguments, count);
}

Value createInstance(const Class* type, const Value* arguments, int count) {
    if (!type) throwNullReference();
    // Engine and game classes bring their own constructor function. Those without one may still be
    // built in, like lists and maps; an abstract class ends in the error below.
    if (type->create) return type->create(arguments, count);
    Value made = createBuiltin(type);
    if (made.isNull()) raise("There is nothing to make of the class "_s + type->name);
    return made;
}

// Classes, enums and enum values are named directly; whatever else comes here must be an object,
// because its class is asked for.
String objectText(const Value& value) {
    switch (value.kind()) {
    case Value::Kind::Class: return value.rawClass()->name;
    case Value::Kind::Enum: return value.rawEnum()->name;
    case Value::Kind::EnumValue: {
        const EnumValueBody* body = static_cast<EnumValueBody*>(value.rawBody());
        String name = body->type->constructors[body->index];
        // Gamepad with the parameters [3] gives "Gamepad(3)", and a value without parameters just
        // its name.
        return body->parameters.isNull() ? name : name + "(" + body->parameters.join(",") + ")";
    }
    default: break;
    }
    const Class* type = classOf(value.rawObject());
    // find() covers inherited members too, so a toString of a base class serves its subclasses.
    // Without one the text is the class name.
    const Member* own = type->find("toString");
    return own && own->call ? own->call(value.rawBody(), nullptr, 0).toText() : type->name;
}
