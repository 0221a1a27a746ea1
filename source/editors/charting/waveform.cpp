#include "editors/ChartingState.h"

namespace editors {

// Of the section that is shown, behind its lanes.
void ChartingState::updateWaveform() {
    const Record saved = FlxG::save->data;
    Array<Ref<openfl::media::Sound>> tracks;
    if (saved["chart_waveformInst"].toBool()) tracks.push(FlxG::sound->music->buffer);
    if (saved["chart_waveformVoices"].toBool()) tracks.push(vocals->buffer);
    waveformSprite->show(tracks, sectionStartTime(), sectionStartTime(1), GRID_SIZE * 8, int(gridBG->height));
}

} // namespace editors
