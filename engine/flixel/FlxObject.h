#pragma once

#include "flixel/FlxBasic.h"
#include "flixel/math/FlxPoint.h"
#include "flixel/math/FlxRect.h"

namespace flixel {

// Bits, so that XY is both.
struct HIDDEN FlxAxes {
    static constexpr int NONE = 0, X = 1, Y = 16, XY = 17;
};

// An invisible box in the world: position, hit box, motion.
class alignas(64) FlxObject : public FlxBasic, protected math::PointWatcher {
  protected:
    double x_, y_; // here the first 64 bytes end, see FlxBasic
    double width_, height_, angle_ = 0;

  public:
    FlxObject(double x = 0, double y = 0, double width = 0, double height = 0);

    PROPERTY(double, x);
    PROPERTY(double, y);
    PROPERTY(double, width); // of the hit box
    PROPERTY(double, height);
    PROPERTY(double, angle); // degrees, clockwise
    double get_x() const { return x_; }
    double get_y() const { return y_; }
    double get_angle() const { return angle_; }
    virtual double get_width() const { return width_; }
    virtual double get_height() const { return height_; }
    virtual double set_x(double value) { return x_ = value; }
    virtual double set_y(double value) { return y_ = value; }
    virtual double set_width(double value) { return width_ = value; }
    virtual double set_height(double value) { return height_ = value; }
    virtual double set_angle(double value) { return angle_ = value; }
    void setPosition(double x = 0, double y = 0) {
        set_x(x);
        set_y(y);
    }

    math::FlxPoint scrollFactor{this, 1, 1}; // 0: fixed on the screen
    math::FlxPoint velocity{this, 0, 0};     // pixels per second
    math::FlxPoint acceleration{this, 0, 0}; // pixels per second, each second

    void update(double elapsed) override;

    Ref<math::FlxPoint> getMidpoint(Ref<math::FlxPoint> point = nullptr) const;
    Ref<math::FlxPoint> getPosition(Ref<math::FlxPoint> point = nullptr) const;
    // Null camera: the default one.
    Ref<math::FlxPoint> getScreenPosition(Ref<math::FlxPoint> point = nullptr,
                                          Ref<FlxCamera> camera = nullptr) const;
    virtual bool isOnScreen(Ref<FlxCamera> camera = nullptr) const;
    FlxObject* screenCenter(int axes = FlxAxes::XY);
    bool overlaps(Ref<FlxBasic> objectOrGroup) const; // hit boxes in the world; touching edges don't count
    bool overlapsPoint(Ref<math::FlxPoint> point) const;

  protected:
    void pointChanged(math::FlxPoint& point) override;
};

} // namespace flixel
