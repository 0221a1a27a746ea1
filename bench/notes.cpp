#include "objects/Note.h"
#include "open_game.h"
#include "openfl/utils/Assets.h"

#include <benchmark/benchmark.h>
#include <malloc.h>

// All notes of a long chart, three of four of them pieces of holds: what stands between the choice of a song
// and its first frame. Run it where assets/ is.
static void notesOfAChart(benchmark::State& state) {
    openGame();
    openfl::utils::Assets::registerLibraries();
    make<Note>(0, 0); // loads the sheet
    const int count = int(state.range(0));
    double bytes = 0;
    for (auto _ : state) {
        size_t before = mallinfo2().uordblks;
        std::vector<Ref<Note>> notes;
        for (int i = 0; i < count; ++i)
            notes.push_back(
                make<Note>(i * 50, i / 4 % 4, notes.empty() ? nullptr : notes.back(), i % 4 != 0));
        bytes = double(mallinfo2().uordblks - before);
        state.PauseTiming();
        for (const Ref<Note>& note : notes) note->destroy();
        notes.clear();
        lime::app::Application::current->frame();
        state.ResumeTiming();
    }
    state.counters["megabytes"] = bytes / 1e6;
}
BENCHMARK(notesOfAChart)->Arg(20000)->Iterations(10)->Unit(benchmark::kMillisecond);
