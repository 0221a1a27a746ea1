#include "play/PlayState.h"

void PlayState::trainStart() {}

void PlayState::trainReset() {}

void PlayState::updateTrainPos() {}
