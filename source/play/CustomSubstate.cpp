/*
 * Lets Lua scripts run a sub-state: each stage of its life is reported to them with its name, and
 * without a PlayState the hooks do nothing.
 */
#include "play/CustomSubstate.h"

#include "play/PlayState.h"

static void callHook(const char* hook, const Array<>& arguments) {
    if (const Ref<PlayState> play = PlayState::get_instance()) play->callOnLuas(hook, arguments);
}

CustomSubstate::CustomSubstate(String name) {
    CustomSubstate::name = name;
    const Array<Ref<FlxCamera>> all = FlxG::cameras->list;
    // The last camera is drawn over the others.
    camera = all[all.length - 1];
}

void CustomSubstate::create() {
    instance = this;
    callHook("onCustomSubstateCreate", {name});
    MusicBeatSubstate::create();
    callHook("onCustomSubstateCreatePost", {name});
}

void CustomSubstate::update(double elapsed) {
    if (std::exchange(isNew, false)) return;
    callHook("onCustomSubstateUpdate", {name, elapsed});
    MusicBeatSubstate::update(elapsed);
    callHook("onCustomSubstateUpdatePost", {name, elapsed});
}

void CustomSubstate::destroy() {
    callHook("onCustomSubstateDestroy", {name});
    // A newer sub-state may already have taken the place, and must keep it.
    if (instance == this) instance = nullptr;
    MusicBeatSubstate::destroy();
}
