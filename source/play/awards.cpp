#include "play/PlayState.h"

String PlayState::checkForAchievement(Array<String> achievesToCheck) { return nullptr; }

void PlayState::startAchievement(String achieve) {}

void PlayState::achievementEnd() {}
