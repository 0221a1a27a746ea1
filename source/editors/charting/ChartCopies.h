#pragma once

#include "flixel/util/FlxSave.h"
#include "song/Song.h"

namespace editors {

// Nobody loses a chart. What was changed in the editor and isn't saved is kept as a copy: before the chart is tried
// out or played, before much of it is cleared, when another chart takes its place, and however the editor ends. No
// copy replaces another: of one piece of work the last three stay until it is saved in its file, and the oldest go
// only when all take too much room.
//
// The copies have a save slot of their own. Each holds where its chart belongs, so that it goes back to its file in
// its mod. The newest one is in the main save too, under "autosave".
class HIDDEN ChartCopies {
  public:
    void begin(const ChartData& chart); // as it is now, nothing has changed
    void end();

    void keep();                  // so that there is a copy of it as it is
    bool keepChanges();           // false when there are none
    size_t state() const;         // a hash of the chart as it is
    void noteSaved(size_t saved); // the chart as it was then, in its file

    // The chart as it was before its last changes; without any, the next older copy, and after the oldest the newest.
    // What this one replaces is kept. Null when there is no copy.
    Record former();
    // For a chart without copies of its own: the title of the one that former() gives. Null when there is none, or when
    // it was told last.
    String otherWork() const;

  private:
    struct Copy;
    void write(bool isWork);
    Array<String> newestFirst() const; // names of copies
    String nearestOther() const;       // null: there is none
    Copy copyOf(const String& name) const;

    ChartData chart{nullptr};
    size_t known = 0; // its state when it was opened, kept or saved last
    Ref<FlxSave> slot;
    Function whenEnded;
};

} // namespace editors
