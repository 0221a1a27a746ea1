#include "platform/files/files.h"
#include "screens/CustomFadeTransition.h"
#include "screens/MusicBeatState.h"
#include "screens/screen_override.h"
#include "settings/CoolUtil.h"

using flixel::addons::transition::FlxTransitionableState;

Function MusicBeatState::__exists = [](const String& path) { return platform::files::exists(path.view()); };

// ---- making a screen afresh ----

static struct {
    const Class* type = nullptr;
    Array<> arguments = nullptr;
} previous; // the screen that was left last

static Ref<FlxState> makeScreen(const Class* type, const Array<>& arguments) {
    const int count = arguments.isNull() ? 0 : arguments.length;
    return createInstance(type, count ? arguments.getBody()->data() : nullptr, count).to<Ref<FlxState>>();
}

Array<> MusicBeatState::argumentsOf(const Ref<FlxState>& screen) {
    Ref<MusicBeatState> counting = cast<MusicBeatState>(screen);
    return counting ? counting->madeWith : nullptr;
}

Ref<FlxState> MusicBeatState::makePreviousState() {
    const Class* type = CoolUtil::get_lastState(); // scripts can set it
    return makeScreen(type, type == previous.type ? previous.arguments : nullptr);
}

// ---- switching ----

void MusicBeatState::switchState(Ref<FlxState> nextState) {
    if (Ref<FlxState> scripted = overrideOf(*nextState)) {
        if (nextState != FlxG::state) nextState->destroy(); // it will never be shown
        nextState = scripted;
    }
    __actualSwitchState(nextState);
}

void MusicBeatState::__actualSwitchState(Ref<FlxState> nextState) {
    previous = {classOf(FlxG::state.get()), argumentsOf(FlxG::state)};
    CoolUtil::set_lastState(previous.type);
    // A fade that still runs asks for this target too when it ends, so the latest call wins.
    CustomFadeTransition::finishCallback = [nextState] {
        const bool isReset = nextState == FlxG::state;
        FlxG::switchState(isReset ? makeScreen(classOf(nextState.get()), argumentsOf(nextState)) : nextState);
    };
    if (std::exchange(FlxTransitionableState::skipNextTransIn, false)) CustomFadeTransition::finishCallback();
    else FlxG::state->openSubState(make<CustomFadeTransition>(0.6, false));
}

void MusicBeatState::resetState() { switchState(FlxG::state); }

Ref<MusicBeatState> MusicBeatState::getState() { return cast<MusicBeatState>(FlxG::state); }
