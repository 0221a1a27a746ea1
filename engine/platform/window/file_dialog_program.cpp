/*
 * Asks for a file by starting one of several desktop dialog programs and reading what it prints.
 * Opening tries the programs in order of preference, each with the arguments of its own family,
 * and keeps the first that starts. The owner then polls for the answer, which turns exit code and
 * output into an event.
 */
#include "platform/window/file_dialog_program.h"
#include "platform/files/files.h"
#include "platform/log.h"

#include <algorithm>
#include <cstdlib>
#include <stdexcept>
#include <string_view>

namespace platform {

using Words = std::vector<std::string>;

static Words gnomeWords(const FileQuestion& question, const std::string& place, bool saves) {
    Words words = {"--file-selection", "--filename=" + place};
    if (saves) words.insert(words.end(), {"--save", "--confirm-overwrite"});
    if (!question.ending.empty()) words.push_back("--file-filter=*." + question.ending);
    return words;
}

static Words kdeWords(const FileQuestion& question, const std::string& place, bool saves) {
    // The filter is a plain word behind the path here, so it is given even without an ending, as
    // "*".
    return {saves ? "--getsavefilename" : "--getopenfilename", place,
            question.ending.empty() ? "*" : "*." + question.ending};
}

std::unique_ptr<FileDialogProgram> FileDialogProgram::open(const FileQuestion& question, bool saves) {
    struct Program {
        const char* name;
        Words (*words)(const FileQuestion&, const std::string& place, bool saves);
    };
    std::vector<Program> programs = {{"zenity", gnomeWords}, {"qarma", gnomeWords}, {"kdialog", kdeWords}};
    const char* desktop = std::getenv("XDG_CURRENT_DESKTOP");
    // The variable may list several names, hence the search. On KDE the reversed order tries
    // kdialog first.
    if (desktop && std::string_view(desktop).find("KDE") != std::string_view::npos)
        std::ranges::reverse(programs);

    setenv("CHARSET", "UTF-8", true); // zenity answers "T?l?chargements" where the locale has no such letters
    // A full path, so that no name can be taken for an option.
    const std::string place = files::fullPath(question.folder) + "/" + question.name;
    for (const Program& program : programs) try {
            // The constructor is private, out of reach of std::make_unique. Only a
            // std::runtime_error leads on to the next program; other exceptions leave the
            // function.
            return std::unique_ptr<FileDialogProgram>(new FileDialogProgram(
                std::make_unique<ChildProcess>(program.name, program.words(question, place, saves), true)));
        } catch (const std::runtime_error&) { // not installed
        }
    return nullptr;
}

FileDialogProgram::~FileDialogProgram() { program->kill(); }

std::optional<Event> FileDialogProgram::answer() {
    constexpr int chosen = 0, cancelled = 1;
    // Asked first so that polling doesn't wait for the player.
    if (!program->hasEnded()) return std::nullopt;
    const int code = program->wait();
    std::string path = code == chosen ? program->output() : "";
    while (path.ends_with('\n')) path.pop_back();
    // Cancelling is no failure: it gives code 0 with an empty path, while any exit code but 0 and
    // 1 gives code 1.
    const bool failed = code != chosen && code != cancelled;
    if (failed) log("The file dialog ended with code " + std::to_string(code));
    return Event{.kind = EventKind::fileAnswer, .code = failed, .text = path};
}

} // namespace platform
