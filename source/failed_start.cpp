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

static bool isNoted = false; // by this process

static std::string noteFile() {
    return platform::host().saveFolder() + "/" + ClientPrefs::SAVE_FOLDER + "/starting";
}

// Other copies of the game may be starting right now.
static bool isRunning(const std::string& process) {
    const int number = std::atoi(process.c_str());
    return number > 0 && number != getpid() && kill(number, 0) == 0;
}

void failed_start::begin() {
    const std::string file = noteFile();
    ScriptSwitch::isOff = isNoted = false;
    try {
        if (files::exists(file)) {
            if (isRunning(files::read(file))) return;
            ScriptSwitch::isOff = true;
        }
        files::createFolder(file.substr(0, file.rfind('/')));
        files::write(file, std::to_string(getpid()));
        isNoted = true;
    } catch (const files::Error& error) {
        trace(error.what());
    }
    if (ScriptSwitch::isOff)
        lime::app::Application::current->window->alert(
            "Last time the game did not get as far as its menu, so now the scripts of mods are left out.\n"
            "Switch off the mod that is to blame in the mods menu. When you leave it, the others run again.",
            "Started without scripts");
}

void failed_start::noteFrame() {
    constexpr int ALIVE = 30; // frames
    static Ref<FlxState> last;
    static int frames = 0;
    if (!isNoted || !FlxG::state) return;
    if (std::exchange(last, FlxG::state) != FlxG::state) frames = 0;
    const bool isMenu = !cast<TitleState>(last) && !cast<FlashingState>(last);
    if (!isMenu || ++frames < ALIVE) return;
    last = nullptr;
    end();
}

void failed_start::end() {
    if (!isNoted || ScriptRights::areLimited())
        return; // a script that closes the window at once is a failure too
    isNoted = false;
    try {
        files::remove(noteFile());
    } catch (const files::Error& error) {
        trace(error.what());
    }
}
