#include "open_game.h"
#include "play/PlayState.h"
#include "settings/ClientPrefs.h"

#include <algorithm>
#include <benchmark/benchmark.h>
#include <ctime>
#include <malloc.h>

// A note for each side every 25 ms, every eighth one held: about 300 notes and pieces in view.
static Record denseChart(double seconds) {
    Array<> notes;
    for (int i = 0; i < int(seconds * 40); ++i)
        for (int side : {0, 4}) notes.push(Array<>{i * 25.0, i % 4 + side, i % 8 == 0 ? 400.0 : 0.0, ""});
    Record section = {{"sectionNotes", notes}, {"sectionBeats", 10000}, {"mustHitSection", true}};
    return {{"song", "tutorial"},        {"bpm", 150},          {"speed", 1},
            {"notes", Array<>{section}}, {"events", Array<>()}, {"stage", "stage"},
            {"player1", "bf"},           {"player2", "dad"},    {"gfVersion", "gf"}};
}

static void demandSong(benchmark::State& state, const Player& player) {
    if (!player.isCurrent("PlayState") || !FlxG::sound->music->playing) state.SkipWithError("the song is over");
}

// Frames of the play state while the bot hits everything, without the renderer. Run it where assets/ is.
static void denseSong(benchmark::State& state) {
    RealGame player;
    ClientPrefs::gameplaySettings.set("botplay", true);
    PlaySession::SONG = denseChart(60);
    FlxG::switchState(make<PlayState>());
    player.wait(7);

    std::vector<double> times;
    double notes = 0;
    size_t before = mallinfo2().uordblks;
    for (auto _ : state) {
        std::clock_t start = std::clock();
        player.frame();
        times.push_back(double(std::clock() - start) * 1000 / CLOCKS_PER_SEC);
        notes += PlayState::get_instance()->notes->length;
    }
    demandSong(state, player);
    std::sort(times.begin(), times.end());
    state.counters["notes"] = notes / double(times.size());
    state.counters["median_ms"] = times[times.size() / 2];
    state.counters["slowest_hundredth_ms"] = times[times.size() * 99 / 100];
    state.counters["grown_by"] = double(mallinfo2().uordblks) - double(before);
}
BENCHMARK(denseSong)->Iterations(2400)->Unit(benchmark::kMillisecond);

// Frames of a song without notes, on stages with little and with much that moves; the first has no scenery.
static void stageFrames(benchmark::State& state) {
    static constexpr const char* STAGES[] = {"none", "philly", "limo", "mall", "tank"};
    RealGame player;
    Record chart = denseChart(0);
    chart.set("stage", STAGES[state.range(0)]);
    PlaySession::SONG = chart;
    FlxG::switchState(make<PlayState>());
    player.wait(7);
    std::clock_t start = std::clock();
    for (auto _ : state) player.frame();
    demandSong(state, player);
    state.counters["processor_ms"] =
        double(std::clock() - start) * 1000 / CLOCKS_PER_SEC / double(state.iterations());
    state.SetLabel(STAGES[state.range(0)]);
}
BENCHMARK(stageFrames)->DenseRange(0, 4)->Iterations(2400)->Unit(benchmark::kMillisecond);

// From the menu's wish to the first frame: 20,000 notes, an eighth of them held.
static void openLongSong(benchmark::State& state) {
    RealGame player;
    PlaySession::SONG = denseChart(state.range(0));
    size_t before = mallinfo2().uordblks;
    for (auto _ : state) {
        FlxG::switchState(make<PlayState>());
        player.frame();
    }
    state.counters["notes"] = PlayState::get_instance()->unspawnNotes.length;
    state.counters["megabytes"] = (double(mallinfo2().uordblks) - double(before)) / 1e6;
}
BENCHMARK(openLongSong)->Arg(1)->Arg(250)->Iterations(1)->Unit(benchmark::kMillisecond);
