/*
 * Decides whether the game can continue after an error in a song that has scripts. Errors at most
 * 500 ms apart form one run, whose times and last message stay in a static record between calls. A
 * message equal to the last one isn't told again. Past two seconds the run leads to the menu, and
 * from four seconds on the answer is false.
 */
#include "broken_song.h"

#include "lime/app/Application.h"
#include "menus/FreeplayState.h"
#include "menus/StoryMenuState.h"
#include "play/PlayState.h"
#include "runtime/script_call.h"
#include "settings/Paths.h"

// Errors without a longer pause between them, in milliseconds of the game.
static struct {
    int first = 0, last = 0;
    String told;
} errors;
static constexpr int PAUSE = 500, UNTIL_LEAVING = 2000, UNTIL_END = 4000;

static bool hasScripts(const PlayState& play) {
    // A null array doesn't count as empty, so a song whose script list is gone is still handled
    // here.
    auto isEmpty = [](const auto& scripts) { return !scripts.isNull() && scripts.length == 0; };
    return !isEmpty(play.luaArray) || !isEmpty(play.haxeArray);
}

static void tell(PlayState& play, const Error& error) {
    const String text = "A script has taken something from the song that the game needs: " + error.message;
    if (text == errors.told) return;
    errors.told = text;
    platform::log(text.view());
    if (play.luaDebugGroup) play.addTextToDebug(text, FlxColor::RED);
}

static void leaveSong() {
    Ref<FlxState> menu =
        PlayState::isStoryMode ? Ref<FlxState>(make<StoryMenuState>()) : make<FreeplayState>();
    FlxG::switchState(menu);
    FlxG::sound->playMusic(Paths::music("freakyMenu"));
    lime::app::Application::current->window->alert(errors.told, "The song can't go on");
}

bool outlivesError(const Error& error) {
    Ref<PlayState> play = cast<PlayState>(FlxG::state);
    if (!play || !hasScripts(*play)) return false;

    const int now = FlxG::game->ticks;
    if (now - errors.last > PAUSE) errors = {.first = now};
    // Taken before `last` moves on, so that the time limit is crossed once: in a run with errors
    // at 1900, 2100 and 2300 ms, the second leaves the song and the third doesn't.
    const bool wasTime = errors.last - errors.first > UNTIL_LEAVING;
    errors.last = now;
    try {
        tell(*play, error);
        const bool isTime = now - errors.first > UNTIL_LEAVING || ScriptCall::isFinal(error.message);
        if (!wasTime && isTime) leaveSong();
    } catch (const Error&) {
        return false;
    }
    return now - errors.first < UNTIL_END;
}
