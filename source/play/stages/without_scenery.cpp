#include "play/PlayState.h"

// What moves on stages whose scenery doesn't exist yet. Scripts may call for it: nothing happens.

void PlayState::fastCarDrive() {}
void PlayState::resetFastCar() {}
void PlayState::resetLimoKill() {}
void PlayState::killHenchmen() {}
void PlayState::trainStart() {}
void PlayState::trainReset() {}
void PlayState::updateTrainPos() {}
void PlayState::lightningStrikeShit() {}
void PlayState::moveTank(double) {}
