#include "ApplicationMain.h"
#include "crash_report.h"

#include "platform/fault_handler.h"
#include "platform/files/files.h"
#include "platform/window/sdl_host.h"
#include "runtime/std/Sys.h"

#include <csignal>
#include <filesystem>
#include <sys/resource.h>
#include <unistd.h>

// Asks laptops with two graphics processors for the faster one.
extern "C" {
[[gnu::used, gnu::visibility("default")]] int NvOptimusEnablement = 1;
[[gnu::used, gnu::visibility("default")]] int AmdPowerXpressRequestHighPerformance = 1;
}

static void onFault(const char* reason, const platform::Backtrace& stack) {
    alarm(0); // the message may stand as long as the player likes
    endWithCrashReport(reason, stack);
}

// The folder with the game's content: this one, the program's own, or the one that both lie in. Other programs have
// "assets" too.
static bool enterGameFolder() {
    for (const std::string& folder : {std::string("."), platform::files::programFolder(),
                                      platform::files::programFolder() + "/.."}) {
        if (!platform::files::isDirectory(folder + "/assets/weeks")) continue;
        std::filesystem::current_path(folder);
        return true;
    }
    return false;
}

// An error before the game can report any itself.
static int failToStart(const char* error) {
    platform::host().alert(error, "Error");
    return -1;
}

// Sounds, pictures and saves must find a free place, however many files scripts hold open.
static void allowManyFiles() {
    rlimit files;
    if (getrlimit(RLIMIT_NOFILE, &files) != 0) return;
    files.rlim_cur = files.rlim_max;
    setrlimit(RLIMIT_NOFILE, &files);
}

// Whoever closes the terminal closes the game that it started, unless nohup has it ignore that.
static void closeWithTerminal() {
    if (std::signal(SIGHUP, [](int) { std::raise(SIGTERM); }) == SIG_IGN) std::signal(SIGHUP, SIG_IGN);
}

int main(int count, char** arguments) {
    allowManyFiles();
    closeWithTerminal();
    for (int i = 1; i < count; ++i) Sys::arguments.push(arguments[i]);
    platform::SdlHost host;
    platform::setHost(&host);
    if (!enterGameFolder())
        return failToStart("The folder \"assets\" is missing. It belongs beside the game's program.");
    platform::setFaultHandler(onFault);
    try {
        ApplicationMain::main();
        return 0;
    } catch (const std::exception& error) {
        return failToStart(error.what());
    }
}
