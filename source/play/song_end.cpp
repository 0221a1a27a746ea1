#include "play/PlayState.h"

void PlayState::finishSong(bool ignoreNoteOffset) {}

void PlayState::endSong() {}
