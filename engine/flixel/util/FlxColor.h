/*
 * Keeps a colour as one int and works out channels, hue, saturation, brightness and lightness from
 * it on each read. A setter replaces that int, so all the views agree afterwards. The implicit
 * conversions let colours and plain numbers stand in for each other, in C++ as well as in script
 * values.
 */
#pragma once

#include "runtime/value.h"

namespace flixel::util {

// A colour is its 32-bit ARGB number; scripts see it as a signed Int, so opaque white is -1.
class FlxColor {
  public:
    constexpr FlxColor(int argb = 0) : argb(argb) {}
    // Opaque literals such as this are too large for an int and have an unsigned type; the 32 bits
    // stay the same.
    constexpr FlxColor(unsigned argb) : argb(int(argb)) {} // 0xFFAA0000
    constexpr operator int() const { return argb; }
    operator Value() const { return argb; }

    static FlxColor fromRGB(int red, int green, int blue, int alpha = 255);
    // Parts run from 0 to 1 and are clamped beyond that.
    static FlxColor fromRGBFloat(double red, double green, double blue, double alpha = 1);
    // Hue in degrees, the rest 0 to 1.
    static FlxColor fromHSB(double hue, double saturation, double brightness, double alpha = 1);
    static FlxColor fromHSL(double hue, double saturation, double lightness, double alpha = 1);
    // A factor of 0 gives `from`, 1 gives `to`; alpha is blended too.
    static FlxColor interpolate(FlxColor from, FlxColor to, double factor = 0.5);

    // Writing one channel keeps the others.
    PROPERTY(int, red);
    PROPERTY(int, green);
    PROPERTY(int, blue);
    PROPERTY(int, alpha);
    PROPERTY(double, hue);
    PROPERTY(double, saturation);
    PROPERTY(double, brightness);
    PROPERTY(double, lightness);
    constexpr int get_red() const { return argb >> 16 & 255; }
    constexpr int get_green() const { return argb >> 8 & 255; }
    constexpr int get_blue() const { return argb & 255; }
    // For opaque colours the shift drags sign bits along, and the mask removes them: -1 stays -1
    // and then becomes 255.
    constexpr int get_alpha() const { return argb >> 24 & 255; }
    int set_red(int value);
    int set_green(int value);
    int set_blue(int value);
    int set_alpha(int value);
    // Derived from channels of 8 bits, so a value read back may differ slightly from the one set.
    double get_hue() const;
    double get_saturation() const;
    double get_brightness() const;
    double get_lightness() const;
    double set_hue(double value);
    double set_saturation(double value);
    double set_brightness(double value);
    double set_lightness(double value);

    // Plain numbers, since a class can't hold constexpr members of its own type while it is still
    // being defined.
    static constexpr unsigned TRANSPARENT = 0x00000000, WHITE = 0xFFFFFFFF, GRAY = 0xFF808080,
                              BLACK = 0xFF000000, BROWN = 0xFF8B4513, YELLOW = 0xFFFFFF00,
                              ORANGE = 0xFFFFA500, RED = 0xFFFF0000, PINK = 0xFFFFC0CB, BLUE = 0xFF0000FF,
                              PURPLE = 0xFF800080, MAGENTA = 0xFFFF00FF, LIME = 0xFF00FF00,
                              GREEN = 0xFF008000, CYAN = 0xFF00FFFF;

  private:
    int argb;
};

} // namespace flixel::util

// The way back from a script value, the counterpart of `operator Value`.
template <> struct From<flixel::util::FlxColor> {
    static flixel::util::FlxColor value(const Value& value) { return value.toInt(); }
};
