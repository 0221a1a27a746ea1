#pragma once

#include "song/chart.h"

#include <vector>

// Where the sections of a chart lie in the song, under its tempo changes: one section after the other, each
// as long as its beats are at the tempo that counts there. Made anew when a chart has changed.
class SectionTimes {
  public:
    explicit SectionTimes(const ChartData& chart = {});

    int count() const { return int(sections.size()) - 1; }
    double start(int section) const { return at(section).start; } // milliseconds; past the last: the end
    double end() const { return sections.back().start; }
    double tempo(int section) const { return at(section).tempo; }
    double stepLength(int section) const { return 15000 / tempo(section); }
    // Some tools write whole milliseconds. A note on the first beat may seem to lie a breath before it.
    bool holds(int section, double time) const {
        return time >= start(section) - ROUNDING && time < start(section + 1) - ROUNDING;
    }

    int sectionAt(double time) const { // the first or the end for times outside
        return int(&last(&Section::start, time + ROUNDING) - sections.data());
    }

    // Beats of the whole song; both go on before its start and after its end.
    double beatAt(double time) const;
    double timeOf(double beat) const;

    static constexpr double ROUNDING = 0.999; // of a time that was cut to whole milliseconds
    static constexpr double MOST_BEATS = 100'000;

  private:
    struct Section {
        double start, beat, tempo;
    };
    const Section& at(int section) const { return sections[std::clamp(section, 0, count())]; }
    const Section& last(double Section::*place, double position) const; // that begins there or before

    std::vector<Section> sections; // and the end of the song
};
