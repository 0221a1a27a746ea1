#include "play/PlayState.h"

void PlayState::cacheCountdown() {}

void PlayState::cachePopUpScore() {}
