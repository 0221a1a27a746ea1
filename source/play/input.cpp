#include "play/PlayState.h"

void PlayState::onKeyPress(Ref<openfl::events::KeyboardEvent> event) {}

void PlayState::onKeyRelease(Ref<openfl::events::KeyboardEvent> event) {}

int PlayState::getKeyFromEvent(int key) const { return -1; }

void PlayState::keyShit() {}

bool PlayState::getControl(String name) const { return getProperty(controls, name).toBool(); }

Array<bool> PlayState::parseKeys(String suffix) const {
    return controlArray.map([&](String name) { return getControl(name + suffix); });
}

int PlayState::sortHitNotes(Ref<Note> a, Ref<Note> b) const { return sortByShit(a, b); }
