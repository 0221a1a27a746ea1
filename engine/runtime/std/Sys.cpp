/*
 * Gives access to the working folder, environment, clock, output and programs of the system. With
 * limited rights the environment looks empty, and exit() calls a hook before it ends the game.
 */
#include "runtime/std/Sys.h"

#include "platform/host.h"
#include "platform/log.h"
#include "runtime/saves.h"
#include "runtime/script_call.h"
#include "runtime/script_rights.h"
#include "runtime/std/Process.h"

#include <cstdlib>
#include <filesystem>

extern char** environ;

String Sys::getCwd() { return std::filesystem::current_path().string(); }

// Other programs keep passwords there, which no script needs.
Value Sys::getEnv(const String& name) {
    return ScriptRights::areLimited() ? nullptr : std::getenv(name.c_str());
}

Map<String, String> Sys::environment() {
    Map<String, String> result;
    if (ScriptRights::areLimited()) return result;
    for (char** entry = environ; *entry; ++entry) {
        std::string_view line = *entry;
        size_t split = line.find('=');
        // The first "=" alone splits the line: "A=b=c" gives "A" and "b=c".
        if (split != line.npos) result.set(line.substr(0, split), line.substr(split + 1));
    }
    return result;
}

// A copy, so that a caller's changes don't reach the stored list.
Array<String> Sys::args() { return arguments.copy(); }

void Sys::sleep(double seconds) { ScriptCall::sleep(seconds); }

double Sys::time() { return double(platform::host().date()) / 1e6; }

void Sys::write(const Value& text, std::string_view end) {
    std::string line = text.text().std().append(end);
    // `line` has its end already, so text and line break are counted, and dropped, together.
    if (!platform::hasRoomInLog(line.size())) return;
    std::fwrite(line.data(), 1, line.size(), stdout);
    std::fflush(stdout);
}

int Sys::command(const String& program, const Array<String>& arguments) {
    // Goes through the constructor of Process, so its checks of rights and consent apply here too.
    return make<sys::io::Process>(program, arguments)->exitCode();
}

void Sys::exit(int code) {
    if (ScriptRights::areLimited()) scriptExits();
    // _Exit() runs no exit handlers or static destructors, so the saves and the buffered output
    // must be finished before it.
    saves::finish();
    std::fflush(nullptr);
    std::_Exit(code);
}
