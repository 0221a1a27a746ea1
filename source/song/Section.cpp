/*
 * Makes a chart section from its beats and traces each creation.
 */
#include "song/Section.h"

Section::Section(double sectionBeats) : sectionBeats(sectionBeats) {
    trace("test created section: "_s + sectionBeats);
}
