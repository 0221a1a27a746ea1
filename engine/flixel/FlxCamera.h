#pragma once

#include "flixel/FlxObject.h"
#include "flixel/util/FlxColor.h"

#include <memory>

namespace openfl::filters {
class BitmapFilter;
}
namespace platform {
struct Matrix;
struct Quad;
class Renderer;
} // namespace platform

namespace flixel {

enum class FlxCameraFollowStyle {
    LOCKON,
    PLATFORMER,
    TOPDOWN,
    TOPDOWN_TIGHT,
    SCREEN_BY_SCREEN,
    NO_DEAD_ZONE
};

// A view of the world: a point p is shown at
//   position + size / 2 + (p - scroll * scrollFactor - size / 2) * zoom.
class FlxCamera : public FlxBasic {
  public:
    FlxCamera(double x = 0, double y = 0, int width = 0, int height = 0,
              double zoom = 0); // 0: the game's size, zoom 1
    ~FlxCamera() override;

    double x, y;
    int width, height;
    math::FlxPoint scroll{this, 0, 0};
    PROPERTY(double, zoom);
    double initialZoom = 1;
    double angle = 0, alpha = 1;
    util::FlxColor bgColor = util::FlxColor::BLACK; // alpha 0 lets the cameras below show through
    util::FlxColor color = util::FlxColor::WHITE;
    bool antialiasing = false;
    bool pixelPerfectRender = false;
    Ref<FlxObject> target;
    FlxCameraFollowStyle style = FlxCameraFollowStyle::LOCKON;
    double followLerp = 1;

    double get_zoom() const { return zoom_; }
    double set_zoom(double value) { return zoom_ = value; }

    void follow(Ref<FlxObject> target, FlxCameraFollowStyle style = FlxCameraFollowStyle::LOCKON,
                double lerp = 1);
    void focusOn(Ref<math::FlxPoint> point);
    void setFilters(Array<Ref<openfl::filters::BitmapFilter>> filters);
    void setSize(int width, int height);
    void setPosition(double x, double y);

    // Without `force` a call changes nothing while an effect of its kind runs.
    void flash(util::FlxColor colour = util::FlxColor::WHITE, double duration = 1,
               Function onComplete = nullptr, bool force = false);
    void fade(util::FlxColor colour = util::FlxColor::BLACK, double duration = 1, bool fadeIn = false,
              Function onComplete = nullptr, bool force = false);
    void shake(double intensity = 0.05, double duration = 0.5, Function onComplete = nullptr,
               bool force = true, int axes = FlxAxes::XY);
    void stopFX();

    void update(double elapsed) override; // follow, then flash, fade, shake
    void destroy() override;

    // The part of the world that shows, for objects that scroll fully, without the scroll.
    struct Area {
        double left, top, right, bottom;
        bool meets(double l, double t, double r, double b) const {
            return l < right && r > left && t < bottom && b > top;
        }
    };
    HIDDEN Area area() const;

    // What sprites draw with: collected, and shown when the camera's turn comes.
    HIDDEN void startDrawing();
    HIDDEN bool sees(double x, double y, double reach) const { // relative to the scroll
        return seen.meets(x - reach, y - reach, x + reach, y + reach);
    }
    HIDDEN void drawQuad(const platform::Quad& quad);
    HIDDEN void fill(util::FlxColor colour); // the whole view
    HIDDEN void show(platform::Renderer& renderer);

  private:
    struct Effects;
    struct Picture;
    platform::Matrix view() const;
    bool clears() const;
    void updateFollowing(double elapsed);

    double zoom_ = 1;
    Area seen{}; // while sprites draw
    Array<Ref<openfl::filters::BitmapFilter>> filters = nullptr;
    std::unique_ptr<Effects> effects;
    std::unique_ptr<Picture> picture;
};

} // namespace flixel
