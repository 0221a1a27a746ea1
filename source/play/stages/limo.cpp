#include "play/PlayState.h"

void PlayState::fastCarDrive() {}

void PlayState::resetFastCar() {}

void PlayState::resetLimoKill() {}

void PlayState::killHenchmen() {}
