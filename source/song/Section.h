#pragma once

#include "prelude.h"

// A section of a chart, for scripts that make one. Charts themselves hold records with these fields.
class Section : public Object {
  public:
    static constexpr int COPYCAT = 0; // typeOfSection

    explicit Section(double sectionBeats = 4);
    Array<> sectionNotes;
    double sectionBeats;
    int typeOfSection = COPYCAT;
    bool mustHitSection = true, gfSection = false;
};
