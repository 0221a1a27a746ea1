#include "platform/files/files.h"
#include "screens/CustomFadeTransition.h"
#include "screens/MusicBeatState.h"
#include "screens/screen_override.h"
#include "settings/CoolUtil.h"

using flixel::addons::transition::FlxTransitionableState;

Function MusicBeatState::__exists = [](const String& path) { return platform::files::exists(path.view()); };

void MusicBeatState::switchState(Ref<FlxState> nextState) {
    if (Ref<FlxState> scripted = overrideOf(*nextState)) {
        if (nextState != FlxG::state) nextState->destroy(); // it will never be shown
        nextState = scripted;
    }
    __actualSwitchState(nextState);
}

void MusicBeatState::__actualSwitchState(Ref<FlxState> nextState) {
    CoolUtil::set_lastState(classOf(FlxG::state.get()));
    // A fade that still runs asks for this target too when it ends, so the latest call wins.
    CustomFadeTransition::finishCallback = [nextState] {
        nextState == FlxG::state ? FlxG::resetState() : FlxG::switchState(nextState);
    };
    if (std::exchange(FlxTransitionableState::skipNextTransIn, false)) CustomFadeTransition::finishCallback();
    else FlxG::state->openSubState(make<CustomFadeTransition>(0.6, false));
}

void MusicBeatState::resetState() { switchState(FlxG::state); }

Ref<MusicBeatState> MusicBeatState::getState() { return cast<MusicBeatState>(FlxG::state); }
