#include "openfl/geom/Geometry.h"

#include <cmath>

namespace openfl::geom {

void Matrix::concat(Ref<Matrix> next) {
    Matrix n = *next;
    setTo(a * n.a + b * n.c, a * n.b + b * n.d, c * n.a + d * n.c, c * n.b + d * n.d, tx * n.a + ty * n.c + n.tx,
          tx * n.b + ty * n.d + n.ty);
}

void Matrix::rotate(double radians) {
    double sine = std::sin(radians), cosine = std::cos(radians);
    concat(make<Matrix>(cosine, sine, -sine, cosine, 0, 0));
}

} // namespace openfl::geom
