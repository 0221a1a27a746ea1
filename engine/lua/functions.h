#pragma once

#include "lua/values.h"

#include <initializer_list>
#include <optional>
#include <tuple>
#include <vector>

// Functions of the game under the names that scripts call. They declare their parameters as C++ functions do,
// the object that runs the script first when they need it:
//
//     void runTimer(TembraLua& script, String tag, std::optional<double> time, std::optional<int> loops);
//     const lua::FunctionsOf<TembraLua> timers = {{"runTimer", lua::bind<runTimer>}};
//
// Parameters never fail: what a script leaves out or gives in another kind becomes null, 0 or false, or
// nothing for an optional one. An error that a function raises ends the script's call.
namespace lua {

// How each type takes what a script gives.
template <class T> T converted(const Value& value);
template <> int converted(const Value& value); // cut toward zero; of a text its leading digits
template <> double converted(const Value& value);
template <> inline bool converted(const Value& value) { return converted<int>(value); } // 0.5 is false
template <> inline String converted(const Value& value) { return value.toText(); }
template <> inline Value converted(const Value& value) { return value; }

template <class T> struct Argument {
    static T at(lua_State* stack, int index) { return converted<T>(read(stack, index)); }
};
template <> struct Argument<double> {
    static double at(lua_State* stack, int index) {
        return lua_type(stack, index) == LUA_TNUMBER ? lua_tonumber(stack, index)
                                                     : converted<double>(read(stack, index));
    }
};
template <class T> struct Argument<std::optional<T>> {
    static std::optional<T> at(lua_State* stack, int index) {
        if (lua_isnoneornil(stack, index)) return std::nullopt;
        return Argument<T>::at(stack, index);
    }
};
Array<> listAt(lua_State* stack, int index); // null when it is none
template <class T> struct Argument<Array<T>> {
    static Array<T> at(lua_State* stack, int index) {
        Array<> list = listAt(stack, index);
        if (list.isNull()) return nullptr;
        Array<T> result;
        for (const Value& value : ListWalk(list)) result.push(converted<T>(value));
        return result;
    }
};

using Native = void (*)(lua_State* stack, Object& host); // leaves one result on the stack

template <class Result, class... Parameters> struct Binding {
    template <class Call> static void run(lua_State* stack, int first, Call call) {
        // Braces, so that the arguments are read in their order.
        std::tuple<std::decay_t<Parameters>...> arguments{
            nextArgument<std::decay_t<Parameters>>(stack, first)...};
        if constexpr (std::is_void_v<Result>) {
            std::apply(call, std::move(arguments));
            lua_pushnil(stack);
        } else if (!push(stack, std::apply(call, std::move(arguments)))) {
            lua_pushnil(stack);
        }
    }
    template <class T> static T nextArgument(lua_State* stack, int& index) {
        return Argument<T>::at(stack, index++);
    }
};

template <auto function> struct Bound;
template <class Result, class... Parameters, Result (*function)(Parameters...)> struct Bound<function> {
    static void call(lua_State* stack, Object&) { Binding<Result, Parameters...>::run(stack, 1, function); }
};
template <class Result, std::derived_from<Object> Host, class... Parameters,
          Result (*function)(Host&, Parameters...)>
struct Bound<function> {
    static void call(lua_State* stack, Object& host) {
        Binding<Result, Parameters...>::run(stack, 1, [&host](auto&&... arguments) -> Result {
            return function(static_cast<Host&>(host), std::forward<decltype(arguments)>(arguments)...);
        });
    }
};
template <auto function> constexpr Native bind = Bound<function>::call;

struct NamedFunction {
    const char* name;
    Native call;
};

// A family of functions that stands in every script that such a host runs. Families are statics of the files
// which hold the functions, so the host needs to know none of them.
template <class Host> class FunctionsOf {
  public:
    FunctionsOf(std::initializer_list<NamedFunction> functions) : functions(functions), next(first) {
        first = this;
    }
    FunctionsOf(const FunctionsOf&) = delete;

    static void forEach(auto action) {
        for (const FunctionsOf* family = first; family; family = family->next)
            for (const NamedFunction& function : family->functions) action(function);
    }

  private:
    const std::vector<NamedFunction> functions;
    const FunctionsOf* next;
    inline static constinit const FunctionsOf* first = nullptr;
};

} // namespace lua
