#pragma once

#include "objects/Character.h"

// The player's character: mirrored, dances again when the play state says so, and can die.
class Boyfriend : public Character {
  public:
    Boyfriend(double x, double y, String character = "bf") : Character(x, y, character, true) {}
    bool startedDeath = false; // after "firstDeath" comes "deathLoop"
    void update(double elapsed) override;
};
