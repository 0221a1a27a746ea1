#include "play/PlayState.h"

void PlayState::popUpScore(Ref<Note> note) {}
