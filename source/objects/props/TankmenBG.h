#pragma once

#include "prelude.h"

// A tin soldier who runs through the background until the girlfriend's shot hits him on the beat.
class TankmenBG : public FlxSprite {
  public:
    TankmenBG(double x = 0, double y = 0, bool facingRight = false);

    inline static Array<> animationNotes; // the shots: [milliseconds, lane, …], by time
    double tankSpeed = 0.7;               // pixels a millisecond
    double endingOffset = 0;              // how far from his mark he is hit
    bool goingRight;
    double strumTime = 0; // when he is hit, in ms of the song

    void resetShit(double x, double y, bool goingRight); // for another run
    void update(double elapsed) override;
};
