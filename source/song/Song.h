#pragma once

#include "song/chart.h"

// Where a chart belongs. Whoever has the chart finds it, see Song::originOf().
struct HIDDEN ChartOrigin : Record {
    FIELD(String, file);          // "data/tutorial/tutorial-hard.json"; null for one that has none yet
    FIELD(String, titleThere);    // which needn't be the folder's name
    FIELD(String, mod);           // "" for mods/ itself; null: the current one, whichever that is
    FIELD(Array<String>, copies); // see editors/charting/ChartCopies.h
};

// Charts: "data/dad-battle/dad-battle-hard.json" is one song on one difficulty.
//
// A loaded chart is the record of its file. Every chart has "song", "bpm", "speed" and "notes" (sections,
// each with its list "sectionNotes") and "events"; all else may
// be missing, and keys that nobody knows stay in it.
//   note  [milliseconds, lane 0 to 7, length of the hold, type]
//   event [milliseconds, [[name, value 1, value 2], …]]
class Song : public Object {
  public:
    // Raises an error that names the file when there is no chart or when it can't be read, and then changes
    // nothing. Else the asset folder of the chart's stage is the one for the next screen.
    static Record loadFromJson(const String& name, const String& folder);
    // For playing and for editing a song: what is raised is a sentence for the player. A song without music
    // can't be played.
    HIDDEN static Record loadToPlay(const String& song, int difficulty);
    HIDDEN static Record loadToEdit(const String& song, int difficulty);
    HIDDEN static Record read(const String& name, const String& folder); // the same for whatever isn't played
    HIDDEN inline static String leftOut = ""; // of the file that was read last: what made no sense, in words
    HIDDEN static ChartOrigin originOf(const Record& chart);

    static Record parseJSONshit(const String& text); // the chart in a text, as it stands there
    static void onLoadJson(Record chart);            // brings an old chart into the present form

    // The fields of a chart, for scripts that make one.
    Song(String song, Array<> notes, double bpm);
    String song;
    Array<> notes, events = nullptr;
    double bpm;
    bool needsVoices = true, needsVoices2 = false;
    String arrowSkin, splashSkin;
    double speed = 1;
    String stage;
    String player1 = "bf", player2 = "dad", gfVersion = "gf";
};
