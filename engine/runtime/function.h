#pragma once

#include "runtime/map.h"

class FunctionBody : public Container {
  public:
    virtual Value call(const Value* arguments, int count) = 0;
    // Two reads of one method give two functions that act on the same object: are these such a pair?
    virtual bool isSameMethod(const FunctionBody* other) const { return this == other; }
};

// Any function as a value: C++ lambdas, methods read by name, functions of scripts.
// Calling a null one does nothing and gives null.
//
// A lambda that may run after its maker's end must keep what it uses alive. Capture Refs, or name the owner:
//     Function(this, [this](Ref<FlxTimer> timer) { … })
class Function {
  public:
    Function() = default;
    Function(std::nullptr_t) {}
    template <class F>
        requires(!std::is_same_v<std::decay_t<F>, Function> && !std::is_base_of_v<FunctionBody, std::decay_t<F>> &&
                 requires { &std::decay_t<F>::operator(); })
    Function(F&& callable) : Function(nullptr, std::forward<F>(callable)) {}
    template <class F> Function(Object* owner, F callable);
    template <class Result, class... Parameters>
    Function(Result (*callable)(Parameters...))
        : Function(nullptr, [callable](Parameters... parameters) -> Result { return callable(parameters...); }) {}
    static Function of(FunctionBody* body) {
        Function result;
        result.body = body;
        return result;
    }
    FunctionBody* getBody() const { return body.get(); }
    bool isNull() const { return !body; }
    explicit operator bool() const { return bool(body); }

    template <class... Arguments> Value operator()(const Arguments&... arguments) const {
        if (!body) return {};
        Ref<FunctionBody> running = body; // it may replace itself
        const Value values[sizeof...(arguments) + 1] = {arguments...};
        return running->call(values, sizeof...(arguments));
    }
    Value call(const Array<>& arguments) const {
        if (!body) return {};
        Ref<FunctionBody> running = body;
        Array<> held = arguments;
        return held.isNull() ? running->call(nullptr, 0) : running->call(held.getBody()->data(), held.length);
    }

    // The same function or the same method of the same object.
    friend bool operator==(const Function& a, const Function& b) {
        return a.body == b.body || (a.body && b.body && a.body->isSameMethod(b.body.get()));
    }

  private:
    Ref<FunctionBody> body;
};

template <class Result, class... Parameters>
Value::Value(Result (*function)(Parameters...)) : Value(::Function(function)) {}
inline Value::Value(const ::Function& function) : Value(Kind::Function, function.getBody()) {}

template <> struct From<Function> {
    static Function value(const Value& value) {
        return Function::of(value.kind() == Value::Kind::Function ? static_cast<FunctionBody*>(value.rawBody()) : nullptr);
    }
};

// Missing arguments are null, 0 or false; surplus ones are dropped.
template <class F, class Result, class... Parameters> class NativeFunction final : public FunctionBody {
  public:
    NativeFunction(Object* owner, F callable) : owner(owner), callable(std::move(callable)) {}
    Value call(const Value* arguments, int count) override {
        return callWith(arguments, count, std::index_sequence_for<Parameters...>());
    }

  private:
    template <size_t... I> Value callWith(const Value* arguments, int count, std::index_sequence<I...>) {
        static const Value missing;
        auto argument = [&](int index) -> const Value& { return index < count ? arguments[index] : missing; };
        (void)argument;
        if constexpr (std::is_void_v<Result>) {
            callable(From<std::decay_t<Parameters>>::value(argument(I))...);
            return {};
        } else {
            return callable(From<std::decay_t<Parameters>>::value(argument(I))...);
        }
    }
    Ref<Object> owner;
    F callable;
};

template <class F, class Result, class Owner, class... Parameters>
FunctionBody* newNativeFunction(Object* owner, F callable, Result (Owner::*)(Parameters...) const) {
    return new NativeFunction<F, Result, Parameters...>(owner, std::move(callable));
}
template <class F, class Result, class Owner, class... Parameters>
FunctionBody* newNativeFunction(Object* owner, F callable, Result (Owner::*)(Parameters...)) {
    return new NativeFunction<F, Result, Parameters...>(owner, std::move(callable));
}

template <class F>
Function::Function(Object* owner, F callable)
    : body(Ref<FunctionBody>::adopt(newNativeFunction(owner, std::move(callable), &F::operator()))) {}
