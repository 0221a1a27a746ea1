/*
 * Holds a rectangle as position and size, from which the four edges are computed on each read.
 */
#pragma once

#include "flixel/util/IFlxDestroyable.h"

namespace flixel::math {

class FlxRect : public util::IFlxDestroyable {
  public:
    FlxRect(double x = 0, double y = 0, double width = 0, double height = 0)
        : x(x), y(y), width(width), height(height) {}

    double x, y, width, height;
    READ_PROPERTY(double, left);
    // Follows `x` and `width`: 10 and 30 give 40. A negative width puts it left of `x`.
    READ_PROPERTY(double, right);
    READ_PROPERTY(double, top);
    READ_PROPERTY(double, bottom);
    double get_left() const { return x; }
    double get_right() const { return x + width; }
    double get_top() const { return y; }
    double get_bottom() const { return y + height; }

    FlxRect* set(double x = 0, double y = 0, double width = 0, double height = 0) {
        this->x = x, this->y = y, this->width = width, this->height = height;
        return this;
    }
    static Ref<FlxRect> get(double x = 0, double y = 0, double width = 0, double height = 0) {
        return make<FlxRect>(x, y, width, height);
    }
    // Does nothing, so the rectangle keeps its values and stays usable afterwards.
    void put() {}
    String toString() const;
};

} // namespace flixel::math
