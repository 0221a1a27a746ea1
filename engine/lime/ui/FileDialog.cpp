/*
 * Puts a question for a file to the player and carries the outcome back. ask() stores question and
 * answer, then tries the host's dialog, then showOwn, and otherwise fails at once. The outcome
 * comes in through deliver(), which may complete the path or ask again.
 */
#include "lime/ui/FileDialog.h"

#include "lime/app/Application.h"
#include "platform/files/files.h"
#include "runtime/script_rights.h"

namespace lime::ui {

void FileDialog::ask(const platform::FileQuestion& question, bool saves, Answer answer) {
    GameRights rights; // whoever asks, it is the player who looks around
    if (waiting) deliver(Outcome::cancelled, "");
    asked = question;
    asksForNew = saves;
    waiting = answer;
    app::Application::current->mixer().setPaused(true);
    if (platform::host().askForFile(question, saves)) return;
    if (showOwn) showOwn(question, saves);
    else deliver(Outcome::failed, "");
}

void FileDialog::deliver(Outcome outcome, const std::string& chosen) {
    if (!waiting) return;
    // Emptied first, so that an answer which opens another question isn't itself ended as
    // cancelled.
    Answer answer = std::exchange(waiting, nullptr);
    app::Application::current->mixer().setPaused(false);
    std::string path = chosen;
    // With the ending "ogg", "song" becomes "song.ogg"; an empty ending gives "." and leaves the
    // path as it is.
    if (const std::string ending = "." + asked.ending;
        outcome == Outcome::chosen && asksForNew && ending != "." && !path.ends_with(ending)) {
        // The dialog knew only the name without its ending.
        path += ending;
        const bool mayReplace =
            !platform::files::exists(path) ||
            app::Application::current->window->ask(path + " exists already. Replace it?", "Save");
        if (!mayReplace) return ask(platform::FileQuestion(asked), true, answer);
    }
    answer(outcome, path);
}

} // namespace lime::ui
