/*
 * Measures haxe::Json on a chart that it writes itself: reading, writing with indentation, and
 * separately the cost of a thrown and caught null reference. RapidJSON's bare reader gets the same
 * text as a yardstick for parse, and both report bytes per second so that they can be set side by
 * side.
 */
#include "runtime/std/Json.h"
#include "runtime/error.h"

#include <benchmark/benchmark.h>
#include <rapidjson/reader.h>

namespace {

// A long chart: sections with notes of three numbers.
String chart() {
    // 400 * 24 = 9600 notes, with times of many decimals, so that reading numbers is a large part
    // of the work.
    Array<> sections;
    for (int i = 0; i < 400; ++i) {
        Array<> notes;
        for (int n = 0; n < 24; ++n)
            notes.push(Array<>{i * 2086.956521739 + n * 130.43478, n % 8, n % 5 ? 0.0 : 260.5});
        sections.push(Record{
            {"lengthInSteps", 16}, {"mustHitSection", i % 2 == 0}, {"sectionNotes", notes}, {"bpm", 115}});
    }
    return haxe::Json::stringify(Record{{"song", Record{{"notes", sections}, {"player1", "fox"}}}});
}

void parse(benchmark::State& state) {
    String text = chart();
    for (auto _ : state) benchmark::DoNotOptimize(haxe::Json::parse(text));
    // Total bytes over all rounds, from which the library works out the rate.
    state.SetBytesProcessed(int64_t(state.iterations()) * int64_t(text.view().size()));
}

// What the reader of RapidJSON takes for the same text without making anything of it.
void readWithRapidJson(benchmark::State& state) {
    String text = chart();
    for (auto _ : state) {
        // Parsing moves the stream to its end, so each round needs a new one.
        rapidjson::StringStream stream(text.c_str());
        rapidjson::BaseReaderHandler<> nothing;
        // The flag asks for correctly rounded decimals, which costs more than RapidJSON's default.
        rapidjson::Reader().Parse<rapidjson::kParseFullPrecisionFlag>(stream, nothing);
    }
    state.SetBytesProcessed(int64_t(state.iterations()) * int64_t(text.view().size()));
}

void stringify(benchmark::State& state) {
    // Parsed once ahead of the loop; only the writing is timed.
    Value value = haxe::Json::parse(chart());
    for (auto _ : state) benchmark::DoNotOptimize(haxe::Json::stringify(value, nullptr, "\t"));
}

void raiseAndCatch(benchmark::State& state) {
    for (auto _ : state) {
        try {
            throwNullReference();
        } catch (const Error& error) {
            benchmark::DoNotOptimize(error.message);
        }
    }
}

BENCHMARK(parse)->Unit(benchmark::kMillisecond);
BENCHMARK(readWithRapidJson)->Unit(benchmark::kMillisecond);
BENCHMARK(stringify)->Unit(benchmark::kMillisecond);
BENCHMARK(raiseAndCatch)->Unit(benchmark::kMicrosecond);

} // namespace
