#pragma once

#include <climits>
#include <cmath>

// Scripts set numbers to anything: to none (NaN), which std::clamp lets pass, and to more than an int holds,
// where C++ leaves open what happens.
namespace platform {

// No number becomes `least`.
inline double within(double least, double number, double most) {
    return std::fmin(std::fmax(number, least), most);
}

// Cut toward zero. No number becomes 0, as in scripts.
inline int wholeWithin(int least, double number, int most) {
    return int(within(least, std::isnan(number) ? 0 : number, most));
}

// Stays at the last number there is: a score that turned negative would be a loss.
inline void add(int& count, int more = 1) {
    if (__builtin_add_overflow(count, more, &count)) count = more > 0 ? INT_MAX : INT_MIN;
}

} // namespace platform
