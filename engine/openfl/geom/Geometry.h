/*
 * Holds plain geometry and colour values, with fields open to change. A matrix changes in place,
 * and each further step applies after what it already does, so the order of calls matters.
 */
#pragma once

#include "runtime/reflect.h"

namespace openfl::geom {

class Point : public Object {
  public:
    Point(double x = 0, double y = 0) : x(x), y(y) {}
    double x, y;
    void setTo(double x, double y) { this->x = x, this->y = y; }
};

class Rectangle : public Object {
  public:
    Rectangle(double x = 0, double y = 0, double width = 0, double height = 0)
        : x(x), y(y), width(width), height(height) {}
    double x, y, width, height;
    void setTo(double x, double y, double width, double height) {
        this->x = x, this->y = y, this->width = width, this->height = height;
    }
};

// (x, y) becomes (a x + c y + tx, b x + d y + ty).
class Matrix : public Object {
  public:
    // Without arguments this is the identity, which leaves points where they are.
    Matrix(double a = 1, double b = 0, double c = 0, double d = 1, double tx = 0, double ty = 0)
        : a(a), b(b), c(c), d(d), tx(tx), ty(ty) {}
    double a, b, c, d, tx, ty;
    void identity() { setTo(1, 0, 0, 1, 0, 0); }
    void setTo(double a, double b, double c, double d, double tx, double ty) {
        this->a = a, this->b = b, this->c = c, this->d = d, this->tx = tx, this->ty = ty;
    }
    // A separate object: changes to it leave this one alone.
    Ref<Matrix> clone() const { return make<Matrix>(a, b, c, d, tx, ty); }
    void concat(Ref<Matrix> next);
    // Added after the scaling and turning, so the shift isn't enlarged by what the matrix held
    // before.
    void translate(double x, double y) { tx += x, ty += y; }
    // The offset grows along with the axes, since scaling comes last: tx 10 scaled by 2 becomes
    // 20.
    void scale(double x, double y) { a *= x, b *= y, c *= x, d *= y, tx *= x, ty *= y; }
    void rotate(double radians);
};

// Each channel times its multiplier, plus its offset (0 to 255).
class ColorTransform : public Object {
  public:
    // The defaults change nothing: times 1, plus 0.
    ColorTransform(double redMultiplier = 1, double greenMultiplier = 1, double blueMultiplier = 1,
                   double alphaMultiplier = 1, double redOffset = 0, double greenOffset = 0,
                   double blueOffset = 0, double alphaOffset = 0)
        : redMultiplier(redMultiplier), greenMultiplier(greenMultiplier), blueMultiplier(blueMultiplier),
          alphaMultiplier(alphaMultiplier), redOffset(redOffset), greenOffset(greenOffset),
          blueOffset(blueOffset), alphaOffset(alphaOffset) {}
    double redMultiplier, greenMultiplier, blueMultiplier, alphaMultiplier;
    double redOffset, greenOffset, blueOffset, alphaOffset;
};

} // namespace openfl::geom
