/*
 * Declares stateless number helpers, all static, for blending, limiting, rounding and comparing
 * values.
 */
#pragma once

#include "runtime/reflect.h"

namespace flixel::math {

class FlxMath {
  public:
    // `ratio` is not limited to 0 to 1: lerp(0, 10, 1.5) gives 15.
    static double lerp(double a, double b, double ratio) { return a + ratio * (b - a); }
    static double bound(double value, Value min = nullptr, Value max = nullptr); // null: no bound
    // Mapping 5 from 0..10 to 100..200 gives 150. Values outside the first range run past the
    // second one, and `start1` must differ from `stop1`.
    static double remapToRange(double value, double start1, double stop1, double start2, double stop2) {
        return start2 + (value - start1) * ((stop2 - start2) / (stop1 - start1));
    }
    static double roundDecimal(double value, int precision);
    static double fastSin(double angle);
    static double fastCos(double angle);
    // Zero counts as positive and gives 1.
    static int signOf(double value) { return value < 0 ? -1 : 1; }
    static bool equal(double a, double b, double difference = 0.0000001);
    static bool inBounds(double value, double min, double max) { return value >= min && value <= max; }
    static int wrap(int value, int min, int max);
    static constexpr double EPSILON = 0.0000001;
};

} // namespace flixel::math
