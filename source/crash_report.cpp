#include "crash_report.h"

#include "editors/ChartingState.h"
#include "lime/app/Application.h"
#include "platform/child_process.h"
#include "platform/files/files.h"
#include "runtime/saves.h"
#include "runtime/script_rights.h"
#include "runtime/std/Date.h"
#include "runtime/std/Sys.h"
#include "shell/project_page.h"

static constexpr char CRASH_DIALOG[] = "CrashDialog.exe"; // shows the report, if somebody put it there

static String describe(const String& error, const platform::Backtrace& stack) {
    std::string text;
    for (const platform::SourceLine& line : stack.lines()) text += platform::toText(line) + "\n";
    text += "\nUncaught Error: " + error.std();
    if (*PROJECT_PAGE) text += std::string("\nPlease report this error to the GitHub page: ") + PROJECT_PAGE;
    return text;
}

// Gives the path of the report, null when it can't be written.
static String write(const String& text) {
    const String time = DateTools::format(Date::now(), "%Y-%m-%d_%H'%M'%S");
    String path = "./crash/KavoEngine_" + time + ".txt";
    try {
        platform::files::createFolder("./crash");
        platform::files::write(path.view(), text.std() + "\n");
        Sys::println("Crash dump saved in " + path.substr(2));
        return path;
    } catch (const std::exception& problem) {
        Sys::println("No crash dump could be saved: "_s + problem.what());
        return nullptr;
    }
}

static bool startDialog(const String& report) {
    if (report.isNull() || !platform::files::exists(CRASH_DIALOG)) return false;
    Sys::println("Found crash dialog: "_s + CRASH_DIALOG);
    try {
        platform::ChildProcess("./"_s.std() + CRASH_DIALOG, {report.std()});
        return true;
    } catch (const std::exception& problem) {
        Sys::println("It can't be started: "_s + problem.what());
        return false;
    }
}

// After a fault, of which nobody has told the editor. It may not even be open yet.
static void keepChart() {
    const Ref<editors::ChartingState> editor = cast<editors::ChartingState>(FlxG::state);
    if (!editor) return;
    try {
        editor->autosaveSong();
        saves::finish();
    } catch (const std::exception& problem) {
        Sys::println("The chart can't be kept: "_s + problem.what());
    }
}

void endWithCrashReport(const String& error, const platform::Backtrace& stack) {
    const GameRights rights; // a script may be running
    const String text = describe(error, stack);
    Sys::println(text);
    const String report = write(text);
    saves::finish(); // the player may leave the message standing
    keepChart();
    if (!startDialog(report)) {
        Sys::println("No crash dialog found! Making a simple alert instead...");
        platform::host().alert(text.std(), "Error!"); // however many boxes there have been
    }
    Sys::exit(1);
}
