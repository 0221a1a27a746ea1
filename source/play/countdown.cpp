#include "play/PlayState.h"

void PlayState::startCountdown() {
    inCutscene = false;
    generateStaticArrows(0);
    generateStaticArrows(1);
    startedCountdown = true;
    add(timeBarBG);
    add(timeBar);
    add(timeTxt);
}

void PlayState::startSong() {}
