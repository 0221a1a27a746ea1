/*
 * Builds the panel's page of editor settings and puts them to use. Boxes made by box() start from
 * the main save and write back to it on a click; readPreferences() copies three of these values
 * into fields, and chooseWaveform() keeps two boxes from being on together. The volume steppers
 * and mute boxes aren't stored: they lead to applyVolumes(), which sets the tracks. The page reads
 * the volumes of the tracks, so these must be loaded first.
 */
#include "editors/ChartingState.h"

namespace editors {

void ChartingState::addChartingUI() {
    const Record saved = FlxG::save->data;
    PanelPage page(UI_box, "Charting");
    // A box whose state is kept for the next visit.
    auto box = [&](double x, double y, const char* label, const char* key, Function after = nullptr,
                   int labelWidth = 100) {
        // A setting that was never stored starts as false.
        if (saved[key].isNull()) Record(saved).set(key, false);
        return page.checkBox(x, y, label, saved[key].toBool(),
                             Function(this,
                                      [key, after](bool on) {
                                          // Stored before the follow-up runs, since
                                          // readPreferences() reads the save and not the box.
                                          FlxG::save->data.set(key, on);
                                          after();
                                      }),
                             labelWidth);
    };
    auto applied = [this] { return Function(this, [this] { readPreferences(); }); };

    metronome = box(10, 15, "Metronome Enabled", "chart_metronome");
    disableAutoScrolling =
        box(130, 15, "Disable Autoscroll (Not Recommended)", "chart_noAutoScroll", nullptr, 120);
    page.text(15, 40, "BPM:");
    metronomeStepper = page.stepper(15, 55, {5, 1, 1500, 1}, _song.bpm);
    page.text(115, 40, "Offset (ms):");
    metronomeOffsetStepper = page.stepper(115, 55, {25, 0, 1000, 1}, 0);

    // waveformUseVoices gets its box only below; the callback looks it up on a click, when both
    // exist.
    waveformUseInstrumental =
        box(10, 85, "Waveform for Instrumental", "chart_waveformInst",
            Function(this, [this] { chooseWaveform(waveformUseVoices, "chart_waveformVoices"); }));
    waveformUseVoices =
        box(130, 85, "Waveform for Voices", "chart_waveformVoices",
            Function(this, [this] { chooseWaveform(waveformUseInstrumental, "chart_waveformInst"); }));
    check_warnings = box(10, 115, "Ignore Progress Warnings", "ignoreWarnings", applied());
    check_vortex = box(10, 150, "Vortex Editor (BETA)", "chart_vortex", Function(this, [this] {
                           readPreferences();
                           reloadGridLayer();
                       }));
    mouseScrollingQuant = box(10, 185, "Mouse Scrolling Quantization", "mouseScrollingQuant", applied());
    sliderRate = page.add(make<addons::ui::FlxUISlider>(this, "playbackSpeed", 135, 115, 0.5, 3, 150, 15, 5,
                                                        FlxColor::WHITE, FlxColor::BLACK));
    sliderRate->nameLabel->text = "Playback Rate";

    const Function volumes = Function(this, [this] { applyVolumes(); });
    page.text(15, 220, "Inst Volume");
    // generateSong() starts the music at 0.6, so 0.6 is what the stepper shows at first.
    instVolume = page.stepper(15, 235, {0.1, 0, 1, 1}, FlxG::sound->music->volume, volumes);
    page.text(115, 220, "Voices Volume");
    voicesVolume = page.stepper(115, 235, {0.1, 0, 1, 1}, vocals->volume, volumes);
    check_mute_inst = page.checkBox(10, 265, "Mute Instrumental (in editor)", false, volumes);
    check_mute_vocals = page.checkBox(130, 265, "Mute Vocals (in editor)", false, volumes);
    check_mute_vocals2 = page.checkBox(130, 290, "Mute Vocals2 (in editor)", false, volumes);
    playSoundBf = box(10, 315, "Play Sound (Boyfriend notes)", "chart_playSoundBf");
    playSoundDad = box(130, 315, "Play Sound (Opponent notes)", "chart_playSoundDad");
}

void ChartingState::readPreferences() {
    const Record saved = FlxG::save->data;
    vortex = saved["chart_vortex"].toBool();
    ignoreWarnings = saved["ignoreWarnings"].toBool();
    mouseQuant = saved["mouseScrollingQuant"].toBool();
}

// One track at a time.
void ChartingState::chooseWaveform(const Ref<addons::ui::FlxUICheckBox>& other, const char* otherKey) {
    other->checked = false;
    // The other box's value has to change in the save too, or both would be on at the next visit.
    FlxG::save->data.set(otherKey, false);
    updateWaveform();
}

// Muting leaves the steppers alone: at 0.6 a muted track plays at 0 and returns to 0.6.
// generateSong() calls this again for new sounds, which come with volumes of their own.
void ChartingState::applyVolumes() {
    FlxG::sound->music->volume = check_mute_inst->checked ? 0 : instVolume->value;
    vocals->volume = check_mute_vocals->checked ? 0 : voicesVolume->value;
    vocals2->volume = check_mute_vocals2->checked ? 0 : voicesVolume->value;
}

} // namespace editors
