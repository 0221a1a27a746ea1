#pragma once

#include "flixel/FlxSprite.h"

namespace flixel::ui {

enum class FlxBarFillDirection {
    LEFT_TO_RIGHT,
    RIGHT_TO_LEFT,
    TOP_TO_BOTTOM,
    BOTTOM_TO_TOP,
    HORIZONTAL_INSIDE_OUT,
    HORIZONTAL_OUTSIDE_IN,
    VERTICAL_INSIDE_OUT,
    VERTICAL_OUTSIDE_IN,
};

// An empty picture over the whole length, and on it the part of a filled one that tells a value. The value
// can be a variable of another object, read by name in every frame.
class FlxBar : public FlxSprite {
  public:
    FlxBar(double x = 0, double y = 0, FlxBarFillDirection direction = FlxBarFillDirection::LEFT_TO_RIGHT,
           int width = 100, int height = 10, Value parent = nullptr, String variable = "", double min = 0,
           double max = 100, bool showBorder = false);

    int barWidth, barHeight;
    bool fixedPosition = true;          // false: moves with the parent
    Ref<math::FlxPoint> positionOffset; // from the parent's position
    Value parent;
    String parentVariable = "";
    double min = 0, max = 0, range = 0;
    double pct = 0; // of the value, in one percent
    double pxPerPercent = 0;
    bool killOnEmpty = false;
    Function emptyCallback, filledCallback; // whenever a value is set that lies on the bound
    PROPERTY(double, value);                // held within the range
    PROPERTY(double, percent);              // whole numbers
    PROPERTY(int, numDivisions);            // the filled length snaps to so many steps
    PROPERTY(FlxBarFillDirection, fillDirection);
    PROPERTY(Ref<graphics::frames::FlxImageFrame>, frontFrames); // the filled picture
    PROPERTY(Ref<graphics::frames::FlxImageFrame>, backFrames);  // the empty one

    void setRange(double min, double max); // raises an error unless max lies above min
    void setParent(Value parent, String variable, bool track = false, int offsetX = 0, int offsetY = 0);
    void trackParent(int offsetX, int offsetY);
    void stopTrackingParent(int x, int y);
    void setCallbacks(Function onEmpty, Function onFilled, bool killOnEmpty = false);
    void updateValueFromParent();
    void updateBar();
    void updateEmptyBar() {}
    void updateFilledBar();

    // The pictures are shared between bars of equal size and colours.
    FlxBar* createFilledBar(util::FlxColor empty, util::FlxColor fill, bool showBorder = false,
                            util::FlxColor border = util::FlxColor::WHITE);
    FlxBar* createColoredEmptyBar(util::FlxColor empty, bool showBorder = false,
                                  util::FlxColor border = util::FlxColor::WHITE);
    FlxBar* createColoredFilledBar(util::FlxColor fill, bool showBorder = false,
                                   util::FlxColor border = util::FlxColor::WHITE);
    // The first colour lies where the rotation points from: 180 is the right end.
    FlxBar* createGradientBar(Array<int> empty, Array<int> fill, int chunkSize = 1, int rotation = 180,
                              bool showBorder = false, util::FlxColor border = util::FlxColor::WHITE);
    FlxBar* createGradientEmptyBar(Array<int> empty, int chunkSize = 1, int rotation = 180,
                                   bool showBorder = false, util::FlxColor border = util::FlxColor::WHITE);
    FlxBar* createGradientFilledBar(Array<int> fill, int chunkSize = 1, int rotation = 180,
                                    bool showBorder = false, util::FlxColor border = util::FlxColor::WHITE);
    // A null picture: the plain colour.
    FlxBar* createImageBar(Value empty = nullptr, Value fill = nullptr,
                           util::FlxColor emptyBackground = util::FlxColor::BLACK,
                           util::FlxColor fillBackground = util::FlxColor::LIME);
    FlxBar* createImageEmptyBar(Value empty = nullptr, util::FlxColor background = util::FlxColor::BLACK);
    FlxBar* createImageFilledBar(Value fill = nullptr, util::FlxColor background = util::FlxColor::LIME);

    double get_value() const { return value_; }
    double set_value(double value);
    double get_percent() const;
    double set_percent(double percent);
    int get_numDivisions() const { return numDivisions_; }
    int set_numDivisions(int count);
    FlxBarFillDirection get_fillDirection() const { return fillDirection_; }
    FlxBarFillDirection set_fillDirection(FlxBarFillDirection direction);
    Ref<graphics::frames::FlxImageFrame> get_frontFrames() const { return frontFrames_; }
    Ref<graphics::frames::FlxImageFrame> set_frontFrames(Ref<graphics::frames::FlxImageFrame> value);
    Ref<graphics::frames::FlxImageFrame> get_backFrames() const;
    Ref<graphics::frames::FlxImageFrame> set_backFrames(Ref<graphics::frames::FlxImageFrame> value);

    void update(double elapsed) override;
    void destroy() override;
    String toString() const override;

  protected:
    void drawOn(FlxCamera& camera) override;
    // What the filled part shows. A bar that glides towards its value shows another one than it has.
    virtual double shownValue() const { return value_; }

    double value_ = 0;
    int numDivisions_ = 100;
    FlxBarFillDirection fillDirection_ = FlxBarFillDirection::LEFT_TO_RIGHT;
    Ref<graphics::frames::FlxImageFrame> frontFrames_;
    math::FlxRect filled; // part of the filled picture that shows, whole pixels

  private:
    bool isHorizontal() const;
};

} // namespace flixel::ui
