#include "play/PlayState.h"

void PlayState::eventPushed(Record event) {}

double PlayState::eventNoteEarlyTrigger(Record event) { return 0; }

void PlayState::checkEventNote() {}

void PlayState::triggerEventNote(String name, String value1, String value2) {}
