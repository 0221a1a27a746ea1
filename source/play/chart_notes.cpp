#include "play/PlayState.h"

void PlayState::generateSong(String dataPath) {}

void PlayState::generateStaticArrows(int player) {}

int PlayState::sortByShit(Ref<Note> a, Ref<Note> b) const {
    return FlxSort::byValues(FlxSort::ASCENDING, a->strumTime, b->strumTime);
}

int PlayState::sortByTime(Record a, Record b) const {
    return FlxSort::byValues(FlxSort::ASCENDING, a.get("strumTime", 0.0), b.get("strumTime", 0.0));
}

double PlayState::set_songSpeed(double speed) { return songSpeed_ = PlaySession::songSpeed = speed; }

double PlayState::set_playbackRate(double rate) { return playbackRate_ = PlaySession::playbackRate = rate; }

bool PlayState::set_cpuControlled(bool on) { return cpuControlled_ = on; }
