/*
 * Opens a named CustomSubstate over the play state for scripts and closes it again, as long as
 * CustomSubstate::instance is set.
 */
#include "api/lookup.h"
#include "play/CustomSubstate.h"

using namespace api;

namespace {

void openCustomSubstate(String name, bool pauseGame) {
    const Ref<PlayState> game = play();
    if (pauseGame) {
        // The play state stops updating but is still drawn beneath the sub-screen.
        game->persistentUpdate = false;
        game->persistentDraw = true;
        game->paused = true; // and with it the music, as soon as the sub-screen opens
    }
    game->openSubState(make<CustomSubstate>(name));
}

bool closeCustomSubstate() {
    if (!CustomSubstate::instance) return false;
    play()->closeSubState();
    CustomSubstate::instance = nullptr;
    return true;
}

const LuaFunctions functions = {
    {"openCustomSubstate", lua::bind<openCustomSubstate>},
    {"closeCustomSubstate", lua::bind<closeCustomSubstate>},
};

} // namespace
