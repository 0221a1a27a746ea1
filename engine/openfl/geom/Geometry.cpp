/*
 * Joins transforms in place, with a rotation written as a matrix of its own and then appended like
 * any other.
 */
#include "openfl/geom/Geometry.h"

#include "platform/graphics/geometry.h"

#include <cmath>

namespace openfl::geom {

void Matrix::concat(Ref<Matrix> next) {
    // The result is whole before a field changes, so a matrix can be joined to itself.
    Matrix both = platform::combine(*this, *next);
    setTo(both.a, both.b, both.c, both.d, both.tx, both.ty);
}

void Matrix::rotate(double radians) {
    double sine = std::sin(radians), cosine = std::cos(radians);
    concat(make<Matrix>(cosine, sine, -sine, cosine, 0, 0));
}

} // namespace openfl::geom
