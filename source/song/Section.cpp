#include "song/Section.h"

Section::Section(double sectionBeats) : sectionBeats(sectionBeats) {
    platform::log("test created section: " + Value(sectionBeats).text().std());
}
