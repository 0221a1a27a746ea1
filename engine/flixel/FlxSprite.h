#pragma once

#include "flixel/FlxObject.h"
#include "flixel/animation/FlxAnimationController.h"
#include "flixel/graphics/FlxGraphic.h"
#include "flixel/graphics/frames/FlxFramesCollection.h"
#include "flixel/util/FlxColor.h"
#include "openfl/display/BlendMode.h"
#include "openfl/display/Shader.h"

namespace flixel {

// A picture in the world. One rule places every frame, and all offsets in content files depend on it:
//   1. the trimmed picture is put at its place in its source rectangle (turned frames are turned back);
//   2. clipRect cuts it, in unscaled pixels of the source rectangle;
//   3. it is mirrored inside the source rectangle when the sprite's flip differs from the animation's;
//   4. translate by -origin, scale, rotate by angle, translate by
//      position - camera scroll * scrollFactor - offset + origin.
class FlxSprite : public FlxObject {
  protected:
    // What drawing reads lies in two lines of the processor's cache. The first repeats the points below,
    // which belong to scripts as well and lie far apart; pointChanged() and set_angle() keep it right.
    struct alignas(64) Placing {
        double scaleX = 1, scaleY = 1, originX = 0, originY = 0;
        double shiftX = 0, shiftY = 0; // origin - offset
        double sine = 0, cosine = 1;
    } placing;
    Ref<graphics::frames::FlxFrame> frame_;
    Ref<animation::FlxAnimationController> animation_;
    Ref<openfl::display::Shader> shader_;
    // Handed out by `pixels`. The sprite makes it its own picture once somebody has painted on it.
    Ref<openfl::display::BitmapData> lentPixels;
    double alpha_ = 1;
    util::FlxColor color_ = util::FlxColor::WHITE;
    openfl::display::BlendMode blend_ = openfl::display::BlendMode::NORMAL;

  public:
    Ref<math::FlxRect> clipRect;
    // The alpha of all enclosing sprite groups together; they keep it, the sprite keeps its own.
    HIDDEN float groupAlpha = 1;
    bool flipX = false, flipY = false;

  protected:
    bool antialiasing_ = false;

  public:
    // `graphic`: an FlxGraphic, a BitmapData or an asset id.
    FlxSprite(double x = 0, double y = 0, Value graphic = nullptr);
    ~FlxSprite() override;

    READ_PROPERTY(Ref<animation::FlxAnimationController>, animation);
    // Writing drops all animations and shows frame 0.
    PROPERTY(Ref<graphics::frames::FlxFramesCollection>, frames);
    PROPERTY(Ref<graphics::frames::FlxFrame>, frame); // the one that shows
    READ_PROPERTY(Ref<graphics::FlxGraphic>, graphic);
    PROPERTY(Ref<openfl::display::BitmapData>, pixels); // the whole loaded picture
    int frameWidth = 0, frameHeight = 0;                // untrimmed size of the current frame
    bool dirty = false;

    math::FlxPoint scale{this, 1, 1}, offset{this, 0, 0}, origin{this, 0, 0};
    PROPERTY(double, alpha); // held within 0 to 1
    PROPERTY(util::FlxColor, color);
    PROPERTY(bool, antialiasing);
    PROPERTY(Ref<openfl::display::Shader>, shader);
    PROPERTY(openfl::display::BlendMode, blend);

    FlxSprite* loadGraphic(Value source, bool animated = false, int frameWidth = 0, int frameHeight = 0,
                           bool unique = false, String key = nullptr);
    FlxSprite* makeGraphic(int width, int height, util::FlxColor colour = util::FlxColor::WHITE,
                           bool unique = false, String key = nullptr);
    void setGraphicSize(double width = 0, double height = 0);
    virtual void updateHitbox();
    void centerOffsets(bool adjustPosition = false);
    void centerOrigin();
    Ref<math::FlxPoint> getGraphicMidpoint(Ref<math::FlxPoint> point = nullptr) const;

    void update(double elapsed) override;
    void draw() override;
    void destroy() override;
    bool isOnScreen(Ref<FlxCamera> camera = nullptr) const override;

    Ref<animation::FlxAnimationController> get_animation(); // made when first asked for
    Ref<graphics::frames::FlxFramesCollection> get_frames();
    virtual Ref<graphics::frames::FlxFramesCollection>
    set_frames(Ref<graphics::frames::FlxFramesCollection> value);
    Ref<graphics::frames::FlxFrame> get_frame() const { return frame_; }
    virtual Ref<graphics::frames::FlxFrame> set_frame(Ref<graphics::frames::FlxFrame> value);
    Ref<graphics::FlxGraphic> get_graphic();
    virtual Ref<openfl::display::BitmapData> get_pixels();
    virtual Ref<openfl::display::BitmapData> set_pixels(Ref<openfl::display::BitmapData> value);
    double set_angle(double value) override;
    double get_alpha() const { return alpha_; }
    virtual double set_alpha(double value);
    virtual util::FlxColor get_color() const { return color_; }
    virtual util::FlxColor set_color(util::FlxColor value) { return color_ = value; }
    bool get_antialiasing() const { return antialiasing_; }
    virtual bool set_antialiasing(bool value) { return antialiasing_ = value; }
    Ref<openfl::display::Shader> get_shader() const { return shader_; }
    virtual Ref<openfl::display::Shader> set_shader(Ref<openfl::display::Shader> value) {
        return shader_ = value;
    }
    openfl::display::BlendMode get_blend() const { return blend_; }
    virtual openfl::display::BlendMode set_blend(openfl::display::BlendMode value) { return blend_ = value; }

  protected:
    friend class animation::FlxAnimationController;

    // Draws the current frame on one camera. Bars and the like put more on it, with the two functions below.
    virtual void drawOn(FlxCamera& camera);
    // Any frame, placed as the sprite's own; `clip` is in pixels of its source rectangle.
    void drawFrame(FlxCamera& camera, const graphics::frames::FlxFrame& frame, const math::FlxRect* clip);
    // Takes a source rectangle of the given size to the camera's space: steps 3 and 4 of the rule.
    platform::Matrix placement(const FlxCamera& camera, double sourceWidth, double sourceHeight) const;
    // A quad with the sprite's colour, blending, smoothing and shader, still without picture and place.
    platform::Quad look() const;

    void pointChanged(math::FlxPoint& point) override;
    // How far the picture can lie from (x, y), whatever the angle. Whoever shows more than the frame says so.
    virtual double measureReach() const;

    Ref<graphics::frames::FlxFramesCollection> frames_;
    Ref<graphics::FlxGraphic> graphic_;

  private:
    void showFrames(const Ref<graphics::frames::FlxFramesCollection>& collection);
    void takePaintedPixels();
    double scrolledX(const FlxCamera& camera) const; // the position, less what the camera has scrolled
    double scrolledY(const FlxCamera& camera) const;
};

} // namespace flixel
