#include "api/lookup.h"
#include "play/CustomSubstate.h"

using namespace api;

namespace {

void openCustomSubstate(String name, bool pauseGame) {
    Ref<PlayState> game = play();
    if (pauseGame) {
        game->persistentUpdate = false;
        game->persistentDraw = true;
        game->paused = true;
        for (const Ref<FlxSound>& track : {FlxG::sound->music, game->vocals, game->vocals2})
            if (track) track->pause();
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
