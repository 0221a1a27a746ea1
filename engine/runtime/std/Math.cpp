/*
 * Gives random numbers from one generator, seeded at the first call.
 */
#include "runtime/std/Math.h"

#include <random>

double Math::random() {
    static std::mt19937_64 numbers(std::random_device{}());
    // Keeps the 53 bits that a double holds exactly, so nothing rounds up to 1.
    return double(numbers() >> 11) * 0x1p-53;
}
