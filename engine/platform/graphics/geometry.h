#pragma once

namespace platform {

// (x, y) -> (a x + c y + tx, b x + d y + ty)
struct Matrix {
    float a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;
    bool operator==(const Matrix&) const = default;
};

// What `first` does, followed by what `second` does.
template <class AnyMatrix> AnyMatrix combine(const AnyMatrix& first, const AnyMatrix& second) {
    return {first.a * second.a + first.b * second.c,
            first.a * second.b + first.b * second.d,
            first.c * second.a + first.d * second.c,
            first.c * second.b + first.d * second.d,
            first.tx * second.a + first.ty * second.c + second.tx,
            first.tx * second.b + first.ty * second.d + second.ty};
}

// Of a matrix that flattens everything: one that moves nothing.
inline Matrix inverse(const Matrix& m) {
    float size = m.a * m.d - m.b * m.c;
    if (size == 0) return {};
    return {m.d / size,
            -m.b / size,
            -m.c / size,
            m.a / size,
            (m.c * m.ty - m.d * m.tx) / size,
            (m.b * m.tx - m.a * m.ty) / size};
}

struct Rect {
    float x = 0, y = 0, width = 0, height = 0;
    bool operator==(const Rect&) const = default;
};

// Not premultiplied.
struct Colour {
    float red = 1, green = 1, blue = 1, alpha = 1;
    bool operator==(const Colour&) const = default;
};

} // namespace platform
