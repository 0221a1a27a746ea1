#pragma once

#include "prelude.h"

#include <functional>

// How every editor saves and loads its file. The player chooses the place, in a dialog that begins where the
// game looks for files of the kind: `folder` is "weeks" or "images/menucharacters", in the mod that was
// chosen in the hub. What goes wrong is told on the screen, and the work stays as it is.
namespace editors {

// ---- work ----
// The record that a screen changes, with the file to which it goes back. It ends with its screen, and nobody
// loses it unasked: it has changed when it isn't as it was shown first or saved last.

// A new record, for a file that is there or not yet. Nothing changes when another page of an editor goes on with
// the same one.
void beginWork(const Record& record, const String& path = nullptr);

// Gets what was read, and the file's name without its ending. Gives false when the record isn't of the
// editor's kind, and has changed nothing then.
using Show = std::function<bool(const Record& record, const String& name)>;
void openFile(const String& path, Show show);
void chooseFile(const String& folder, Show show); // in a dialog

// `file` is the record, with whatever an editor adds for other readers. whenSaved(name, path), the name without
// its ending.
void saveWork(const Record& file, const String& folder, const String& proposedName,
              Function whenSaved = nullptr);
String pathOfWork();                        // null while there is no file
String nameOfWork(const String& otherwise); // of its file; another picture makes it another work
void leaveWork(Function goOn);              // at once when nothing is lost, or else when the player says so

// For a screen that keeps its work in a way of its own.
void askUnless(std::function<bool()> isSaved);

// ---- other files ----

// For records that aren't the screen's work.
void saveRecord(const Record& record, const String& folder, const String& proposedName,
                Function whenSaved = nullptr);

// Without `indent` on one line. Other programs read such files too, and some take no bare control characters.
String jsonText(const Record& record, const String& indent = nullptr);

// A file name made of what somebody typed: without folders, and never empty.
String fileNameFor(const String& typed, const String& otherwise);

// For the line at the foot of the screen.
void tell(const String& line);

// The text, less a "v" at its end, with the clipboard's behind it in one line.
String withClipboard(const String& text);

} // namespace editors
