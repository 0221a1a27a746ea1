#include "play/PlayState.h"

void PlayState::openSubState(Ref<FlxSubState> sub) { MusicBeatState::openSubState(sub); }

void PlayState::closeSubState() { MusicBeatState::closeSubState(); }

void PlayState::onFocus() { MusicBeatState::onFocus(); }

void PlayState::onFocusLost() { MusicBeatState::onFocusLost(); }

void PlayState::openPauseMenu() {}

void PlayState::openChartEditor() {}

bool PlayState::doDeathCheck(bool skipHealthCheck) { return false; }

void PlayState::cancelMusicFadeTween() {}
