/*
 * Gives scripts small helpers for reading colours, drawing random values and handling strings.
 * They keep no state of their own: they fill in defaults for some arguments that a script leaves
 * out and pass the work on to FlxG::random, Std or the string.
 */
#include "api/lookup.h"
#include "runtime/std/Std.h"

// Colours, chance and texts.

using namespace api;

namespace {

int getColorFromHex(String color) { return colorFromText(color); }

// "1, 2"; what is no number excludes nothing.
template <class T> Array<T> exclusionsFrom(const String& text) {
    Array<T> numbers;
    if (text.isNull()) return numbers;
    for (const String& piece : text.split(",")) {
        // parseInt answers null for what is no number and parseFloat answers NaN, so the next line
        // tests for both. "1, x, 3" leaves 1 and 3.
        const Value number = std::is_same_v<T, int> ? Std::parseInt(piece) : Value(Std::parseFloat(piece));
        if (!number.isNull() && !std::isnan(number.toFloat())) numbers.push(number.to<T>());
    }
    return numbers;
}

// Without a maximum the range goes up to the largest 32-bit int.
int getRandomInt(int min, std::optional<int> max, String exclusions) {
    return FlxG::random->int_(min, max.value_or(0x7fffffff), exclusionsFrom<int>(exclusions));
}
double getRandomFloat(double min, std::optional<double> max, String exclusions) {
    return FlxG::random->float_(min, max.value_or(1), exclusionsFrom<double>(exclusions));
}
// The chance is in percent, so leaving it out makes both results equally likely.
bool getRandomBool(std::optional<double> chance) { return FlxG::random->bool_(chance.value_or(50)); }

bool stringStartsWith(String text, String piece) { return text.startsWith(piece.view()); }
bool stringEndsWith(String text, String piece) { return text.endsWith(piece.view()); }
Array<String> split(String text, String delimiter) { return text.split(delimiter.isNull() ? "" : delimiter); }
String stringTrim(String text) { return text.trim(); }

// stringSplit and split are two names for the same function.
const LuaFunctions functions = {
    {"getColorFromHex", lua::bind<getColorFromHex>},
    {"getRandomInt", lua::bind<getRandomInt>},
    {"getRandomFloat", lua::bind<getRandomFloat>},
    {"getRandomBool", lua::bind<getRandomBool>},
    {"stringStartsWith", lua::bind<stringStartsWith>},
    {"stringEndsWith", lua::bind<stringEndsWith>},
    {"stringSplit", lua::bind<split>},
    {"split", lua::bind<split>},
    {"stringTrim", lua::bind<stringTrim>},
};

} // namespace
