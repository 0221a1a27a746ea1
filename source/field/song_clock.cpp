/*
 * Pulls the song position towards the music's own time, and for the lifetime of a MomentOfKey sets
 * it back to when a key moved.
 */
#include "field/song_clock.h"

#include "prelude.h"
#include "song/Conductor.h"

#include <algorithm>
#include <cmath>

void stayWithMusic(double elapsed, double rate) {
    const Ref<FlxSound> music = FlxG::sound->music;
    if (!music || !music->playing) return;
    const double ahead = music->time + Conductor::offset - Conductor::songPosition;
    // At rate 1 a gap of 60 ms is closed at once; one of 30 ms shrinks by 8/60 in a frame of 1/60
    // second, which is 4 ms.
    const bool stoodStill = std::abs(ahead) > 50 * rate;
    Conductor::songPosition += stoodStill ? ahead : ahead * std::min(1.0, 8 * elapsed);
}

static double heardSongTime(bool isPlaying, double rate) {
    const Ref<FlxSound> music = FlxG::sound->music;
    if (isPlaying && music && music->playing) return music->time;
    return Conductor::songPosition + (openfl::Lib::getTimer() - FlxG::game->ticks) * rate;
}

MomentOfKey::MomentOfKey(double age, bool isPlaying, double rate) : shown(Conductor::songPosition) {
    Conductor::songPosition = heardSongTime(isPlaying, rate) - age * rate;
}

MomentOfKey::~MomentOfKey() { Conductor::songPosition = shown; }
