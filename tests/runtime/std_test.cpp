/*
 * Runs the classes of the scripts' standard library, mostly through tables of calls by name whose
 * results are compared in text form. The helper resolves the class, passes the arguments as a
 * script's call would and reports the call that differs. Regular expressions, dates, the rights of
 * scripts and trace are used directly, as they need objects, a host or a listener that lives
 * across several steps.
 */
#include "platform/headless_host.h"
#include "runtime/script_rights.h"
#include "runtime/std/Date.h"
#include "runtime/std/EReg.h"
#include "runtime/std/Path.h"
#include "runtime/std/Process.h"
#include "runtime/std/Std.h"
#include "runtime/std/Sys.h"
#include "runtime/trace.h"
#include "support/error_of.h"

#include <gtest/gtest.h>

namespace {

// Functions as scripts call them, by the names of their classes.
struct Call {
    const char* type;
    const char* function;
    Array<> arguments;
    const char* result; // text form
};

// Makes the calls in their order, so a later one sees what an earlier one did to a shared record.
// An unknown class ends the whole table, since the assertion returns from this function. Texts are
// compared, so the number 3 and the text "3" count as equal.
void expect(std::initializer_list<Call> calls) {
    for (const Call& c : calls) {
        const Class* type = Class::resolve(c.type);
        ASSERT_TRUE(type) << c.type;
        Value result = callMethod(type, c.function, c.arguments.getBody()->data(), c.arguments.length);
        EXPECT_EQ(result.text().view(), c.result)
            << c.type << "." << c.function << Value(c.arguments).text().view();
    }
}

// Hexadecimal numbers keep their lowest 32 bits: 0xFFFF0000 is 4294901760 and becomes -65536, and
// nine digits F become -1. Decimal ones stop at the limits of an int instead. Parsing ends at the
// first character that doesn't fit, so "1e" is 1, and where no digits are found the result is null
// or NaN. Halves are rounded up, -2.5 to -2.
TEST(StandardLibrary, Std) {
    expect({
        {"Std", "int", {-2.9}, "-2"},
        {"Std", "string", {nullptr}, "null"},
        {"Std", "parseInt", {" \t-12px"}, "-12"},
        {"Std", "parseInt", {"3.7"}, "3"},
        {"Std", "parseInt", {"+5"}, "5"},
        {"Std", "parseInt", {""}, "null"},
        {"Std", "parseInt", {"x1"}, "null"},
        {"Std", "parseInt", {nullptr}, "null"},
        {"Std", "parseInt", {"0xFFFF0000"}, "-65536"},
        {"Std", "parseInt", {"0X1g"}, "1"},
        {"Std", "parseInt", {"0xFFFFFFFFF"}, "-1"},
        {"Std", "parseInt", {"99999999999"}, "2147483647"},
        {"Std", "parseInt", {"-99999999999999999999999"}, "-2147483648"},
        {"Std", "parseFloat", {" 1.5e2abc"}, "150"},
        {"Std", "parseFloat", {"-.5"}, "-0.5"},
        {"Std", "parseFloat", {"5."}, "5"},
        {"Std", "parseFloat", {"1e"}, "1"},
        {"Std", "parseFloat", {"1e999"}, "Infinity"},
        {"Std", "parseFloat", {"0.000001e-400"}, "0"},
        {"Std", "parseFloat", {"infinity"}, "NaN"},
        {"Std", "parseFloat", {"-"}, "NaN"},
        {"Math", "floor", {-0.5}, "-1"},
        {"Math", "round", {-2.5}, "-2"},
        {"Math", "round", {2.5}, "3"},
        {"Math", "ceil", {1.1}, "2"},
    });
}

TEST(StandardLibrary, TypesOfValues) {
    // Empty on purpose: it still has to be known as a map with texts as keys, which no entry could
    // tell.
    Map<String, int> texts;
    const struct {
        Value value;
        const char* type;
        bool expected;
    } cases[] = {
        {1, "Int", true},
        {1, "Float", true},
        {1.0, "Int", false},
        {nullptr, "Int", false},
        {"x", "String", true},
        {Array<int>(), "Array", true},
        {texts, "Map", true},
        {texts, "haxe.ds.StringMap", true},
        {texts, "haxe.ds.IntMap", false},
        {Map<Value>{{5, 1}}, "haxe.ds.IntMap", true},
        {Date::fromTime(0), "Date", true},
        {Date::fromTime(0), "EReg", false},
    };
    // A whole number also passes as Float, but 1.0 doesn't pass as Int, and null has no type at
    // all.
    for (const auto& c : cases)
        EXPECT_EQ(Std::isOfType(c.value, Class::resolve(c.type)), c.expected)
            << c.value.text().view() << " " << c.type;
}

// Padding counts characters: "ö" takes two bytes, yet gets two dashes to reach three. An empty
// filler returns the text as it is, since adding it would never reach the length. The length given
// to hex is a minimum, so -1 keeps all eight digits. A path counts as contained only if it never
// climbs above its start: "a/../../b" goes down one folder and up two.
TEST(StandardLibrary, Texts) {
    expect({
        {"StringTools", "trim", {"\v a b\r\n"}, "a b"},
        {"StringTools", "rtrim", {" a "}, " a"},
        {"StringTools", "startsWith", {"abc", ""}, "true"},
        {"StringTools", "endsWith", {"abc", "BC"}, "false"},
        {"StringTools", "replace", {"aaa", "aa", "b"}, "ba"},
        {"StringTools", "lpad", {"7", "0", 3}, "007"},
        {"StringTools", "rpad", {"ö", "-", 3}, "ö--"},
        {"StringTools", "lpad", {"7", "", 3}, "7"},
        {"StringTools", "hex", {-1, 4}, "FFFFFFFF"},
        {"StringTools", "hex", {10, 4}, "000A"},
        {"haxe.io.Path", "join", {Value(Array<>{"mods/", "", "a", "b.png"})}, "mods/a/b.png"},
        {"haxe.io.Path", "normalize", {".\\a\\./b//../c/"}, "a/c"},
        {"haxe.io.Path", "normalize", {"../../a"}, "../../a"},
        {"haxe.io.Path", "directory", {"a/b/c.png"}, "a/b"},
        {"haxe.io.Path", "directory", {"c.png"}, ""},
        {"haxe.io.Path", "withoutExtension", {"a.b/c"}, "a.b/c"},
        {"haxe.io.Path", "extension", {"a/c.tar.gz"}, "gz"},
        {"haxe.io.Path", "isContained", {"a/../../b"}, "false"},
        {"haxe.io.Path", "isContained", {"a/b"}, "true"},
    });
}

TEST(StandardLibrary, ByNameAccess) {
    // All calls get handles to this one record, so their order matters. Field b exists even with
    // null as its value, and after a is deleted the copy shows only {b: null}.
    Record record{{"a", 1}};
    Function sum = [](int a, int b) { return a + b; };
    expect({
        {"Reflect", "hasField", {record, "b"}, "false"},
        {"Reflect", "setField", {record, "b", nullptr}, "null"},
        {"Reflect", "hasField", {record, "b"}, "true"},
        {"Reflect", "fields", {record}, "[a,b]"},
        {"Reflect", "deleteField", {record, "a"}, "true"},
        {"Reflect", "copy", {record}, "{b: null}"},
        {"Reflect", "callMethod", {nullptr, sum, Array<>{1, 2}}, "3"},
        {"Reflect", "compare", {"b", "a"}, "1"},
        {"Reflect", "isObject", {5}, "false"},
        {"Type", "getClassName", {Class::resolve("Date")}, "Date"},
        {"Type", "getClass", {"text"}, "String"},
        {"Type", "resolveClass", {"no.Such"}, "null"},
        {"Type", "createInstance", {Class::resolve("Array"), Array<>()}, "[]"},
        {"Type", "enumIndex", {nullptr}, "-1"},
        {"Lambda", "count", {Value(Array<>{1, 2})}, "2"},
        {"Lambda", "has", {Map<String, int>{{"x", 5}}, 5}, "true"},
        {"Lambda", "fold", {Array<>{1, 2, 3}, sum, 4}, "10"},
    });
    EXPECT_NE(errorOf([] { createInstance(Class::resolve("Std")); }), "no error");
}

// Positions count characters. In "ö é ABC-d" the match begins at 4, though at byte 6, and is 4
// long with its hyphen. A group that took no part gives null, while asking for groups after a
// failed match is an error.
TEST(StandardLibrary, RegularExpressions) {
    EReg word("(\\w+)-(x)?", "i");
    EXPECT_FALSE(word.match("none"));
    EXPECT_NE(errorOf([&] { word.matched(0); }), "no error");
    EXPECT_TRUE(word.match("ö é ABC-d"));
    EXPECT_EQ(word.matched(1).text(), "ABC");
    EXPECT_TRUE(word.matched(2).isNull());
    EXPECT_EQ(Value(word.matchedPos()).text(), "{pos: 4, len: 4}");
    EXPECT_EQ(word.matchedRight(), "d");
    EXPECT_FALSE(word.matchSub("a- b", 2));
    // $1 becomes b and $$ a single dollar sign. There is no second group, so $2 stays as it is
    // written. Without the option g only the first match is replaced.
    EXPECT_EQ(EReg("a(b)").replace("abab", "[$1$$$2]"), "[b$$2]ab");
    EXPECT_EQ(EReg("a(b)", "g").replace("abab", "$1"), "bb");
    // An empty pattern matches before each character and at the end, but never between the two
    // bytes of "ö".
    EXPECT_EQ(EReg("", "g").replace("öx", "-"), "-ö-x-");
    EXPECT_EQ(EReg("[,;]", "g").split("a,b;c").join("|"), "a|b|c");
    EXPECT_EQ(EReg("[,;]").split("a,b;c").join("|"), "a|b;c");
    EXPECT_TRUE(EReg(EReg::escape("a.b*")).match("a.b*"));
    EXPECT_NE(errorOf([] { EReg broken("("); }), "no error");
}

TEST(StandardLibrary, Dates) {
    // Months count from 0, so 1 is February and the day is a leap day. One day of 86400000
    // milliseconds later it is March, month 2.
    Ref<Date> date = make<Date>(2024, 1, 29, 13, 5, 9);
    EXPECT_EQ(date->toString(), "2024-02-29 13:05:09");
    EXPECT_EQ(date->getDay(), 4); // a Thursday
    EXPECT_EQ(DateTools::format(date, "%H%%"), "13%");
    EXPECT_EQ(DateTools::delta(date, 86400000)->getMonth(), 2);
    platform::HeadlessHost host;
    // Date::now takes its time from the host, which makes the year predictable. The host is unset
    // again before it goes out of scope.
    platform::setHost(&host);
    EXPECT_EQ(Date::now()->getFullYear(), 2024);
    platform::setHost(nullptr);
}

// The game itself may run programs and read outside of its folder. A script may not, and for it an
// outside file doesn't even exist. A script that is allowed to do so gains nothing while one that
// isn't stands above it in the calls, and even alone it runs programs here only with playerAllows
// agreeing.
TEST(StandardLibrary, ScriptsStayInTheGamesFolder) {
    using Of = ScriptRights::Of;
    Value command = getProperty(Class::resolve("Sys"), "command");
    // The argument with spaces and a semicolon has to arrive in one piece as $1. If the arguments
    // were joined into a line for the shell, it would be cut at the semicolon.
    EXPECT_EQ(command.to<Function>()("sh", Array<String>{"-c", "test \"$1\" = \"a b; c\"", "", "a b; c"}),
              Value(0));
    EXPECT_EQ(command.to<Function>()("false"), Value(1));
    EXPECT_NE(errorOf([] { Sys::command("no such program"); }), "no error");
    const char* outside = "/etc/hostname";
    EXPECT_EQ(errorOf([&] { callMethod(Class::resolve("sys.io.File"), "getContent", outside); }), "no error");
    Value kept;
    {
        ScriptRights script(Of::Script);
        // Fetched under the script's rights, the function keeps their limits. Called after the
        // block, when the game's own rights are back, it gives null and runs nothing.
        kept = getProperty(Class::resolve("Sys"), "command");
        EXPECT_NE(errorOf([&] { callMethod(Class::resolve("sys.io.File"), "getContent", outside); }),
                  "no error");
        EXPECT_EQ(callMethod(Class::resolve("sys.FileSystem"), "exists", outside), Value(false));
        ScriptRights allowed(Of::AllowedScript); // called by one that isn't
        EXPECT_NE(errorOf([] { Sys::command("true"); }), "no error");
    }
    EXPECT_TRUE(kept.to<Function>()("true").isNull()); // called by the game later: refused, and logged
    ScriptRights allowed(Of::AllowedScript);
    sys::io::Process::playerAllows = [](const String&) { return true; };
    // The program test succeeds with any text that isn't empty, so the exit code is 0.
    EXPECT_EQ(Sys::command("test", {"2"}), 0);
}

TEST(StandardLibrary, TraceNamesItsPlaceAndFillsNoDisk) {
    static std::string line;
    platform::setLogListener([](std::string_view text) { line = text; });
    // Has to stand directly above the comparison, which finds this line's number as __LINE__ - 1.
    trace(Array<>{1, "a"});
    EXPECT_EQ(line, "std_test.cpp:" + std::to_string(__LINE__ - 1) + ": [1,a]");
    // Ten million characters go in, and fewer than 200,000 may reach the log.
    trace(std::string(10'000'000, 'x'));
    EXPECT_LT(line.size(), 200'000);
    platform::setLogListener(nullptr);
}

} // namespace
