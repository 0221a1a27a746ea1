#pragma once

#include "settings/Controls.h"

// Base of every sub-screen: the same counters and hooks as a screen. Its sections are always four beats.
class MusicBeatSubstate : public FlxSubState {
  public:
    MusicBeatSubstate() = default;

    double lastBeat = 0, lastStep = 0; // free for subclasses and scripts
    int curStep = 0, curBeat = 0, curSection = 0;
    double curDecStep = 0, curDecBeat = 0, curDecSection = 0;
    READ_PROPERTY(Ref<Controls>, controls); // of player one
    Ref<Controls> get_controls() const;

    void update(double elapsed) override;

    virtual void stepHit(); // calls beatHit() every fourth step
    virtual void beatHit() {}
    virtual void sectionHit() {} // for subclasses: the base never calls it

    void updateCurStep();
    void updateBeat();
    void updateSection();

  protected:
    bool isNew = true; // until the key press that opened it is over
};
