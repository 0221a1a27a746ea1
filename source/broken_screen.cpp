/*
 * Answers an uncaught error by letting a song go on for a moment or by putting a menu in place of
 * the failed screen. outlivesError asks goesOn first if the screen is a song, and turns to leave
 * when that refuses or another screen has failed. leave grows stricter with each try in quick
 * succession: the first ends the screen's own script, the next ones switch scripts off and lead to
 * the main menu. When its tries are used up, the answer is false.
 */
#include "broken_screen.h"

#include "lime/app/Application.h"
#include "menus/FreeplayState.h"
#include "menus/MainMenuState.h"
#include "menus/StoryMenuState.h"
#include "play/PlayState.h"
#include "runtime/script_call.h"
#include "settings/Paths.h"
#include "settings/ScriptSwitch.h"

using kavo::ScriptableState;

// ---- songs ----

// Errors without a longer pause between them, in milliseconds of the game.
static struct {
    int first = 0, last = 0;
    String told;
} errors;

static bool goesOn(PlayState& play, const Error& error) {
    constexpr int PAUSE = 500, UNTIL_LEAVING = 2000;
    const int now = FlxG::game->ticks;
    // Errors at 1000, 1400 and 1900 form one series, since no gap is above 500. A longer gap
    // starts a new one and also clears told, so the same message is shown again.
    if (now - errors.last > PAUSE) errors = {.first = now};
    errors.last = now;
    if (error.message != errors.told) {
        errors.told = error.message;
        trace("An error in the song: " + error.message);
        if (play.luaDebugGroup) play.addTextToDebug("An error in the song: " + error.message, FlxColor::RED);
    }
    // A series may last two seconds from its first error; a final error ends the song at once.
    return now - errors.first <= UNTIL_LEAVING && !ScriptCall::isFinal(error.message);
}

// ---- the way back ----

static String describe(const Ref<FlxState>& screen, const Error& error) {
    const Ref<ScriptableState> scripted = cast<ScriptableState>(screen);
    const String script = scripted && scripted->script ? scripted->script->scriptName : String();
    if (script.isNull()) return "This screen can't go on: " + error.message;
    return "The script " + script + " leaves its screen unusable: " + error.message;
}

// Only the first try after a song leads to the menu that fits its mode. Everything else gets the
// main menu.
static Ref<FlxState> menuAfter(const Ref<FlxState>& screen, bool isFirstTry) {
    if (!isFirstTry || !cast<PlayState>(screen)) return make<MainMenuState>();
    if (PlaySession::isStoryMode) return make<StoryMenuState>();
    return make<FreeplayState>();
}

static bool leave(const Ref<FlxState>& screen, const Error& error) {
    constexpr int MOST_TRIES = 3, ALIVE = 3000; // milliseconds
    static int tries = 0, last = 0;
    const int now = FlxG::game->ticks;
    // The gap is measured from the previous try, not from the first. After more than three seconds
    // the count starts again; the fourth try without such a gap gives up.
    if (now - std::exchange(last, now) > ALIVE) tries = 0;
    if (++tries > MOST_TRIES) return false;

    const bool isFirst = tries == 1;
    const char* more = isFirst ? "" : "\nScripts of mods are left out now, until you leave the mods menu.";
    // Put together before the script is destroyed, because describe reads the script's name.
    const String text = describe(screen, error) + more;
    trace(text);
    try {
        if (const Ref<ScriptableState> scripted = cast<ScriptableState>(screen); scripted && scripted->script)
            scripted->script->destroy();
        ScriptableState::skipNextScript = !cast<PlayState>(screen);
        if (!isFirst) ScriptSwitch::isOff = true;
        FlxG::switchState(menuAfter(screen, isFirst));
        if (cast<PlayState>(screen)) FlxG::sound->playMusic(Paths::music("freakyMenu"));
        lime::app::Application::current->window->alert(text, "Back to the menu");
        return true;
    } catch (const Error& next) {
        // A failure on the way to the menu is the next try for the same screen, and the count of
        // tries ends the recursion.
        return leave(screen, next);
    } catch (const std::exception& next) {
        return leave(screen, Error(next.what()));
    }
}

bool outlivesError(const Error& error) {
    static Ref<FlxState> left;
    const Ref<FlxState> screen = FlxG::state;
    if (screen && screen == left) return true; // the menu comes with the next frame
    if (const Ref<PlayState> play = cast<PlayState>(screen); play && goesOn(*play, error)) return true;
    // Set before leave, so that later errors of this screen are passed over while the switch is
    // pending.
    left = screen;
    // leave reads the ticks of the game, so it is entered only when there is one.
    return FlxG::game && leave(screen, error);
}
