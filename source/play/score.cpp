#include "play/PlayState.h"

void PlayState::RecalculateRating(bool isMiss) {}

void PlayState::updateScore(bool isMiss, bool isQuiet) {}
