/*
 * Implements the number helpers, the debug texts of points and rectangles, and the random
 * generator. In the generator next() alone advances `state`; int_() and float_() scale its result
 * to a range, and the other draws are built on those two. The same seed followed by the same calls
 * therefore gives the same results.
 */
#include "flixel/math/FlxMath.h"
#include "flixel/math/FlxPoint.h"
#include "flixel/math/FlxRandom.h"
#include "flixel/math/FlxRect.h"
#include "flixel/util/FlxStringUtil.h"

#include <algorithm>
#include <cmath>
#include <random>

namespace flixel::math {

// The upper bound is applied last and wins when the two cross: bound(5, 10, 3) gives 3.
double FlxMath::bound(double value, Value min, Value max) {
    if (!min.isNull()) value = std::max(value, min.toFloat());
    if (!max.isNull()) value = std::min(value, max.toFloat());
    return value;
}

double FlxMath::roundDecimal(double value, int precision) {
    double factor = std::pow(10, precision);
    // Halves go up, not away from zero: with precision 0, 2.5 becomes 3 and -2.5 becomes -2.
    return std::floor(value * factor + 0.5) / factor;
}

double FlxMath::fastSin(double angle) { return std::sin(angle); }
double FlxMath::fastCos(double angle) { return std::cos(angle); }
bool FlxMath::equal(double a, double b, double difference) { return std::abs(a - b) <= difference; }

int FlxMath::wrap(int value, int min, int max) {
    // Counted in 64 bits, as the full int range has more values than an int can hold.
    const int64_t range = int64_t(max) - min + 1;
    if (range <= 0) return min;
    // The remainder takes the sign of the value, so negative ones are shifted up. For wrap(-1, 0,
    // 3) the range is 4 and the remainder -1, which gives 3.
    const int64_t over = (int64_t(value) - min) % range;
    return int(min + (over < 0 ? over + range : over));
}

String FlxPoint::toString() const { return util::FlxStringUtil::getDebugString({{"x", x}, {"y", y}}); }
String FlxRect::toString() const {
    return util::FlxStringUtil::getDebugString({{"x", x}, {"y", y}, {"w", width}, {"h", height}});
}

// ---- FlxRandom ----

FlxRandom::FlxRandom(Value initialSeed) {
    set_initialSeed(initialSeed.isNull() ? int(std::random_device()()) : initialSeed.toInt());
}

int FlxRandom::set_initialSeed(int value) {
    // Setting a seed, even the same one, starts its sequence from the beginning.
    state = uint64_t(uint32_t(value)) + 0x9E3779B97F4A7C15ull;
    return seed = value;
}

// Splitmix64: short, even, and the same on every machine.
double FlxRandom::next() {
    uint64_t z = state += 0x9E3779B97F4A7C15ull;
    z = (z ^ z >> 30) * 0xBF58476D1CE4E5B9ull;
    z = (z ^ z >> 27) * 0x94D049BB133111EBull;
    // The upper 53 bits divided by 2^53 fit a double exactly and stay below 1.
    return double((z ^ z >> 31) >> 11) / 9007199254740992.0;
}

static constexpr int MOST_TRIES = 100;

int FlxRandom::int_(int min, int max, Array<int> excludes) {
    if (min > max) std::swap(min, max);
    // Returns without advancing the generator and without looking at `excludes`.
    if (min == max) return min;
    // For 1 to 3, next() * 3 is below 3 and is cut to 0, 1 or 2, so both ends can come up. The
    // width is computed as a double because it may overflow an int.
    auto draw = [&] { return int(min + int64_t(next() * (double(max) - min + 1))); };
    if (excludes.isNull() || excludes.length == 0) return draw();

    // What is left is counted, so that drawing again always ends.
    Map<int, bool> excluded;
    for (int number : excludes)
        if (number >= min && number <= max) excluded.set(number, true);
    // With every number excluded there is nothing to find, and `min` is returned although it is
    // excluded. The map counts duplicates once.
    if (excluded.size() > int64_t(max) - min) return min;
    // Where hardly any are left, the next one behind the drawn number is found sooner than drawn.
    int number = draw();
    for (int tries = 0; excluded.exists(number); ++tries)
        number = tries < MOST_TRIES ? draw() : number == max ? min : number + 1;
    return number;
}

double FlxRandom::float_(double min, double max, Array<double> excludes) {
    if (min > max) std::swap(min, max);
    if (min == max) return min;
    double number = min + next() * (max - min);
    if (excludes.isNull()) return number;
    // Gives up after MOST_TRIES, so an excluded number can still be returned.
    for (int tries = 0; tries < MOST_TRIES && excludes.contains(number); ++tries)
        number = min + next() * (max - min);
    return number;
}

// `chance` is in percent. As the drawn number is at least 0 and below 100, a chance of 0 never
// holds and 100 always does.
bool FlxRandom::bool_(double chance) { return float_(0, 100) < chance; }

Value FlxRandom::getObject(Array<> objects) {
    return objects.isNull() || objects.length == 0 ? Value() : objects[int_(0, objects.length - 1)];
}

void FlxRandom::shuffle(Array<> objects) {
    // Each place from the end swaps with a random one at or before it, itself included, which
    // makes all orders equally likely for an even generator.
    for (int i = objects.length - 1; i > 0; --i) {
        int other = int_(0, i);
        Value held = objects[i];
        objects.set(i, objects[other]);
        objects.set(other, held);
    }
}

int FlxRandom::color() { return int(0xFF000000u | unsigned(int_(0, 0xFFFFFF))); }

} // namespace flixel::math
