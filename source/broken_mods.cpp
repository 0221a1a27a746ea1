/*
 * Deals with errors that nobody caught, and with a last start that never got to a usable menu. For
 * each error outlives either lets a song go on for a while or has leave bring up a menu, with mods
 * left out where that is needed. noteFrame keeps the time of the last clean frame, which goesOn
 * measures from, and removes the note on disk once a menu has lived long enough. begin looks for
 * that note at the next start, and end decides whether it stays.
 */
#include "broken_mods.h"

#include "lime/app/Application.h"
#include "menus/FlashingState.h"
#include "menus/MainMenuState.h"
#include "menus/TitleState.h"
#include "platform/files/files.h"
#include "platform/host.h"
#include "play/PlayState.h"
#include "runtime/script_call.h"
#include "runtime/script_rights.h"
#include "screens/CustomFadeTransition.h"
#include "settings/ClientPrefs.h"
#include "settings/Paths.h"
#include "settings/content_files.h"

#include <csignal>
#include <unistd.h>

namespace files = platform::files;
using flixel::addons::transition::FlxTransitionableState;
using lime::app::Application;

// Sets the switch and tells the player, but changes no screen; that is up to the caller, as begin
// runs before there is one.
static void leaveModsOut(const String& why) {
    Paths::areModsOut = true;
    ScriptCall::restCallbacks();
    const String text = why + "\nAll mods are left out now, until you leave the mods menu.";
    trace(text);
    Application::current->window->alert(text, "Without mods");
}

// ---- screens that can't go on ----

static bool hasFailed = false; // in this frame
static int failingSince = 0;   // the last frame without an error, in milliseconds of the game

// Patience counts from the last clean frame: if that was at 10000, an error at 12000 is still
// borne and one at 12001 isn't. A single clean frame starts the count anew.
static bool goesOn(PlayState& play, const Error& error) {
    constexpr int PATIENCE = 2000;
    static String told;
    hasFailed = true;
    // The same message in a row is shown once, though it may come with every frame.
    if (std::exchange(told, error.message) != error.message) {
        trace("An error in the song: " + error.message);
        if (play.luaDebugGroup) play.addTextToDebug("An error in the song: " + error.message, FlxColor::RED);
    }
    return FlxG::game->ticks - failingSince <= PATIENCE && !ScriptCall::isFinal(error.message);
}

static bool leave(const String& problem) {
    constexpr int ALIVE = 3000; // milliseconds
    // Starts this far back so that an error at tick 0 isn't taken for a repeated one: 0 + 3000 is
    // not below ALIVE.
    static int last = -ALIVE;
    const int now = FlxG::game->ticks;
    const bool isAgain = now - std::exchange(last, now) < ALIVE;
    // Mods are already out and the last failure is less than three seconds old, so there is
    // nothing left to try.
    if (isAgain && Paths::areModsOut) return false;
    try {
        // A song that fails for the first time goes back to its menu with mods still on. Other
        // screens, and a song that follows another failure too closely, lose the mods.
        if (cast<PlayState>(FlxG::state) && !isAgain) {
            FlxTransitionableState::skipNextTransIn = true; // the fade would be part of this screen
            PlayState::returnToMenu();
            Application::current->window->alert("The song can't go on: " + problem, "Back to the menu");
        } else {
            leaveModsOut("This screen can't go on: " + problem);
            CustomFadeTransition::finishCallback = nullptr; // a fade that is cut short switches at once
            FlxG::switchState(make<MainMenuState>());
        }
        return true;
    } catch (const std::exception& error) {
        // An error on the way out counts as the next failure. The calls don't go on for ever: soon
        // after the first one mods are left out, and then the test at the top returns false.
        return leave(error.what());
    }
}

bool broken_mods::outlives(const Error& error) {
    static Ref<FlxState> left;
    if (!FlxG::game) return false;
    if (FlxG::state && FlxG::state == left) return true; // the menu comes with the next frame
    if (const Ref<PlayState> play = cast<PlayState>(FlxG::state); play && goesOn(*play, error)) return true;
    // Remembered before leaving, so that further errors of this screen are passed over until the
    // menu has replaced it.
    left = FlxG::state;
    return leave(error.message);
}

// ---- how long screens live ----

static int pressesBefore = -1; // a menu had lived for a while; -1 until then

// There while no menu of this process has lived yet.
static std::string noteFile() {
    return platform::host().saveFolder() + "/" + ClientPrefs::SAVE_FOLDER + "/starting";
}

static void setNote(bool isThere) {
    static bool isOwn = false; // another copy of the game may be starting right now
    // A note is removed only by the process that wrote it, so the one of another copy stays.
    if (!isThere && !std::exchange(isOwn, false)) return;
    const GameRights rights;
    const std::string file = noteFile();
    try {
        if (!isThere) return files::remove(file);
        files::createFolder(file.substr(0, file.rfind('/')));
        // The process number lets begin tell a start that was cut short from a copy that is still
        // starting.
        files::write(file, std::to_string(getpid()));
        // Set after the write has worked; if it throws, there is no note of ours to remove later.
        isOwn = true;
    } catch (const files::Error& error) {
        trace(error.what());
    }
}

static bool isRunning(const String& process) {
    const int number = process.isNull() ? 0 : std::atoi(process.c_str());
    // Signal 0 sends nothing and just checks that the process can be reached. Zero and negative
    // numbers would mean whole groups to kill, and our own number can be in an old note because
    // systems use numbers again.
    return number > 0 && number != getpid() && kill(number, 0) == 0;
}

void broken_mods::begin() {
    Paths::areModsOut = false;
    pressesBefore = -1;
    const std::string file = noteFile();
    // Has to be asked before setNote writes the same file.
    const bool wasCutShort = files::exists(file);
    if (wasCutShort && isRunning(readText(file))) return;
    setNote(true);
    if (wasCutShort && files::isDirectory("mods"))
        leaveModsOut("Last time the game ended before its menu could be used. If a mod is to blame, "
                     "switch it off in the mods menu.");
}

void broken_mods::noteFrame() {
    constexpr int GLANCE = 5, MOST_GLANCES = 20, ALIVE = 30; // frames, screens, frames
    static int since = 0, lived = 0, glances = 0;
    if (!std::exchange(hasFailed, false)) failingSince = FlxG::game->ticks;

    if (std::exchange(since, FlxG::game->screenSince) != FlxG::game->screenSince) {
        // A screen that lived fewer than 5 frames adds to the count, a longer one sets it back to
        // 0. The 21st short one in a row raises the error, with the count cleared first for the
        // menu that follows.
        glances = std::exchange(lived, 0) < GLANCE ? glances + 1 : 0;
        if (glances > MOST_GLANCES)
            glances = 0, raise("each screen opens another one: "_s + ScriptCall::TOO_LONG);
    }
    const Ref<FlxState> screen = FlxG::state;
    if (!screen || cast<CustomFadeTransition>(screen->subState)) return; // nobody can steer yet
    const bool isMenu = !cast<TitleState>(screen) && !cast<FlashingState>(screen);
    // The frame is counted before the other tests, since title screens need their count for the
    // check above as well. Once pressesBefore is set, the rest is not done again.
    if (++lived < ALIVE || !isMenu || pressesBefore >= 0) return;
    pressesBefore = Application::current->presses;
    setNote(false);
}

void broken_mods::end() {
    // While rights are limited, an end counts as wanted only after a press later than the menu's
    // coming to life. Otherwise the note stays and the next start leaves mods out.
    const bool isPlayersWish =
        !ScriptRights::areLimited() || (pressesBefore >= 0 && Application::current->presses > pressesBefore);
    setNote(!isPlayersWish);
}
