#include "play/PlayState.h"

void PlayState::goodNoteHit(Ref<Note> note) {}

void PlayState::opponentNoteHit(Ref<Note> note) {}

void PlayState::noteMiss(Ref<Note> note) {}

void PlayState::noteMissPress(int lane) {}

void PlayState::spawnNoteSplash(double x, double y, int lane, Ref<Note> note) {}

void PlayState::spawnNoteSplashOnNote(Ref<Note> note) {}

void PlayState::StrumPlayAnim(bool isOpponent, int lane, double time) {}
