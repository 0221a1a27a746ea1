#pragma once

#include "flixel/graphics/tile/FlxGraphicsShader.h"
#include "prelude.h"

// Turns the hue of a sprite, changes its saturation and brightness, and can draw a white outline around it.
// Every note has one of its own. So it costs little, and as long as there is no outline the standard program
// does the work, which keeps the notes together in one draw call.
class ColorSwapShader : public flixel::graphics::tile::FlxGraphicsShader {
  public:
    ColorSwapShader();
    SHADER_PROPERTY(uTime); // hue in turns, saturation to add, brightness to add to 1
    SHADER_PROPERTY(awesomeOutline);

    HIDDEN void shift(int element, double value); // of uTime
    HIDDEN void dress(platform::Quad& quad) override;

  protected:
    void findParameters() override;

  private:
    static const String& text();

    // The shifts lie here until somebody asks for the parameters, which hold them from then on.
    double shifts[3] = {};
    bool isAsked = false;
};

class ColorSwap : public Object {
  public:
    Ref<ColorSwapShader> shader = make<ColorSwapShader>();
    PROPERTY(double, hue);        // 1: a full turn
    PROPERTY(double, saturation); // 1: 100 % more
    PROPERTY(double, brightness);

    HIDDEN void set(double hue, double saturation, double brightness);
    HIDDEN void takeColoursOf(int lane); // as the player likes them; no change for a lane without any

    double get_hue() const { return hue_; }
    double set_hue(double value);
    double get_saturation() const { return saturation_; }
    double set_saturation(double value);
    double get_brightness() const { return brightness_; }
    double set_brightness(double value);

  private:
    double hue_ = 0, saturation_ = 0, brightness_ = 0;
};
