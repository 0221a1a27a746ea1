/*
 * Derives the easing functions from one inward curve per family. The templates easeIn, easeOut and
 * easeInOut fix the end values, mirror the curve or join two halves, and the EASES macro turns
 * each family into its three public functions. The two step families go the other way: they start
 * from a whole S-curve and cut the in and out forms from it.
 */
#include "flixel/tweens/FlxEase.h"

#include <cmath>
#include <numbers>

namespace flixel::tweens {

using std::numbers::pi;

// The way in; the way out is its mirror, and there and back is half of each.
static double quad(double t) { return t * t; }
static double cube(double t) { return t * t * t; }
static double quart(double t) { return t * t * t * t; }
static double quint(double t) { return t * t * t * t * t; }
static double sine(double t) { return 1 - std::cos(pi * t / 2); }
static double circ(double t) { return 1 - std::sqrt(1 - t * t); }
// Gives about 0.001 at 0, not 0; easeIn supplies the exact end.
static double expo(double t) { return std::pow(2, 10 * (t - 1)); }
// Dips below 0 before it rises: 0.5 gives about -0.088. Users of the result must bear values
// outside 0 to 1.
static double back(double t) { return t * t * (2.70158 * t - 1.70158); }

static double elastic(double t) {
    double left = 1 - t;
    // A sine that swings once in 0.4 of the time and grows towards the end. The shift by 0.1 puts
    // a peak of exactly 1 at t = 1.
    return -std::pow(2, -10 * left) * std::sin((left - 0.1) * 5 * pi);
}

static double bounce(double t) {
    // k is part squared, which makes neighbouring arcs meet at 1. For the second arc, half a width
    // of 0.5 / 2.75 adds 0.25 to its height of 0.75. The curve is worked out as the way out and
    // mirrored at the end.
    constexpr double k = 7.5625, part = 2.75;
    double left = 1 - t;
    auto hop = [&](double middle, double height) {
        return k * (left - middle / part) * (left - middle / part) + height;
    };
    double out = left < 1 / part     ? k * left * left
                 : left < 2 / part   ? hop(1.5, 0.75)
                 : left < 2.5 / part ? hop(2.25, 0.9375)
                                     : hop(2.625, 0.984375);
    return 1 - out;
}

// Also catches times outside 0 to 1, which circ needs for its square root.
template <double (*in)(double)> static double easeIn(double t) { return t <= 0 ? 0 : t >= 1 ? 1 : in(t); }
template <double (*in)(double)> static double easeOut(double t) { return 1 - easeIn<in>(1 - t); }
template <double (*in)(double)> static double easeInOut(double t) {
    // For quad, 0.75 gives 1 - 0.5 * 0.5 / 2 = 0.875.
    return t < 0.5 ? easeIn<in>(2 * t) / 2 : 1 - easeIn<in>(2 - 2 * t) / 2;
}

#define EASES(family)                                                                                        \
    double FlxEase::family##In(double t) { return easeIn<family>(t); }                                       \
    double FlxEase::family##Out(double t) { return easeOut<family>(t); }                                     \
    double FlxEase::family##InOut(double t) { return easeInOut<family>(t); }
EASES(quad)
EASES(cube)
EASES(quart)
EASES(quint)
EASES(sine)
EASES(circ)
EASES(expo)
EASES(back)
EASES(elastic)
EASES(bounce)
#undef EASES

// These are S-shaped as a whole; in and out are its halves.
static double smooth(double t) { return t * t * (3 - 2 * t); }
// Flatter at both ends than smooth: the second derivative is 0 there too.
static double smoother(double t) { return t * t * t * (6 * t * t - 15 * t + 10); }
// Stretches the first half to full size: 0.5 gives 2 * smooth(0.25) = 0.3125. Unlike the families
// above, the step functions don't limit t.
double FlxEase::smoothStepIn(double t) { return 2 * smooth(t / 2); }
// The second half, moved down to begin at 0: 0.5 gives 2 * 0.84375 - 1 = 0.6875.
double FlxEase::smoothStepOut(double t) { return 2 * smooth(t / 2 + 0.5) - 1; }
double FlxEase::smoothStepInOut(double t) { return smooth(t); }
double FlxEase::smootherStepIn(double t) { return 2 * smoother(t / 2); }
double FlxEase::smootherStepOut(double t) { return 2 * smoother(t / 2 + 0.5) - 1; }
double FlxEase::smootherStepInOut(double t) { return smoother(t); }

} // namespace flixel::tweens
