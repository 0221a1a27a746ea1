#pragma once

#include "flixel/util/IFlxDestroyable.h"

namespace flixel::math {

class FlxPoint;

// Told when a point of its own is written, from code or by name.
class PointWatcher {
  public:
    virtual void pointChanged(FlxPoint& point) = 0;

  protected:
    ~PointWatcher() = default;
};

// Two numbers. As part of a sprite it holds the sprite for as long as anybody holds the point.
class FlxPoint : public util::IFlxDestroyable {
  public:
    FlxPoint(double x = 0, double y = 0) : x_(x), y_(y) {}
    HIDDEN FlxPoint(const Object* owner, double x, double y) : x_(x), y_(y) { embedIn(owner); }
    FlxPoint(const FlxPoint& other) : IFlxDestroyable(other), x_(other.x_), y_(other.y_) {}
    FlxPoint& operator=(const FlxPoint& other) { return *set(other.x_, other.y_); }

    static constexpr int EPSILON = 0, EPSILON_SQUARED = 0; // for scripts

    PROPERTY(double, x);
    PROPERTY(double, y);
    double get_x() const { return x_; }
    double get_y() const { return y_; }
    double set_x(double value) {
        x_ = value;
        if (watcher) watcher->pointChanged(*this);
        return value;
    }
    double set_y(double value) {
        y_ = value;
        if (watcher) watcher->pointChanged(*this);
        return value;
    }
    FlxPoint* set(double x = 0, double y = 0) {
        x_ = x, y_ = y;
        if (watcher) watcher->pointChanged(*this);
        return this;
    }

    static Ref<FlxPoint> get(double x = 0, double y = 0) { return make<FlxPoint>(x, y); }
    void put() {} // the counts take it back
    String toString() const;

    HIDDEN PointWatcher* watcher = nullptr;

  protected:
    double x_, y_;
};

} // namespace flixel::math
