/*
 * Turns keys and wheel into actions: testing or playing the chart, zoom, snap, speed, moving
 * through the song and setting notes. takeKeys() tests its keys one after another, so several can
 * act in the same frame. Movement ends in moveMusic() or, for snapped moves in vortex mode, in a
 * short tween. In that mode the number keys set notes at the line, and one that stays down
 * stretches its note as the snapped moves go on.
 */
#include "editors/ChartingState.h"
#include "editors/EditorPlayState.h"
#include "editors/MasterEditorMenu.h"
#include "editors/editor_files.h"
#include "play/PlayState.h"
#include "screens/LoadingState.h"
#include "settings/CoolUtil.h"
#include "settings/Paths.h"
#include "song/Conductor.h"
#include "song/PlaySession.h"
#include "song/StageData.h"
#include "song/tracks.h"
#include "widgets/menu_parts.h"

namespace editors {

static constexpr const char* LANE_KEYS[] = {"ONE", "TWO", "THREE", "FOUR", "FIVE", "SIX", "SEVEN", "EIGHT"};

static bool isPressed(const char* key) { return (*FlxG::keys->justPressed)[key]; }

void ChartingState::takeKeys(double elapsed) {
    const int way = isHeld("SHIFT") ? 4 : 1;
    if (isPressed("ESCAPE")) testChart();
    if (isPressed("ENTER")) playChart();
    if (isPressed("E")) changeNoteSustain(Conductor::stepCrochet);
    if (isPressed("Q")) changeNoteSustain(-Conductor::stepCrochet);
    // With CONTROL the key belongs to undo(), so the zoom stays as it is.
    if (isPressed("Z")) isHeld("CONTROL") ? undo() : changeZoom(-1);
    if (isPressed("X")) changeZoom(1);
    if (isPressed("TAB"))
        UI_box->selected_tab = wrapRow(UI_box->selected_tab + (isHeld("SHIFT") ? -1 : 1), 5);
    if (isPressed("SPACE")) togglePlaying();
    if (isPressed("R") && !isHeld("ALT")) resetSection(isHeld("SHIFT"));
    scroll(elapsed);
    if (isPressed("RIGHT")) changeSnap(1);
    if (isPressed("LEFT")) changeSnap(-1);
    // Notes are set at songPosition, which was copied before the keys were read, so scrolling in
    // the same frame does not shift them.
    if (vortex) setNotesByKeys();
    // The direction is read from UP alone, so UP wins when both keys are down.
    if (isPressed("UP") || isPressed("DOWN")) moveBySnap(isHeld("UP"));
    if (isPressed("D")) changeSection(curSec + way);
    // From the first section this key leads round to the last.
    if (isPressed("A")) changeSection(curSec > 0 ? curSec - way : _song.notes.length - 1);
}

// ---- ways out ----

void ChartingState::testChart() {
    copies.keepChanges();
    LoadingState::loadAndSwitchState(make<EditorPlayState>(sectionStartTime()));
}

void ChartingState::playChart() {
    copies.keepChanges();
    // Tested before the session is touched, so that a refusal leaves the editor and PlaySession as
    // they were.
    if (!hasMusic(_song.song)) return tell("The music of " + _song.song + " is missing");
    FlxG::mouse->visible = false;
    // Compared before the next line, after which both would be the same song.
    const bool isOther = !(PlaySession::SONG == _song);
    PlaySession::SONG = _song;
    PlaySession::isStoryMode = false;
    PlaySession::chartingMode = true; // so that it ends here again
    for (const Ref<FlxSound>& track : {FlxG::sound->music, vocals, vocals2}) track->stop();
    StageData::loadDirectory(_song);
    LoadingState::loadAndSwitchState(make<PlayState>(isOther));
}

void ChartingState::leave() {
    PlaySession::chartingMode = false;
    MasterEditorMenu::returnFromEditor();
}

// ---- the view ----

void ChartingState::changeZoom(int change) {
    const int wanted = std::clamp(curZoom + change, 0, zoomList.length - 1);
    // At either end of the list nothing changes, and the costly rebuild of the grid is spared.
    if (wanted == curZoom) return;
    curZoom = wanted;
    updateZoom();
}

void ChartingState::changeSnap(int change) {
    curQuant = wrapRow(curQuant + change, quantizations.length);
    quantization = quantizations[curQuant];
}

void ChartingState::changeSpeed() {
    const bool isSteady = isHeld("SHIFT");
    // With SHIFT a bracket key counts in every frame it is down, without it once for each press.
    auto isAsked = [&](const char* key) { return isSteady ? isHeld(key) : isPressed(key); };
    if (isAsked("LBRACKET")) playbackSpeed -= 0.01;
    if (isAsked("RBRACKET")) playbackSpeed += 0.01;
    // Follows the two steps above, so the reset wins over them.
    if (isHeld("ALT") && (isHeld("LBRACKET") || isHeld("RBRACKET"))) playbackSpeed = 1;
    playbackSpeed = std::clamp(playbackSpeed, 0.5, 3.0);
    // Set in each frame that gets here, so tracks that were loaded or replaced meanwhile take the
    // speed too.
    for (const Ref<FlxSound>& track : {FlxG::sound->music, vocals, vocals2}) track->pitch = playbackSpeed;
}

// ---- through the song ----

void ChartingState::scroll(double elapsed) {
    constexpr double SPEED = 700; // milliseconds of the song in a second
    const double time = FlxG::sound->music->time;
    // Turning the wheel up goes back in the song. Without mouseQuant a notch is 0.8 of a step: 100
    // ms where a step lasts 125.
    if (const int wheel = FlxG::mouse->wheel) {
        if (mouseQuant) moveMusic(snappedTime(wheel > 0));
        else moveMusic(time - wheel * Conductor::stepCrochet * 0.8);
    }
    if (isHeld("W") || isHeld("S")) {
        // CONTROL is asked first and wins over SHIFT. The speeds are 175, 700 and 2800 ms of the
        // song in a second.
        const double factor = isHeld("CONTROL") ? 0.25 : isHeld("SHIFT") ? 4 : 1;
        moveMusic(time + (isHeld("W") ? -1 : 1) * SPEED * factor * elapsed);
    }
}

double ChartingState::snappedTime(bool backward) {
    updateCurStep();
    // Places in a beat: quantization 16 gives 4, so the target lies a quarter of a beat from the
    // quantized position. Reckoning in beats and converting last lets times account for changes of
    // tempo on the way.
    const double snap = quantization / 4.0;
    return times.timeOf(CoolUtil::quantize(curDecBeat, snap) + (backward ? -1 : 1) / snap);
}

void ChartingState::moveBySnap(bool backward) {
    const double time = snappedTime(backward);
    if (!vortex) return moveMusic(time);
    // This goes to the time the music already has, so nothing jumps; the tween then covers the
    // distance in a tenth of a second.
    moveMusic(FlxG::sound->music->time);
    FlxTween::tween(FlxG::sound->music, {{"time", time}}, 0.1, {{"ease", FlxEase::circOut}});
    // Gets the target, not the time the tween is passing, so the hold has its final length at
    // once.
    stretchHeldNote(time);
}

// ---- notes by keys ----

void ChartingState::setNotesByKeys() {
    const double time = Conductor::songPosition;
    for (int lane = 0; lane < 8; ++lane) {
        if (isPressed(LANE_KEYS[lane])) doANoteThing(time, lane, isHeld("SHIFT") ? 3 : currentType);
        // Letting go ends the stretching, and a note whose section is no longer on screen then
        // loses the selection.
        if ((*FlxG::keys->justReleased)[LANE_KEYS[lane]]) dropUnseen();
    }
}

bool ChartingState::isStretching() const {
    if (!vortex || curSelectedNote.isNull() || isEvent(curSelectedNote)) return false;
    const ChartNote note{curSelectedNote};
    // The range is tested first, because the table has eight keys.
    return note.lane >= 0 && note.lane < 8 && isHeld(LANE_KEYS[note.lane]);
}

// While its key is down, the selected note lasts until a step before the line.
void ChartingState::stretchHeldNote(double time) {
    if (!isStretching()) return;
    const ChartNote note{curSelectedNote};
    // changeNoteSustain() takes a difference, so the present hold is subtracted. For a note at
    // 1000 with a hold of 250, steps of 125 and the line at 2000, it adds 625, and the hold
    // becomes 875.
    changeNoteSustain(time - note.time - Conductor::stepCrochet - note.hold);
}

} // namespace editors
