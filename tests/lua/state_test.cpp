/*
 * Runs Lua scripts in a lua::State that belongs to a Host and checks how values cross, how errors
 * and endless scripts end, and which files and functions a script can reach. The fixture's run
 * wraps code into a function test(), writes it to mods/test.lua, loads that and calls it, giving
 * back the text of the result or of the error. The Host and its state last for one test, so
 * globals set by one run are there in the next, and several tests build on that.
 */
#include "lua/State.h"

#include "platform/files/files.h"
#include "platform/log.h"
#include "runtime/error.h"
#include "runtime/script_call.h"
#include "runtime/script_rights.h"
#include "support/temporary_folder.h"

#include <gtest/gtest.h>

using namespace std::string_literals;

namespace {

// The state is made while the Host is still under construction and gets a reference to it; told is
// initialized only afterwards.
struct Host : Object {
    Ref<lua::State> state = make<lua::State>(*this);
    Value told;
};

// Keeps the value for the test to look at from C++ and returns it, so one call takes it across in
// both directions.
Value tell(Host& host, Value value) { return host.told = value; }
void nothing(Value) {}
String text(String value) { return value; }
int whole(int value) { return value; }
double number(double value) { return value; }
bool flag(bool value) { return value; }
// Tells a missing list, which gives -1, from an empty one, where reading element 0 gives 0.
int wholes(Array<int> list) { return list.isNull() ? -1 : list[0]; }
double optional(std::optional<double> value) { return value.value_or(24); }
void fail() { throwNullReference(); }
// Drops the Host's reference while the state is still in the middle of the call that came here.
void close(Host& host) { host.state = nullptr; }
// Enters the state again from inside a running call. Only the value is passed on, so an error of
// the inner call reaches the script as an ordinary value.
Value again(Host& host, String function, Value value) { return host.state->call(function, {value}).value; }
// Scripts see the names on the left. A Host& parameter is filled in by the binding and is no
// argument of the script, so tell takes one value there.
const lua::FunctionsOf<Host> functions = {
    {"tell", lua::bind<tell>},     {"nothing", lua::bind<nothing>},   {"text", lua::bind<text>},
    {"whole", lua::bind<whole>},   {"number", lua::bind<number>},     {"flag", lua::bind<flag>},
    {"wholes", lua::bind<wholes>}, {"optional", lua::bind<optional>}, {"fail", lua::bind<fail>},
    {"close", lua::bind<close>},   {"again", lua::bind<again>},
};

class Lua : public testing::Test {
  protected:
    Lua() {
        // Has to come first: the paths are relative, and the mods folder and its scripts belong in
        // the temporary folder.
        folder.enter();
        platform::files::createFolder("mods");
        platform::setLogListener([](std::string_view line) { log.append(line).append("\n"); });
        lua::FunctionsOf<Host>::forEach(
            [&](const lua::NamedFunction& function) { host->state->add(function); });
    }
    ~Lua() override { platform::setLogListener(nullptr); }

    // What the code returns, or the text of its error.
    std::string run(const std::string& code) {
        // The code starts on the second line of the file, which is why the expected errors begin
        // with mods/test.lua:2:.
        platform::files::write("mods/test.lua", "function test()\n" + code + "\nend");
        lua::State::Outcome outcome = host->state->load("mods/test.lua");
        // A status other than 0 means that loading failed; the outcome then already holds the
        // error, and a test function left from an earlier run must not be called.
        if (!outcome.status) outcome = host->state->call("test", {});
        return outcome.value.text().std();
    }

    static inline std::string log;
    Ref<Host> host = make<Host>();
    TemporaryFolder folder;
};

// Whole numbers arrive as Int up to 255 and as Float from 256 on. A table with keys from 1 becomes
// an Array with null in its gaps, but a single key 2000000 makes a Record instead of a list of
// that length. Keys that are neither numbers nor texts are dropped, and functions and coroutines
// become null.
TEST_F(Lua, ValuesCrossByOneTable) {
    using Kind = Value::Kind;
    const struct {
        const char* given; // by the script
        Kind kind;
        const char* text;
        const char* back; // as the script gets it again
    } cases[] = {
        {"nil", Kind::Null, "null", "nil"},
        {"true", Kind::Bool, "true", "true"},
        {"-1", Kind::Int, "-1", "-1"},
        {"255", Kind::Int, "255", "255"},
        {"256", Kind::Float, "256", "256"},
        {"0.5", Kind::Float, "0.5", "0.5"},
        {"'a\\0b'", Kind::String, std::string_view("a\0b", 3).data(), "a\\0b"},
        {"{}", Kind::Record, "{}", "table: "},
        {"{5, 'b', {true}}", Kind::Array, "[5,b,[true]]", "table: 1=5 2=b 3=table"},
        {"{[1] = 1, [3] = 3}", Kind::Array, "[1,null,3]", "table: 1=1 3=3"},
        {"{[0] = 1}", Kind::Record, "{0: 1}", "table: 0=1"},
        {"{[2000000] = 1}", Kind::Record, "{2000000: 1}", "table: 2000000=1"},
        {"{x = 1.5, [true] = 2}", Kind::Record, "{x: 1.5}", "table: x=1.5"},
        {"print", Kind::Null, "null", "nil"},
        {"coroutine.create(print)", Kind::Null, "null", "nil"},
    };
    // Defines show as a global that later runs find again. It sorts the entries because pairs has
    // no fixed order, and it writes zero bytes as \0 so that they can be seen.
    run("function show(v) if type(v) ~= 'table' then return (tostring(v):gsub('%z', '\\\\0')) end local s = "
        "{} "
        "for k, e in pairs(v) do s[#s + 1] = tostring(k) .. '=' .. (type(e) == 'table' and 'table' or "
        "tostring(e)) end "
        "table.sort(s) return 'table: ' .. table.concat(s, ' ') end");
    for (const auto& c : cases) {
        // Has to run before the next two checks, which read what tell has stored.
        EXPECT_EQ(run("return show(tell("s + c.given + "))"), c.back) << c.given;
        EXPECT_EQ(int(host->told.kind()), int(c.kind)) << c.given;
        // This comparison stops at a zero byte, so the b in 'a\0b' is covered by the text from
        // show above.
        EXPECT_STREQ(host->told.text().c_str(), c.text) << c.given;
    }
}

// A value without a form in Lua must leave the global untouched, so x stays 5 and does not become
// nil.
TEST_F(Lua, WhatHasNoFormInLuaStaysOut) {
    host->state->set("x", 5);
    for (const Value& value : {Value(host), Value(Map<String, int>()), Value(Function([] {}))})
        host->state->set("x", value);
    EXPECT_EQ(run("return x"), "5");
    // Inside a list such a value leaves a gap: x[2] is nil, and the record behind it keeps index
    // 3.
    host->state->set("x", Array<>{1, host, Record{{"a", host}, {"b", 2}}});
    EXPECT_EQ(run("return {x[1], x[2] == nil, x[3].a == nil, x[3].b}"), "[1,true,true,2]");
}

// A limit on depth alone would end the first table but not the second in useful time: with nine
// references at each level, ten levels already mean 9^10, about 3.5 billion copies.
TEST_F(Lua, TablesThatContainThemselvesEnd) {
    EXPECT_EQ(run("local t = {} t[1] = t tell(t) return 1"), "1");
    EXPECT_EQ(run("local t = {} for i = 1, 9 do t[i] = t end tell(t) return 2"), "2");
}

// Numbers are cut towards zero and wrap to 32 bits, so 4294901760 becomes -65536. A text counts as
// far as it reads as a decimal number: ' -12.7x' gives -12 and '0x10' stops after the 0. For a
// flag, 0.5 is false and so is the text 'true'. Eight arguments pass, with the surplus ignored,
// and a ninth is an error. The last row calls from a coroutine, which has a Lua stack of its own.
TEST_F(Lua, ParametersTakeWhatComes) {
    const struct {
        const char *call, *result;
    } cases[] = {
        {"text()", "null"},
        {"text(5)", "5"},
        {"text(true)", "true"},
        {"text({1})", "[1]"},
        {"whole()", "0"},
        {"whole(-2.9)", "-2"},
        {"whole(true)", "1"},
        {"whole(' -12.7x')", "-12"},
        {"whole('0x10')", "0"},
        {"whole('inf')", "0"},
        {"whole(4294901760)", "-65536"},
        {"number('+1.5e1z')", "15"},
        {"number('.5')", "0.5"},
        {"number('-')", "0"},
        {"number(1/0)", "Infinity"},
        {"flag()", "false"},
        {"flag(0.5)", "false"},
        {"flag('true')", "false"},
        {"flag(2)", "true"},
        {"wholes({'7'})", "7"},
        {"wholes({a = 1})", "-1"},
        {"wholes({})", "0"},
        {"wholes()", "-1"},
        {"optional()", "24"},
        {"optional(0)", "0"},
        {"nothing(3)", "null"},
        {"fail()", "mods/test.lua:2: Null Object Reference"},
        {"text(1, 2, 3, 4, 5, 6, 7, 8)", "1"},
        {"text(1, 2, 3, 4, 5, 6, 7, 8, 9)", "mods/test.lua:2: > 5 arguments is not supported"},
        {"coroutine.wrap(function() return tell(7) end)()", "7"},
    };
    for (const auto& c : cases) EXPECT_EQ(run("return ("s + c.call + ")"), c.result) << c.call;
}

// The recursion also runs through gsub, sort and the Host, where native frames pile up along with
// those of Lua, and still has to end as a Lua error. The last two rows exceed the memory limit,
// once with many small tables and once with a text that keeps doubling.
TEST_F(Lua, BrokenScriptsEndOnlyTheirOwnCall) {
    const struct {
        const char *code, *error;
    } cases[] = {
        {"local x = nil; x.y = 1", "mods/test.lua:2: attempt to index local 'x'"},
        {"x = = 1", "mods/test.lua:2: unexpected symbol"},
        {"error({})", "null"},
        {"local function f() return 1 + f() end f()", "stack overflow"},
        {"local function f() string.gsub('a', '.', f) end f()", "stack overflow"},
        {"local f f = function() table.sort({3, 1, 2}, f) end f()", "stack overflow"},
        {"function loop(v) return again('loop', v) end return loop(1)", "stack overflow"},
        {"local t = {} while true do t[#t + 1] = {} end", ScriptCall::TOO_MUCH},
        {"local s = 'x' while true do s = s .. s end", ScriptCall::TOO_MUCH},
    };
    for (const auto& c : cases) {
        EXPECT_NE(run(c.code).find(c.error), std::string::npos) << c.code << " gave " << run(c.code);
        // The same state has to go on working after the failure.
        EXPECT_EQ(run("return whole(3)"), "3") << c.code;
    }
}

TEST_F(Lua, EndlessLoopsAreEnded) {
    // Shared by all states, so it is shortened for this test and set to 10 at its end for those
    // that follow.
    ScriptCall::longest = 0.1;
    EXPECT_NE(run("while true do end").find("took too long"), std::string::npos);
    // A pcall must not be able to swallow the time error for good, or the outer loop would start
    // the inner one again without end.
    EXPECT_NE(run("while true do pcall(function() while true do end end) end").find("took too long"),
              std::string::npos);
    // Here the time runs out inside a nested call whose error again passes on as a plain value, so
    // the outer call has to be ended as well.
    EXPECT_NE(run("function f() while true do end end while true do again('f') end").find("took too long"),
              std::string::npos);
    EXPECT_EQ(run("return 1"), "1");
    ScriptCall::longest = 10;
}

// After close() the script still allocates texts and calls a bound function, so the state has to
// live until the call returns, and only then may it go.
TEST_F(Lua, ClosesWhenItsLastCallHasReturned) {
    EXPECT_EQ(run("close() local t = {} for i = 1, 1000 do t[i] = 'text' .. i end return text(t[1000])"),
              "text1000");
    EXPECT_FALSE(host->state);
}

// The rows share one state and one folder and depend on their order: new.txt is written, read
// under other spellings, then removed. Names are found regardless of case, since Part.lua is asked
// for as part. Files that a script no longer holds have to be closed for it, or 200 opens would
// hit the limit of 64. The "-10" is two results joined, -1 for a command and 0 for the call
// without one.
TEST_F(Lua, ScriptsStayInTheFolder) {
    platform::files::write("mods/Part.lua", "return {answer = 42}");
    const struct {
        const char *code, *result;
    } cases[] = {
        {"return require('mods.part').answer", "42"},
        {"return dofile('mods/part.lua').answer", "42"},
        {"return loadstring('return 6 * 7')()", "42"},
        {"return (load(function() if not done then done = true return 'return 8' end end))()", "8"},
        {"local f = io.open('mods/new.txt', 'w') f:write('hi') f:close() return "
         "io.open('MODS/NEW.txt'):read('*a')",
         "hi"},
        {"for line in io.lines('Mods/new.txt') do return line end", "hi"},
        {"return os.remove('mods/NEW.txt')", "true"},
        {"return io.read()", "null"},
        {"return type(os.time()) .. type(os.clock()) .. bit.band(7, 3)", "numbernumber3"},
        {"return io.open('/etc/passwd')", "null"},
        {"return select(2, io.open('play', 'w'))", "not a place where scripts can write"},
        {"return os.rename('mods/new.txt', 'play')", "null"},
        {"for i = 1, 200 do assert(io.open('mods/Part.lua')) end return 'closed'", "closed"},
        {"held = {} for i = 1, 200 do held[i] = assert(io.open('mods/Part.lua')) end", "Too many open files"},
        {"held = {} for i = 1, 200 do held[i] = io.lines('mods/Part.lua') end return #held", "64"},
        {"return io.open('../x', 'w')", "null"},
        {"return os.remove('/tmp/x')", "null"},
        {"dofile('/etc/passwd')", "outside of the game's content"},
        {"require('ffi')", "there is no script 'ffi'"},
        {"return os.execute('touch mods/x') .. os.execute()", "-10"},
        {"return select(2, io.popen('true'))", "Scripts can't start programs"},
        {"return os.getenv('HOME')", "null"},
        {"debug.getregistry()", "debug.getregistry is not there for scripts"},
        {"return loadstring(string.dump(function() end))", "null"},
        {"return type(debug.getinfo(print).func) .. type(debug.getinfo(show or test).func)", "nilfunction"},
        {"return (function() return debug.getinfo(1).source end)()", "@mods/test.lua"},
        {"return tostring(ffi) .. tostring(jit) .. tostring(package.loadlib)", "nilnilnil"},
    };
    for (const auto& c : cases) {
        const std::string result = run(c.code);
        // Looks for a part of the result, because errors also carry the place where they happened.
        EXPECT_NE(result.find(c.result), std::string::npos) << c.code << " gave " << result;
    }
}

// While the rights of another mod are in force, neither dofile nor require may bring that mod's
// file into this state. A function that the state already has can still load its own mod's file
// during that time.
TEST_F(Lua, ScriptsOfOtherModsBringNoCode) {
    const char* const theirs = "mods/Other/part.lua";
    platform::files::createFolder("mods/Other");
    platform::files::createFolder("mods/Own");
    platform::files::write(theirs, "function test() return 'theirs' end");
    platform::files::write("mods/Own/part.lua", "return 'late'");
    EXPECT_EQ(run("function later() return dofile('mods/Own/part.lua') end return 'own'"), "own");
    {
        // In force until the end of this block.
        const ScriptRights other({ScriptRights::Of::Script, platform::files::homeOf(theirs)});
        EXPECT_NE(host->state->call("dofile", {theirs}).status, 0);
        EXPECT_NE(host->state->call("require", {"mods.Other.part"}).status, 0);
        EXPECT_EQ(host->state->call("later", {}).value, Value("late"));
    }
    // The other file defines a test() too; had it been run, this would give 'theirs'.
    EXPECT_EQ(host->state->call("test", {}).value, Value("own"));
}

// A function added to one state is not known in another. After its removal, the copy that the
// script kept in mine has to give nil instead of reaching the removed C++ function.
TEST_F(Lua, ScriptsHaveFunctionsOfTheirOwn) {
    Ref<Host> other = make<Host>();
    host->state->add("give", [](int a) { return a + 1; });
    EXPECT_EQ(run("mine = give return give(1)"), "2");
    EXPECT_EQ(other->state->call("give", {1}).type, LUA_TNIL);
    host->state->remove("give");
    EXPECT_EQ(run("return {give == nil, mine(1) == nil}"), "[true,true]");
}

} // namespace
