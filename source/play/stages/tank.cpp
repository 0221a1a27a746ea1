#include "play/PlayState.h"

void PlayState::moveTank(double elapsed) {}
