#include "play/PlayState.h"

// Stories are not told yet: the song begins at once.

void PlayState::startAndEnd() {
    if (endingSong) endSong();
    else startCountdown();
}

void PlayState::startDialogue(Record dialogueFile, String song) { startAndEnd(); }

void PlayState::startNextDialogue() {}

void PlayState::skipDialogue() {}

void PlayState::schoolIntro(Ref<FlxSpriteGroup> dialogueBox) { startCountdown(); }

void PlayState::tankIntro() { startCountdown(); }

void PlayState::startVideo(String name) { startAndEnd(); }
