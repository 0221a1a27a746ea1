#include "play/PlayState.h"

void PlayState::create() {
    PlaySession::instance = this;
    MusicBeatState::create();
}

void PlayState::destroy() { MusicBeatState::destroy(); }
