#include "play/PlayState.h"

void PlayState::lightningStrikeShit() {}
