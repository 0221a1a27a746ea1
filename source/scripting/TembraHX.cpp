/*
 * Loads a script from a file or a given text, runs it once from top to bottom, and then lets the
 * game call its functions. Before anything runs, the code is searched for listed fragments and the
 * player is asked about the lines that hold them. `loaded` is set only after a complete first run,
 * and runFunc() and execute() do nothing without it. What the running code raises is caught here
 * and reported, so a broken script doesn't take the game down.
 */
#include "scripting/TembraHX.h"

#include "lime/app/Application.h"
#include "runtime/script_call.h"
#include "runtime/script_rights.h"
#include "runtime/std/File.h"
#include "runtime/std/Process.h"
#include "scripting/haxe_presets.h"
#include "shell/WinAPI.h"
#include "song/PlaySession.h"

using hscript::Interp;
using hscript::Parser;
using hscript::Program;

namespace kavo {

// ---- before the code runs ----

static const Array<String> ALWAYS_SUSPICIOUS = {
    "@:privateAccess", "ClientPrefs.aspectRatio", "Highscore", "Process", "Sys.command", "Reflect"};
// A copy, so that changes to this public list leave the fixed one as it is.
Array<String> TembraHX::possiblyMaliciousCode = ALWAYS_SUSPICIOUS.copy();

static Array<String> suspiciousLines(const String& code) {
    // Both lists count: fragments added to the public one are searched for, and fixed ones removed
    // from it are put back. The check for duplicates keeps a line from being listed twice for the
    // same fragment.
    Array<String> fragments = TembraHX::possiblyMaliciousCode.copy();
    for (const String& fragment : ALWAYS_SUSPICIOUS)
        if (!fragments.contains(fragment)) fragments.push(fragment);

    Array<String> found;
    int number = 0;
    // This is a plain text search, so a fragment inside a comment or a string counts too. A line
    // with two different fragments is listed once for each.
    for (const String& line : code.split("\n")) {
        ++number;
        for (const String& fragment : fragments)
            if (line.contains(fragment.view())) found.push("Line "_s + number + ": " + line);
    }
    return found;
}

static bool isAllowedByPlayer(const Array<String>& lines) {
    const String question = "Th"_s + (lines.length == 1 ? "is line" : "ese lines") +
                            " of code are potentially malicious:\n\n" + lines.join("\n") +
                            "\n\nWould you like to continue executing the script?";
    return WinAPI::messageBoxYN(question, "Potentially malicious code detected");
}

static bool mayStart(const String& command) {
    constexpr int LONGEST = 800; // all of it has to be in sight
    if (command.length > LONGEST) return false;
    // Line breaks are shown as the two characters \n, so the command can't spread over many lines
    // of the window.
    return WinAPI::messageBoxYN(
        "A mod wants to start this program:\n\n" + command.replace("\n", "\\n") + "\n\nMay it?", "A program");
}

static String readFile(const String& path) {
    try {
        return sys::io::File::getContent(path);
    } catch (const Error& error) {
        trace("The script " + path + " can't be read: " + error.message);
        // Null means unreadable, and open() then stops without an interpreter. An empty file gives
        // an empty text, which still runs.
        return nullptr;
    }
}

TembraHX::TembraHX(String path, Function primer, int type) : scriptName(path), scriptType(type) {
    build([&] { open(primer); });
}

void TembraHX::open(const Function& primer) {
    // With type 1 the "path" is the code itself.
    const String code = scriptType == 1 ? scriptName : readFile(scriptName);
    if (code.isNull()) return;
    const Array<String> suspicious = suspiciousLines(code);
    // Without suspicious lines nobody is asked and this stays false, so such a script runs with
    // ordinary rights.
    const bool isAllowed = suspicious.length && isAllowedByPlayer(suspicious);
    if (suspicious.length && !isAllowed) {
        destroy();
        return;
    }

    interp = make<Interp>();
    interp->handleErrors(Function(this, [this](Value error) { showFailure(error.text()); }));
    // Presets come first, so that the primer can replace them; both come before the code, whose
    // top level may already use them.
    presetForScripts(*this);
    primer(this);
    sys::io::Process::playerAllows = mayStart;
    if (isAllowed) interp->allowPrograms();
    const std::string* home = scriptType == 1 ? nullptr : platform::files::homeOf(scriptName.view());
    // The answer is about this code, whichever other script has asked for it to run.
    const ScriptRights rights({isAllowed ? ScriptRights::Of::AllowedScript : ScriptRights::Of::Script, home},
                              isAllowed);
    // Has to run while `rights` is still in scope.
    start(code);
}

// ---- running ----

void TembraHX::start(const String& code) {
    const Ref<Program> program = parse(code);
    if (!program) return;
    try {
        interp->execute(program);
        // If the first run fails, this stays false and later hooks are skipped, though get() and
        // set() still reach what was defined until then.
        loaded = true;
        trace("haxe file loaded successfully: " + scriptName);
    } catch (const std::exception& error) {
        // Comes before showFailure(), which may destroy the script and with it the name and line
        // printed here.
        traace(error.what());
        showFailure(error.what());
    }
}

Value TembraHX::runFunc(String name, Array<> args) {
    if (!loaded) return nullptr;
    try {
        return interp->callMethod(name, args);
    } catch (const std::exception& error) {
        showFailure(error.what());
        return nullptr;
    }
}

Value TembraHX::execute(String code) {
    if (!loaded) return nullptr;
    const Ref<Program> program = parse(code);
    if (!program) return nullptr;
    // The code shares the script's variables but not the player's consent: even in an allowed
    // script it runs with ordinary rights. Its failures are only traced; they open no window and
    // don't set `hasFailed`.
    const ScriptRights rights(ScriptRights::Of::Script); // nobody was asked about this code
    try {
        return interp->execute(program);
    } catch (const std::exception& error) {
        trace(scriptName + ", line " + line() + ": " + error.what());
        return nullptr;
    }
}

void TembraHX::destroy() {
    if (interp) interp->destroy();
    // The other methods take a null interpreter as the sign of an ended script: get() gives null,
    // set() and remove() do nothing, and line() gives 0. A second destroy() does no harm.
    interp = nullptr;
    scriptName = nullptr;
    loaded = false;
}

int TembraHX::line() const { return interp ? interp->posInfos()["lineNumber"].toInt() : 0; }

void TembraHX::traace(String text) { println(scriptName + ":" + line() + ": " + text); }

// ---- variables ----

Value TembraHX::get(String name) const { return interp ? interp->variables[name] : Value(); }

void TembraHX::set(String name, Value value) {
    if (interp) interp->variables.set(name, value);
}

void TembraHX::remove(String name) {
    if (interp) interp->variables.remove(name);
}

bool TembraHX::interpVarExists(String name) const { return interp && interp->variables.exists(name); }

Record TembraHX::_dynamicify(Map<String> map) {
    Record fields;
    for (const String& name : map.keys()) fields.set(name, map[name]);
    return fields;
}

// ---- telling what is wrong ----

// A report raised as an error.
static Ref<Program> parseOrRaise(const String& code, const String& file, const String& what) {
    // Each parse has a parser of its own, so the line in the report belongs to this code.
    const Ref<Parser> parser = make<Parser>();
    parser->allowTypes = parser->allowMetadata = true;
    try {
        return parser->parseString(code, file);
    } catch (const Error& error) {
        raise("Failed to parse " + what + ".\r\n" + error.message + " at " + parser->line);
    }
}

static void alert(const String& report, const String& title = nullptr) {
    lime::app::Application::current->window->alert(report, title);
}

Ref<Program> TembraHX::getExprFromString(String code, bool critical, String path) {
    if (code.isNull()) return nullptr;
    const String what = path.isNull() ? "the given code"_s : "the file located at \"" + path + "\"";
    try {
        return parseOrRaise(code, path.isNull() ? "script"_s : path, what);
    } catch (const Error& report) {
        // In fullscreen no window is opened, and the report is only traced.
        if (critical && !FlxG::get_fullscreen()) alert(report.message);
        trace(report.message);
        // Only code without a path that isn't critical passes the error on; in the other cases the
        // caller has to check for null.
        if (path.isNull() && !critical) throw;
        return nullptr;
    }
}

Ref<Program> TembraHX::parse(const String& code) {
    try {
        return parseOrRaise(code, scriptName, "the given code");
    } catch (const Error& report) {
        trace(report.message);
        // Windowed, the report gets a window; in fullscreen during a song it becomes a red line on
        // the screen; elsewhere in fullscreen it is only traced.
        if (!FlxG::get_fullscreen()) showOnce(report.message);
        else if (PlaySession::inPlayState)
            PlaySession::answers.show(report.message.replace("\r\n", " "), FlxColor::RED);
        return nullptr;
    }
}

void TembraHX::showFailure(const String& error) {
    // Set before the early return, so a script that ignores its errors still counts as failed.
    // Final errors are reported even then.
    hasFailed = true;
    const bool isFinal = ScriptCall::isFinal(error);
    if (ignoreErrors && !isFinal) return;
    // Put together before destroy(), which clears the name and the line.
    const String report = "Error with script: " + scriptName + " at line " + line() + ":\n" + error;
    trace(report);
    showOnce(report, "Haxe script error");
    if (isFinal) destroy(); // or it would keep the game waiting again in the next frame
}

// A hook can fail sixty times a second, and with another text each time.
void TembraHX::showOnce(const String& report, const String& title) {
    constexpr int MOST_WINDOWS = 5;
    // The reports A, B, A open two windows. After five different ones no more open for this
    // script, while showFailure() and parse() go on tracing.
    if (shown.length == MOST_WINDOWS || shown.contains(report)) return;
    shown.push(report);
    alert(report, title);
}

} // namespace kavo
