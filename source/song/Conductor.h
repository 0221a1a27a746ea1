#pragma once

#include "song/Rating.h"

// From here on the song has another tempo. Scripts see a record.
struct HIDDEN TempoChange {
    int stepTime = 0;
    double songTime = 0;
    double bpm = 0;
    double stepCrochet = 0;

    operator Value() const;
};
template <> struct From<TempoChange> { static TempoChange value(const Value& value); };

// The song clock. Times are milliseconds; a beat has four steps, and both may have fractions.
class Conductor {
  public:
    inline static double bpm = 100;
    inline static double crochet = 60 / bpm * 1000; // length of a beat
    inline static double stepCrochet = crochet / 4;
    inline static double songPosition = 0; // whoever plays the music moves it
    inline static double lastSongPos = 0;  // in the frame before
    inline static double offset = 0;
    inline static double safeZoneOffset = 10. / 60 * 1000; // how early or late a note can be hit

    // Of the chart. Its first tempo is no change: before the first one the present tempo counts.
    inline static Array<TempoChange> bpmChangeMap;

    static void changeBPM(double newBpm);
    static void mapBPMChanges(Record song);
    // For music without a chart: forgets the changes of the last song.
    HIDDEN static void setFixedTempo(double bpm);

    static double calculateCrochet(double bpm) { return 60 / bpm * 1000; }
    static double getCrotchetAtTime(double time) { return getBPMFromSeconds(time).stepCrochet * 4; }
    static double getSectionBeats(Record song, int section);
    HIDDEN static int stepsOf(double sectionBeats);    // none for less than an eighth of a beat
    static TempoChange getBPMFromSeconds(double time); // the one in effect at a time in ms
    static TempoChange getBPMFromStep(double step);
    static double getStep(double time);
    static double getStepRounded(double time); // the time since the last tempo change is cut to whole ms
    static double getBeat(double time) { return getStep(time) / 4; }
    static int getBeatRounded(double time) { return wholeNumber(std::floor(getStepRounded(time) / 4)); }
    static double beatToSeconds(double beat); // in ms too

    // The rating of the running song for a timing error, the last one for all that no better one takes.
    static Ref<Rating> judgeNote(const Value& note, double diff = 0);
};
