/*
 * Gives the waveform sprite the sound and the time span of the current section; the instrumental
 * wins when both options are on, and with neither the sprite gets a null buffer.
 */
#include "editors/ChartingState.h"

namespace editors {

// Of the section that is shown, behind its lanes.
void ChartingState::updateWaveform() {
    const Record saved = FlxG::save->data;
    const Ref<FlxSound> shown = saved["chart_waveformInst"].toBool()     ? FlxG::sound->music
                                : saved["chart_waveformVoices"].toBool() ? vocals
                                                                         : nullptr;
    waveformSprite->show(shown ? shown->buffer : nullptr, sectionStartTime(), sectionStartTime(1),
                         GRID_SIZE * 8, int(gridBG->height));
}

} // namespace editors
