/*
 * Measures the script interpreter in three ways: against lua5.4 on equal programs, on update
 * hooks, and on parsing alone. For the comparison, a table of program pairs is registered at
 * start-up, and compare runs the Lua half in a process of its own before it times calls of the
 * Haxe half. The other two share the text of one hook and are registered by macro.
 */
#include "flixel/FlxSprite.h"
#include "flixel/group/FlxTypedGroup.h"
#include "hscript/interp.h"

#include <benchmark/benchmark.h>

#include <algorithm>
#include <cstdio>
#include <ctime>
#include <string>
#include <vector>

// The same programs in both languages. The counter `lua` tells how many times as long as lua5.4 ours take;
// the goal is 1 or less. It is missing on machines without lua5.4.
namespace {

// Both texts have to define a global function run without parameters, as it is called by that name
// on either side. The Lua text ends up between double quotes in a shell command, so it must hold
// no double quote, dollar sign or backquote; that is why its strings stand in single quotes.
struct Programs {
    const char* name;
    const char* haxe;
    const char* lua;
};

// Lua's for loop includes its last number and Haxe's range leaves it out, so 0...1000000 is paired
// with 0, 999999. A new pair needs the same care, or the two sides do unequal work.
const Programs PROGRAMS[] = {
    {"fib27",
     "function fib(n) { if (n < 2) return n; return fib(n - 1) + fib(n - 2); } function run() return "
     "fib(27);",
     "local function fib(n) if n < 2 then return n end return fib(n - 1) + fib(n - 2) end function run() "
     "return fib(27) end"},
    {"million_numbers", "function run() { var sum = 0; for (i in 0...1000000) sum += i % 7; return sum; }",
     "function run() local sum = 0 for i = 0, 999999 do sum = sum + i % 7 end return sum end"},
    {"million_numbers_in_variables",
     "var sum = 0; function run() { sum = 0; for (i in 0...1000000) sum += i % 7; return sum; }",
     "function run() sum = 0 for i = 0, 999999 do sum = sum + i % 7 end return sum end"},
    {"while",
     "function run() { var i = 0; var sum = 0.0; while (i < 1000000) { sum += i * 0.5; i++; } return sum; }",
     "function run() local i = 0 local sum = 0.0 while i < 1000000 do sum = sum + i * 0.5 i = i + 1 end "
     "return sum end"},
    {"text", "function run() { var text = ''; for (i in 0...20000) text += 'x' + i; return text.length; }",
     "function run() local text = '' for i = 0, 19999 do text = text .. 'x' .. i end return #text end"},
    {"list",
     "function run() { var list = []; for (i in 0...200000) list.push(i); var sum = 0; for (x in list) sum "
     "+= x; return sum; }",
     "function run() local list = {} for i = 0, 199999 do table.insert(list, i) end local sum = 0 for _, x "
     "in ipairs(list) do sum = sum + x end return sum end"},
    {"records", "function run() { var p = {x: 0, y: 1}; for (i in 0...300000) { p.x += p.y; } return p.x; }",
     "function run() local p = {x = 0, y = 1} for i = 0, 299999 do p.x = p.x + p.y end return p.x end"},
};

// Used for the loop in Lua and for the iterations of ours, so both medians rest on equally many
// runs. Being odd, it gives a true middle: index 15 / 2 = 7 has seven times on each side.
constexpr int ROUNDS = 15;

// Takes a copy because it sorts. The list must not be empty; with an even count the upper of the
// two middle values is returned.
double median(std::vector<double> times) {
    std::sort(times.begin(), times.end());
    return times[times.size() / 2];
}

// One Lua process runs the program ROUNDS times and prints the seconds of each run, which are read
// until no further number comes. Without lua5.4 the shell still starts but prints nothing to this
// pipe, so the list stays empty and the result is 0, which compare takes as "no counter".
double secondsInLua(const char* program) {
    std::string command = "lua5.4 -e \"" + std::string(program) + " for i = 1, " + std::to_string(ROUNDS) +
                          " do local start = os.clock() run() print(os.clock() - start) end\"";
    std::vector<double> times;
    if (FILE* output = popen(command.c_str(), "r")) {
        for (double time; std::fscanf(output, "%lf", &time) == 1;) times.push_back(time);
        pclose(output);
    }
    return times.empty() ? 0 : median(times);
}

void compare(benchmark::State& state, const Programs& programs) {
    Ref<hscript::Interp> interp = make<hscript::Interp>();
    // Running the top level once defines run and the variables outside it, so parsing is no part
    // of the measured calls.
    interp->execute(make<hscript::Parser>()->parseString(programs.haxe));
    // Lua has finished before the loop starts, so the two do not compete for the processor.
    double lua = secondsInLua(programs.lua);
    std::vector<double> times;
    for (auto _ : state) {
        std::clock_t start = std::clock(); // processor time, as Lua measures it
        benchmark::DoNotOptimize(interp->callMethod("run"));
        times.push_back(double(std::clock() - start) / CLOCKS_PER_SEC);
    }
    // With medians of 30 ms for ours and 40 ms for Lua the counter shows 0.75.
    if (lua > 0) state.counters["lua"] = median(times) / lua;
}

// The pieces join into a single line without breaks, so a // comment inside the script would
// swallow all that follows it. time is declared outside the function and therefore keeps its sum
// from call to call.
const char UPDATE_HOOK[] = "var time = 0.0;"
                           "function update(elapsed) {"
                           "    time += elapsed;"
                           "    for (i in 0...receptors.length) {"
                           "        var receptor = receptors.members[i];"
                           "        receptor.x = 100 + i * 112 + Math.sin(time + i) * 20;"
                           "        receptor.y += Math.cos(time * 2) * elapsed;"
                           "    }"
                           "}";

// Ten scripts whose update hook moves eight receptors: what a busy mod does in each frame.
void updateHooks(benchmark::State& state) {
    auto receptors = make<flixel::group::FlxTypedGroup>();
    for (int i = 0; i < 8; ++i) receptors->add(make<flixel::FlxSprite>());
    Array<Ref<hscript::Interp>> scripts;
    for (int i = 0; i < 10; ++i) {
        auto interp = make<hscript::Interp>();
        // All scripts get the same group, so one round moves the eight receptors ten times: 80
        // passes through the loop body.
        interp->variables.set("receptors", receptors);
        interp->execute(make<hscript::Parser>()->parseString(UPDATE_HOOK));
        scripts.push(interp);
    }
    for (auto _ : state)
        for (const Ref<hscript::Interp>& script : scripts) script->callMethod("update", {1 / 60.0});
}
BENCHMARK(updateHooks)->Name("hscript/ten_update_hooks")->Unit(benchmark::kMicrosecond);

// From the text of a long script to what the machine runs.
void compile(benchmark::State& state) {
    // The copies declare the same names 200 times over, but the text is only parsed and never
    // executed. Each round makes a new parser, whose making is measured too.
    std::string text;
    for (int i = 0; i < 200; ++i) text += UPDATE_HOOK;
    for (auto _ : state) benchmark::DoNotOptimize(make<hscript::Parser>()->parseString(text));
}
BENCHMARK(compile)->Name("hscript/compile_200_functions")->Unit(benchmark::kMillisecond);

// The names come from a table, so the registration happens in the initializer of a variable,
// before main runs; the value 0 merely gives it something to hold.
int registered = [] {
    for (const Programs& programs : PROGRAMS)
        benchmark::RegisterBenchmark((std::string("hscript/") + programs.name).c_str(), compare, programs)
            ->Iterations(ROUNDS)
            ->Unit(benchmark::kMillisecond);
    return 0;
}();

} // namespace
