#include "play/PlayState.h"

void PlayState::moveCamera(bool isDad) {}

void PlayState::moveCameraSection() {}

void PlayState::tweenCamIn() {}

void PlayState::snapCamFollowToPos(double x, double y) {
    camFollow->set(x, y);
    camFollowPos->setPosition(x, y);
}
