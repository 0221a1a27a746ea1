/*
 * Derives step, beat and section from the song clock in that order, each from the one before, and
 * then calls stepHit() if the step has changed and is above 0. Sections come from plain division,
 * so a jump back needs no recount.
 */
#include "screens/MusicBeatSubstate.h"

#include "screens/song_step.h"
#include "settings/PlayerSettings.h"

#include <cmath>

Ref<Controls> MusicBeatSubstate::get_controls() const { return PlayerSettings::firstControls(); }

void MusicBeatSubstate::update(double elapsed) {
    const int oldStep = curStep;
    updateCurStep();
    updateBeat();
    updateSection();
    if (curStep != oldStep && curStep > 0) stepHit();
    FlxSubState::update(elapsed);
}

void MusicBeatSubstate::updateCurStep() {
    const SongStep now = songStep();
    curDecStep = now.exact;
    curStep = now.whole;
}

void MusicBeatSubstate::updateBeat() {
    curBeat = int(std::floor(curStep / 4.0));
    curDecBeat = curDecStep / 4;
}

void MusicBeatSubstate::updateSection() {
    curSection = int(std::floor(curBeat / 4.0));
    curDecSection = curDecBeat / 4;
}

void MusicBeatSubstate::stepHit() {
    if (curStep % 4 == 0) beatHit();
}
