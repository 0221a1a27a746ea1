/*
 * Puts the mathematics of the standard library under the names that game code uses. Rounding comes
 * in two forms: `floor`, `ceil` and `round` give an int through `wholeNumber`, while those with an
 * "f" in front stay doubles and so keep large values, infinities and NaN.
 */
#pragma once

#include "runtime/value.h"

#include <cmath>
#include <limits>

class Math {
  public:
    static constexpr double PI = 3.141592653589793;
    // Equals nothing, not even itself: only `isNaN` finds it.
    static constexpr double NaN = std::numeric_limits<double>::quiet_NaN();
    static constexpr double POSITIVE_INFINITY = std::numeric_limits<double>::infinity();
    static constexpr double NEGATIVE_INFINITY = -POSITIVE_INFINITY;

    static int floor(double x) { return wholeNumber(std::floor(x)); }
    static int ceil(double x) { return wholeNumber(std::ceil(x)); }
    // Halves go up, also below zero: -2.5 gives -2, where `std::round` would give -3.
    static int round(double x) { return wholeNumber(std::floor(x + 0.5)); }
    static double ffloor(double x) { return std::floor(x); }
    static double fceil(double x) { return std::ceil(x); }
    static double fround(double x) { return std::floor(x + 0.5); }

    static bool isNaN(double x) { return std::isnan(x); }
    static bool isFinite(double x) { return std::isfinite(x); }
    static double abs(double x) { return std::abs(x); }
    // NaN on either side gives NaN: `a` by the check, `b` because a comparison with it is false.
    // `std::min` would depend on the order.
    static double min(double a, double b) { return a < b || isNaN(a) ? a : b; }
    static double max(double a, double b) { return a > b || isNaN(a) ? a : b; }
    static double pow(double base, double exponent) { return std::pow(base, exponent); }
    static double sqrt(double x) { return std::sqrt(x); }
    static double exp(double x) { return std::exp(x); }
    static double log(double x) { return std::log(x); }
    static double sin(double x) { return std::sin(x); }
    static double cos(double x) { return std::cos(x); }
    static double tan(double x) { return std::tan(x); }
    static double asin(double x) { return std::asin(x); }
    static double acos(double x) { return std::acos(x); }
    static double atan(double x) { return std::atan(x); }
    static double atan2(double y, double x) { return std::atan2(y, x); }
    static double random(); // 0 or more and below 1
};
