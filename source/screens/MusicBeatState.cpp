/*
 * Turns the song clock into steps, beats and sections once a frame and calls the hooks on a
 * change. The step comes first, as the beat is derived from it and the section is found by
 * comparing it with `stepsToDo`. Forward motion walks on from the current section, while a jump
 * back counts again from the start of the chart.
 */
#include "screens/MusicBeatState.h"

#include "screens/CustomFadeTransition.h"
#include "settings/PlayerSettings.h"
#include "song/Conductor.h"
#include "song/PlaySession.h"
#include "song/chart.h"

#include <cmath>

using flixel::addons::transition::FlxTransitionableState;

MusicBeatState::MusicBeatState() {
    PlaySession::inPlayState = false;
} // a play state says otherwise right after

Ref<Controls> MusicBeatState::get_controls() const { return PlayerSettings::firstControls(); }

void MusicBeatState::create() {
    camBeat = FlxG::camera;
    // The flag is read and cleared together, so it spares only this one screen its fade.
    const bool comesAtOnce = std::exchange(FlxTransitionableState::skipNextTransOut, false);
    // The fade would take the place of what a script has opened by now.
    if (!comesAtOnce && !requestedSubState) openSubState(make<CustomFadeTransition>(0.7, true));
}

void MusicBeatState::update(double elapsed) {
    const int oldStep = curStep;
    updateCurStep();
    updateBeat();
    if (curStep != oldStep) {
        if (curStep > 0) stepHit();
        if (!PlaySession::SONG.isNull()) oldStep < curStep ? updateSection() : rollbackSection();
    }
    if (Record saved = FlxG::save->data; !saved.isNull()) saved.set("fullscreen", FlxG::get_fullscreen());
    FlxUIState::update(elapsed);
}

// ---- steps and beats ----

void MusicBeatState::updateCurStep() {
    const SongStep now = stepNow();
    curDecStep = now.exact;
    curStep = now.whole;
}

void MusicBeatState::updateBeat() {
    // Rounds down where an integer division would round towards zero: step -1 belongs to beat -1,
    // not to beat 0.
    curBeat = int(std::floor(curStep / 4.0));
    curDecBeat = curDecStep / 4;
}

void MusicBeatState::stepHit() {
    if (curStep % 4 == 0) beatHit();
}

// ---- sections of the chart ----

static Array<ChartSection> sections() { return ChartData{PlaySession::SONG}.notes; }

double MusicBeatState::getBeatsOnSection() const {
    constexpr double USUAL = 4;
    if (PlaySession::SONG.isNull()) return USUAL;
    const ChartSection section = sections()[curSection];
    return section.isNull() ? USUAL : section.sectionBeats;
}

void MusicBeatState::updateSection() {
    constexpr int LONGEST_LEAP = 100'000; // steps, more than an hour: nobody plays what lies between
    if (stepsToDo < 1) stepsToDo = Conductor::stepsOf(getBeatsOnSection());
    // After such a leap the loop below runs just once, and the section number goes up by one
    // instead of catching up.
    if (curStep - stepsToDo > LONGEST_LEAP) stepsToDo = curStep;
    while (curStep >= stepsToDo) {
        ++curSection;
        // Comes after the increment, because getBeatsOnSection() reads curSection. With sections
        // of 16 steps and a jump from 0 to step 33, the border moves 16, 32, 48 and two sections
        // are hit.
        stepsToDo += Conductor::stepsOf(getBeatsOnSection());
        sectionHit();
    }
}

void MusicBeatState::rollbackSection() {
    if (curStep < 0) return;
    const int lastSection = curSection;
    // Both start over before the loop, which measures by curSection. With sections of 16 steps,
    // step 20 ends in section 1 with the next border at 32.
    curSection = stepsToDo = 0;
    for (const Record& section : sections()) {
        if (section.isNull()) continue;
        stepsToDo += Conductor::stepsOf(getBeatsOnSection());
        if (stepsToDo > curStep) break;
        ++curSection;
    }
    // A plain jump back lowers the number or keeps it, and then no hook is called.
    if (curSection > lastSection) sectionHit();
}
