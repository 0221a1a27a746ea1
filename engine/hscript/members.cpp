/*
 * Carries out what scripts do with values whose kind is known only at run time: element access,
 * calls, bound functions and extension methods. The kind of a value is tested before its raw body
 * is cast, and element access and calls raise an error for null. Bound functions go back through
 * callNative, so whatever they hold is checked like any other callee. extendWith fills the
 * context's list of extension classes, which callMember searches when a value has no such member
 * itself.
 */
#include "hscript/members.h"

#include "hscript/names.h"

#include <vector>

namespace hscript {

Value getElement(const Value& object, const Value& index) {
    switch (object.kind()) {
    // This case has no break: it counts on throwNullReference not returning, or null would be cast
    // to an array below.
    case Value::Kind::Null: throwNullReference();
    case Value::Kind::Array: return static_cast<ArrayBody*>(object.rawBody())->at(index.toInt());
    case Value::Kind::Map: return static_cast<MapBody*>(object.rawBody())->get(index);
    case Value::Kind::Record: return getProperty(object, index.text());
    default: raise("A "_s + object.text() + " has no elements");
    }
}

// Takes the same kinds as getElement and converts the index in the same way, so that a stored
// element is found again under its index.
void setElement(const Value& object, const Value& index, const Value& value) {
    switch (object.kind()) {
    case Value::Kind::Null: throwNullReference();
    case Value::Kind::Array: return static_cast<ArrayBody*>(object.rawBody())->set(index.toInt(), value);
    case Value::Kind::Map: return static_cast<MapBody*>(object.rawBody())->set(index, value);
    case Value::Kind::Record: setProperty(object, index.text(), value); return;
    default: raise("A "_s + object.text() + " has no elements");
    }
}

Value callNative(const Value& function, const Value* arguments, int count) {
    if (function.isNull()) throwNullReference();
    if (!function.isFunction()) raise(function.text() + " is not a function");
    Value running = function; // it may replace itself
    return static_cast<FunctionBody*>(running.rawBody())->call(arguments, count);
}

static std::vector<Value> joined(std::vector<Value> first, const Value* more, int count) {
    first.insert(first.end(), more, more + count);
    return first;
}

// function.bind(1, 2): the function with its first arguments given.
class Bound final : public FunctionBody {
  public:
    Bound(Function function, std::vector<Value> first)
        : function(std::move(function)), first(std::move(first)) {}
    Value call(const Value* arguments, int count) override {
        // The joined list is a temporary that lives until the call has returned, so the pointer to
        // its data stays valid. With first = {1, 2} and the argument 3 the function gets 1, 2, 3
        // and a count of 3.
        return callNative(function, joined(first, arguments, count).data(), int(first.size()) + count);
    }

    const Function function;
    const std::vector<Value> first;

  private:
    void addHeld(Held& held) const override {
        add(function, held);
        for (const Value& argument : first) add(argument, held);
    }
};

static Function bind(const Function& function, const Value* arguments, int count) {
    if (count == 0) return function;
    // Bound again, it gets more arguments and not one more call inside the other.
    if (const Bound* bound = dynamic_cast<Bound*>(function.getBody())) {
        Room::need((bound->first.size() + size_t(count)) * sizeof(Value));
        return Function::of(make<Bound>(bound->function, joined(bound->first, arguments, count)).get());
    }
    return Function::of(make<Bound>(function, std::vector<Value>(arguments, arguments + count)).get());
}

static bool callExtension(Context& context, const Value& object, Name name, const Value* arguments, int count,
                          Value& result) {
    for (const Class* type : context.extensions) {
        if (!type->findStatic(name)) continue;
        const std::vector<Value> all = joined({object}, arguments, count);
        // The object goes in front, hence count + 1: text.repeat(3) calls repeat(text, 3). The
        // first class that has the name wins.
        result = callMethod(type, name, all.data(), count + 1);
        return true;
    }
    return false;
}

Value callMember(Context& context, const Value& object, FieldSite& site, const Value* arguments, int count) {
    static const Name BIND = "bind", TO_STRING = "toString";
    if (object.isNull()) throwNullReference();
    if (object.isFunction() && site.name == BIND) return bind(object.to<Function>(), arguments, count);
    // Objects, and values that have the field, skip the extensions, so `using` can't replace an
    // existing member. toString is answered before them too.
    if (!object.isObject() && !hasField(object, site.name)) {
        if (site.name == TO_STRING) return object.text();
        Value result;
        if (callExtension(context, object, site.name, arguments, count, result)) return result;
    }
    return site.call(object, arguments, count);
}

void extendWith(Context& context, const String& path) {
    Value type = findType(path);
    if (type.kind() != Value::Kind::Class) raise("Class "_s + path + " does not exist");
    context.extensions.push(type.rawClass());
}

Value errorText(const Value& error) {
    static const Name MESSAGE = "message";
    if (error.isNull()) throwNullReference();
    bool hasText = (error.isObject() || error.kind() == Value::Kind::Record) && hasField(error, MESSAGE);
    return hasText ? getProperty(error, MESSAGE) : Value(error.text());
}

bool isEnumValue(const Value& value, const String& constructor) {
    if (value.kind() != Value::Kind::EnumValue) return false;
    const EnumValueBody* body = static_cast<EnumValueBody*>(value.rawBody());
    // Only the name is compared, so a constructor of the same name in another enum matches as
    // well.
    return body->type->constructors[body->index] == constructor;
}

} // namespace hscript
