/*
 * Keeps a file with the process number while the game starts and removes it once a menu has lasted
 * 30 frames. begin() looks at what an earlier run left there: if that process is gone, it turns
 * the ScriptSwitch flags on before writing its own number. noteFrame() then watches the states,
 * and end() clears the file or writes it again for the next start. The three share isNoted and
 * pressesBefore, so begin() has to come first.
 */
#include "failed_start.h"

#include "lime/app/Application.h"
#include "menus/FlashingState.h"
#include "menus/TitleState.h"
#include "platform/files/files.h"
#include "platform/host.h"
#include "runtime/script_rights.h"
#include "settings/ClientPrefs.h"
#include "settings/ScriptSwitch.h"

#include <csignal>
#include <unistd.h>

namespace files = platform::files;
using lime::app::Application;

static bool isNoted = false;   // by this process
static int pressesBefore = -1; // a menu had lived for a while; -1 until then

static std::string noteFile() {
    return platform::host().saveFolder() + "/" + ClientPrefs::SAVE_FOLDER + "/starting";
}

// Other copies of the game may be starting right now.
static bool isRunning(const std::string& process) {
    // atoi() gives 0 for text that is no number, and kill() would take 0 or less for a process
    // group. Signal 0 sends nothing and only asks whether the process exists. Our own number
    // doesn't count, as the system may give an old one out again.
    const int number = std::atoi(process.c_str());
    return number > 0 && number != getpid() && kill(number, 0) == 0;
}

static void note() {
    const std::string file = noteFile();
    files::createFolder(file.substr(0, file.rfind('/')));
    files::write(file, std::to_string(getpid()));
    isNoted = true;
}

static void forget() {
    // Only the process that wrote the file removes it. One that begin() sent back early leaves the
    // file of the other copy alone.
    if (!std::exchange(isNoted, false)) return;
    try {
        files::remove(noteFile());
    } catch (const files::Error& error) {
        trace(error.what());
    }
}

void failed_start::begin() {
    const std::string file = noteFile();
    ScriptSwitch::isOff = ScriptSwitch::areModsOff = isNoted = false;
    pressesBefore = -1;
    try {
        if (files::exists(file)) {
            if (isRunning(files::read(file))) return;
            ScriptSwitch::isOff = ScriptSwitch::areModsOff = true;
        }
        note();
    } catch (const files::Error& error) {
        trace(error.what());
    }
    if (ScriptSwitch::isOff)
        Application::current->window->alert(
            "Last time the game ended before its menu could be used, so now all mods are left out.\n"
            "Switch off the mod that is to blame in the mods menu. When you leave it, the others run again.",
            "Started without mods");
}

void failed_start::noteFrame() {
    constexpr int ALIVE = 30; // frames
    static Ref<FlxState> last;
    static int frames = 0;
    if (pressesBefore >= 0 || !FlxG::state) return;
    if (std::exchange(last, FlxG::state) != FlxG::state) frames = 0;
    const bool isMenu = !cast<TitleState>(last) && !cast<FlashingState>(last);
    if (!isMenu || ++frames < ALIVE) return;
    last = nullptr;
    pressesBefore = Application::current->presses;
    forget();
}

void failed_start::end() {
    if (!ScriptRights::areLimited()) return forget();
    // noteFrame() has removed the file by then, so there is nothing left to do.
    if (pressesBefore >= 0 && Application::current->presses > pressesBefore) return;
    const GameRights rights;
    try {
        note();
    } catch (const files::Error& error) {
        trace(error.what());
    }
}
