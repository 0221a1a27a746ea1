/*
 * Declares the easing curves, stateless functions that turn the elapsed share of a time into a
 * share of the way. The macro writes out three forms per family, whose names must match those in
 * the definitions.
 */
#pragma once

#include "runtime/reflect.h"

namespace flixel::tweens {

#define EASES(family)                                                                                        \
    static double family##In(double t);                                                                      \
    static double family##Out(double t);                                                                     \
    static double family##InOut(double t)

// From 0 to 1, exactly 0 at 0 and exactly 1 at 1.
class FlxEase {
  public:
    // Passes times outside 0 to 1 through unchanged.
    static double linear(double t) { return t; }
    EASES(quad);
    EASES(cube);
    EASES(quart);
    EASES(quint);
    EASES(sine);
    EASES(circ);
    EASES(expo);
    EASES(back);
    EASES(elastic);
    EASES(bounce);
    EASES(smoothStep);
    EASES(smootherStep);
};

#undef EASES

} // namespace flixel::tweens
