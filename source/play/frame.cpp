#include "play/PlayState.h"

void PlayState::update(double elapsed) { MusicBeatState::update(elapsed); }
