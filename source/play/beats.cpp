#include "play/PlayState.h"

void PlayState::stepHit() { MusicBeatState::stepHit(); }

void PlayState::beatHit() { MusicBeatState::beatHit(); }

void PlayState::sectionHit() { MusicBeatState::sectionHit(); }

void PlayState::resyncVocals() {}

void PlayState::setSongTime(double time) {}

void PlayState::clearNotesBefore(double time) {}

void PlayState::KillNotes() {}
