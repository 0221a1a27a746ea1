/*
 * Lays the sections of a chart end to end in one pass, then converts between time and beats by
 * searching them. Starts and beats never decrease along the vector, which the binary search in
 * last() relies on; beatAt and timeOf count on from the section it finds.
 */
#include "song/section_times.h"

SectionTimes::SectionTimes(const ChartData& chart) {
    const Array<ChartSection> list = chart.notes;
    sections.reserve(list.length + 1);
    Section next{0, 0, chart.bpm > 0 ? chart.bpm : 100};
    for (int i = 0; i < list.length; ++i) {
        const ChartSection section = list[i];
        const bool exists = !section.isNull();
        // Set before the entry is stored, since a change already counts for its own section.
        if (exists && section.changeBPM && section.bpm > 0) next.tempo = section.bpm;
        sections.push_back(next);
        const double beats = exists ? section.sectionBeats : 0;
        // Written as a negation so that NaN is caught too. Such a section keeps its entry but has
        // no length.
        if (!(beats > 0 && beats <= MOST_BEATS)) continue; // a slip of the pen
        next.beat += beats;
        // 4 beats at tempo 120 last 4 * 60000 / 120 = 2000 milliseconds.
        next.start += beats * 60000 / next.tempo;
    }
    sections.push_back(next);
}

const SectionTimes::Section& SectionTimes::last(double Section::*place, double position) const {
    auto after =
        std::upper_bound(sections.begin(), sections.end(), position,
                         [=](double wanted, const Section& section) { return wanted < section.*place; });
    // The search finds the first section that begins later, so the one before it is wanted. Of
    // several that begin at the same place, the last counts.
    return after == sections.begin() ? sections.front() : after[-1];
}

double SectionTimes::beatAt(double time) const {
    const Section& section = last(&Section::start, time);
    return section.beat + (time - section.start) * section.tempo / 60000;
}

double SectionTimes::timeOf(double beat) const {
    const Section& section = last(&Section::beat, beat);
    return section.start + (beat - section.beat) * 60000 / section.tempo;
}
