/*
 * Lets the player choose a file to write or pick, and reports the outcome as events. A call hands
 * the dialog a question and a callback; the callback stores the chosen path, writes the text when
 * saving, and dispatches one event. The fields are filled before the event goes out, so listeners
 * can read them.
 */
#include "openfl/net/FileReference.h"

#include "lime/ui/FileDialog.h"
#include "platform/files/files.h"

#include <filesystem>

namespace openfl::net {

using events::Event;
using lime::ui::FileDialog;
using Outcome = FileDialog::Outcome;

void FileReference::tell(const char* event) { dispatchEvent(make<Event>(event)); }

void FileReference::take(const std::string& path) {
    __path = path;
    name = std::filesystem::path(path).filename().string();
}

void FileReference::save(Value text, String defaultFileName) {
    // The name alone: the folder, which dialogs hardly show, isn't for scripts to choose.
    const std::filesystem::path proposed = std::filesystem::path(defaultFileName.std()).filename();
    // The extension comes with its dot, which the question leaves out: "song.json" gives ".json",
    // then "json".
    const std::string ending = proposed.extension().string();
    const platform::FileQuestion question{folder.std(), proposed.string(),
                                          ending.empty() ? "" : ending.substr(1)};
    // The callback holds a reference to this object, which keeps it alive until the dialog
    // answers.
    FileDialog::save(question,
                     [self = Ref<FileReference>(this), text](Outcome outcome, const std::string& path) {
                         if (outcome != Outcome::chosen)
                             return self->tell(outcome == Outcome::failed ? Event::IO_ERROR : Event::CANCEL);
                         // Set before writing, so name and path tell the chosen place even after
                         // "ioError".
                         self->take(path);
                         try {
                             platform::files::write(path, text.text().view(), platform::files::Sync::Yes);
                         } catch (const platform::files::Error& error) {
                             self->problem = error.what();
                             return self->tell(Event::IO_ERROR);
                         }
                         self->tell(Event::COMPLETE);
                     });
}

bool FileReference::browse(Array<Ref<FileFilter>> filters) {
    std::string ending;
    // Of "*.png;*.jpg" this leaves "png"; "*.*" leaves "*", which goes on as an empty ending.
    if (!filters.isNull() && filters.length > 0 && filters[0])
        ending = filters[0]->extension.split(";")[0].replace("*.", "").std();
    FileDialog::open({folder.std(), "", ending == "*" ? "" : ending},
                     [self = Ref<FileReference>(this)](Outcome outcome, const std::string& path) {
                         if (outcome == Outcome::chosen) self->take(path);
                         self->tell(outcome == Outcome::chosen   ? Event::SELECT
                                    : outcome == Outcome::failed ? Event::IO_ERROR
                                                                 : Event::CANCEL);
                     });
    // Says nothing of the player's choice, which comes as an event.
    return true;
}

} // namespace openfl::net
