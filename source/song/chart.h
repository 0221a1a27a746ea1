#pragma once

#include "prelude.h"
#include "runtime/fields.h"

// The shape of a chart: song/Song.h reads the files. Whatever has no name here stays in the records.

struct HIDDEN ChartNote : Array<> {
    ITEM(0, double, time); // milliseconds from the start of the song, here and everywhere in a chart
    ITEM(1, int, lane);    // 0 to 3: who sings the section; 4 to 7: the other one
    ITEM(2, double, hold); // length
    ITEM(3, Value, type);  // its name; in old charts its place in noteTypeList
};

struct HIDDEN ChartEvent : Array<> {
    ITEM(0, String, name);
    ITEM(1, String, value1);
    ITEM(2, String, value2);
};

struct HIDDEN ChartEvents : Array<> { // all that happens at one time
    ITEM(0, double, time);
    ITEM(1, Array<ChartEvent>, events);
};

struct HIDDEN ChartSection : Record {
    FIELD(Array<ChartNote>, sectionNotes);
    FIELD(double, sectionBeats, 4);
    FIELD(bool, mustHitSection); // the player sings
    FIELD(bool, gfSection);      // the girlfriend sings
    FIELD(bool, altAnim);
    FIELD(bool, changeBPM); // from here on the song has the tempo `bpm`
    FIELD(double, bpm);
};

struct HIDDEN ChartData : Record {
    using Record::Record;
    ChartData(const Record& record = {}) : Record(record) {}
    FIELD(String, song);
    FIELD(Array<ChartSection>, notes);
    FIELD(Array<ChartEvents>, events);
    FIELD(double, bpm, 100);
    FIELD(double, speed, 1);
    FIELD(bool, needsVoices);
    FIELD(bool, needsVoices2);
    FIELD(String, stage);
    FIELD(String, player1);
    FIELD(String, player2);
    FIELD(String, gfVersion);
    FIELD(String, arrowSkin);
    FIELD(String, splashSkin);
    FIELD(bool, validScore); // playing it counts
};
