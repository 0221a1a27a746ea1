/*
 * Makes the play state and hands out the current one, which PlaySession holds and get_instance()
 * casts back to its type.
 */
#include "play/PlayState.h"

PlayState::PlayState(bool clearCache)
    : clearCache(clearCache), tankSpeed(FlxG::random->float_(5, 7)), tankAngle(FlxG::random->int_(-90, 45)) {
    PlaySession::inPlayState = true;
}

Ref<PlayState> PlayState::get_instance() { return cast<PlayState>(PlaySession::instance); }

Ref<PlayState> PlayState::set_instance(Ref<PlayState> play) {
    PlaySession::instance = play;
    return play;
}
