#pragma once

#include "prelude.h"

// What a hit can earn.
class Rating : public Object {
  public:
    explicit Rating(String name);
    String name;
    String image;         // shown for the hit
    String counter;       // the field of the play state that counts the hits, as "sicks"
    int hitWindow = 0;    // the largest timing error, in milliseconds, from the preference of this name
    double ratingMod = 1; // weight in the accuracy
    int score = 400;
    bool noteSplash = true;

    void increase(int amount = 1); // the counter

    HIDDEN static Array<Ref<Rating>> all(); // the five of the game, best first
};
