/*
 * Times frames of the chart editor on one large generated song. chartEditor opens the editor once
 * and then repeats a frame made of one piece of work, the update, the drawing into cameras and the
 * freeing of unused objects; the captures at the end supply the work. openChartEditor times the
 * first frame after a switch to a new editor. Both hand the chart over in PlaySession::SONG before
 * they make the editor, and set it to null when done.
 */
#include "editors/ChartingState.h"

#include "open_game.h"
#include "song/PlaySession.h"

#include <benchmark/benchmark.h>
#include <malloc.h>

// 20,000 notes in ten minutes, every eighth one held. Run it where assets/ is.
static Record longChart() {
    // A section of four beats at 150 bpm lasts 4 * 400 = 1600 ms, so 375 of them fill 600 seconds,
    // with 375 * 54 = 20,250 notes.
    constexpr int SECTIONS = 375, NOTES = 54;
    Array<> sections;
    for (int i = 0; i < SECTIONS; ++i) {
        Array<> notes;
        // n / 2 is a whole number, so notes come in pairs: 2 and 3 both stand 59.26 ms into the
        // section.
        for (int n = 0; n < NOTES; ++n)
            notes.push(Array<>{i * 1600 + n / 2 * 1600. / 27, n % 8, n % 8 == 0 ? 200 : 0});
        sections.push(Record{{"sectionNotes", notes}, {"sectionBeats", 4}, {"mustHitSection", i % 2 == 0}});
    }
    return {{"song", "Endless"}, {"bpm", 150}, {"notes", sections}, {"events", Array<>()}};
}

using Work = void (*)(editors::ChartingState& editor, int round);

// What a frame takes in which the chart maker does something, without the renderer.
static void chartEditor(benchmark::State& state, Work work) {
    RealGame player;
    PlaySession::SONG = longChart();
    Ref<editors::ChartingState> editor = make<editors::ChartingState>();
    FlxG::switchState(editor);
    player.wait(1);
    int round = 0;
    auto frame = [&] {
        work(*editor, ++round);
        editor->update(1 / 60.);
        FlxG::cameras->startDrawing();
        editor->draw();
        Object::freeUnused();
    };
    // Fills caches and pools first, so that the growth counted below comes from the measured
    // rounds.
    for (int i = 0; i < 50; ++i) frame();
    const size_t before = mallinfo2().uordblks;
    for (auto _ : state) frame();
    // Both readings become double before the subtraction, as memory may also shrink.
    state.counters["kilobytes_a_round"] =
        (double(mallinfo2().uordblks) - double(before)) / 1e3 / double(state.iterations());
    PlaySession::SONG = nullptr;
}

BENCHMARK_CAPTURE(chartEditor, rest, [](editors::ChartingState&, int) {})->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(chartEditor, jump, [](editors::ChartingState& editor, int round) {
    // 97 and 375 share no factor, so every section comes up before one repeats: 97, 194, 291, 13.
    editor.changeSection(round * 97 % 375);
})->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(chartEditor, zoom, [](editors::ChartingState& editor, int round) {
    editor.curZoom = round % editor.zoomList.length;
    editor.updateZoom();
})->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(chartEditor, setAndDelete, [](editors::ChartingState& editor, int) {
    editor.addNote(editor.sectionStartTime() + 10, 3, 0);
    editor.deleteNote(editor.curRenderedNotes->at(editor.curRenderedNotes->length - 1));
})->Unit(benchmark::kMillisecond);

static void openChartEditor(benchmark::State& state) {
    RealGame player;
    for (auto _ : state) {
        state.PauseTiming();
        PlaySession::SONG = longChart();
        FlxG::switchState(make<FlxState>());
        player.wait(0.2); // whoever hurries from screen to screen is stopped
        FlxG::switchState(make<editors::ChartingState>());
        // Making the chart and the editor stays outside the measure; only the frame after the
        // switch counts.
        state.ResumeTiming();
        player.frame();
    }
    PlaySession::SONG = nullptr;
}
BENCHMARK(openChartEditor)->Unit(benchmark::kMillisecond);
