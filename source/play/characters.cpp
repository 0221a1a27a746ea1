#include "play/PlayState.h"

void PlayState::addBehindBF(Ref<FlxObject> object) {}

void PlayState::addBehindDad(Ref<FlxObject> object) {}

void PlayState::addBehindGF(Ref<FlxObject> object) {}

void PlayState::addCharacterToList(String character, int role) {}

void PlayState::startCharacterLua(String character) {}

void PlayState::startCharacterPos(Ref<Character> character, bool standsForGirlfriend) {}

void PlayState::reloadHealthBarColors() {}
