#include "platform/files/files.h"
#include "screens/CustomFadeTransition.h"
#include "screens/MusicBeatState.h"
#include "screens/screen_override.h"
#include "settings/CoolUtil.h"

using flixel::addons::transition::FlxTransitionableState;

Function MusicBeatState::__exists = [](const String& path) { return platform::files::exists(path.view()); };

static struct {
    const Class* type = nullptr;
    Array<> arguments = nullptr;
} previous; // the screen that was left last

Ref<FlxState> MusicBeatState::makePreviousState() {
    const Class* type = CoolUtil::get_lastState(); // scripts can set it
    return FlxState::makeAfresh(type, type == previous.type ? previous.arguments : nullptr);
}

void MusicBeatState::switchState(Ref<FlxState> nextState) {
    if (const Ref<FlxState> scripted = overrideOf(*nextState)) {
        if (nextState != FlxG::state) nextState->destroy(); // it will never be shown
        nextState = scripted;
    }
    __actualSwitchState(nextState);
}

void MusicBeatState::__actualSwitchState(Ref<FlxState> nextState) {
    previous = {classOf(FlxG::state.get()), FlxG::state->madeWith};
    CoolUtil::set_lastState(previous.type);
    // A fade that still runs asks for this target too when it ends, so the latest call wins. It may ask twice,
    // but a screen is made afresh once.
    CustomFadeTransition::finishCallback = [nextState]() mutable {
        if (nextState == FlxG::state)
            nextState = FlxState::makeAfresh(classOf(nextState.get()), nextState->madeWith);
        FlxG::switchState(nextState);
    };
    if (std::exchange(FlxTransitionableState::skipNextTransIn, false)) CustomFadeTransition::finishCallback();
    else FlxG::state->openSubState(make<CustomFadeTransition>(0.6, false));
}

void MusicBeatState::resetState() { switchState(FlxG::state); }

Ref<MusicBeatState> MusicBeatState::getState() { return cast<MusicBeatState>(FlxG::state); }
