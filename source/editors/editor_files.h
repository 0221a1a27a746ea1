#pragma once

#include "prelude.h"

#include <functional>

// How every editor saves and loads its file. The player chooses the place, in a dialog that begins where the
// game looks for files of the kind: `folder` is "weeks" or "images/menucharacters", in the mod that was
// chosen in the hub. What goes wrong is told on the screen, and the work stays as it is.
namespace editors {

// whenSaved(name, path), the name without its ending.
void saveRecord(const Record& record, const String& folder, const String& proposedName,
                Function whenSaved = nullptr);

// Without `indent` on one line. Other programs read such files too, and some take no bare control characters.
String jsonText(const Record& record, const String& indent = nullptr);

// `take` gets what was read, and the file's name without its ending. It gives false when the record isn't of
// its kind, and has changed nothing then.
void loadRecord(const String& folder, std::function<bool(const Record& record, const String& name)> take);

// Nobody loses work unasked. An editor tells which record it changes from now on, as it is when nothing is
// lost with it; what loadRecord() reads counts by itself. Null: none.
void beginWork(const Record& record);
// Goes on when that record is as it was begun or saved last, or else when the player says so.
void leaveWork(Function goOn);

// A file name made of what somebody typed: without folders, and never empty.
String fileNameFor(const String& typed, const String& otherwise);

// For the line at the foot of the screen.
void tell(const String& line);

// The text, less a "v" at its end, with the clipboard's behind it in one line.
String withClipboard(const String& text);

} // namespace editors
