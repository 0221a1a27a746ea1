/*
 * Static helpers that hold no state, for showing values as text and reading number lists.
 */
#pragma once

#include "runtime/reflect.h"

namespace flixel::util {

class FlxStringUtil {
  public:
    static String formatTime(double seconds, bool showMS = false); // 65 is "1:05"
    static Array<int> toIntArray(String text);                     // "6,6,11,11"
    static Array<double> toFloatArray(String text);
    // 1234.5 is "1,234.50", or "1.234,50" without `englishStyle`.
    static String formatMoney(double amount, bool showDecimal = true, bool englishStyle = true);
    static bool isNullOrEmpty(String text) { return text.isEmpty(); }
    static String getDebugString(Record labelledValues); // "(x: 1 | y: 2)"
    // Null without a class; `simple` drops the path.
    static String getClassName(Value classOrObject, bool simple = false);
};

} // namespace flixel::util
