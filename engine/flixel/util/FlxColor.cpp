/*
 * Builds colours from channels, hues or blends, and reads them back. The builders all end in
 * `fromRGB`, which clamps each channel, while HSB and HSL first meet in `fromHue`. The setters of
 * hue, saturation, brightness and lightness read the other properties, build a new colour and
 * replace the whole number. No hue is stored, so a colour that has turned grey reads as hue 0 and
 * can't get its old hue back.
 */
#include "flixel/util/FlxColor.h"

#include <algorithm>
#include <cmath>

namespace flixel::util {

static int channel(double value) { return std::clamp(wholeNumber(value), 0, 255); }
// Rounds halves up: 0.5 becomes 127.5 and then 128.
static int rounded(double part) { return channel(std::floor(part * 255 + 0.5)); }

FlxColor FlxColor::fromRGB(int red, int green, int blue, int alpha) {
    // Unsigned before the shift, as an alpha of 128 or more reaches the sign bit of an int.
    return unsigned(channel(alpha)) << 24 | unsigned(channel(red)) << 16 | unsigned(channel(green)) << 8 |
           unsigned(channel(blue));
}

FlxColor FlxColor::fromRGBFloat(double red, double green, double blue, double alpha) {
    return fromRGB(rounded(red), rounded(green), rounded(blue), rounded(alpha));
}

// `chroma`: the distance between the strongest and the weakest channel, `low`: the weakest.
static FlxColor fromHue(double hue, double chroma, double low, double alpha) {
    // `fmod` keeps the sign, so 360 is added and the rest taken again: -30 becomes 330, which is
    // 5.5 sixths of the circle.
    hue = std::fmod(std::fmod(hue, 360) + 360, 360) / 60;
    // Rises through one sixth and falls through the next. At 90 degrees, 1.5 sixths, it is half
    // the chroma, and row 1 puts it in red beside a full green.
    double middle = chroma * (1 - std::abs(std::fmod(hue, 2) - 1));
    const double order[6][3] = {{chroma, middle, 0}, {middle, chroma, 0}, {0, chroma, middle},
                                {0, middle, chroma}, {middle, 0, chroma}, {chroma, 0, middle}};
    // The clamp keeps the index inside the table.
    const double* rgb = order[std::clamp(wholeNumber(hue), 0, 5)];
    return FlxColor::fromRGBFloat(rgb[0] + low, rgb[1] + low, rgb[2] + low, alpha);
}

FlxColor FlxColor::fromHSB(double hue, double saturation, double brightness, double alpha) {
    // Brightness is the strongest channel: 0.8 with saturation 0.5 gives chroma 0.4 and a weakest
    // channel of 0.4.
    double chroma = brightness * saturation;
    return fromHue(hue, chroma, brightness - chroma, alpha);
}

FlxColor FlxColor::fromHSL(double hue, double saturation, double lightness, double alpha) {
    // Lightness is midway between the strongest and the weakest channel, so chroma has most room
    // at 0.5 and none at 0 or 1. Lightness 0.75 at full saturation gives chroma 0.5, and channels
    // from 0.5 to 1.
    double chroma = (1 - std::abs(2 * lightness - 1)) * saturation;
    return fromHue(hue, chroma, lightness - chroma / 2, alpha);
}

FlxColor FlxColor::interpolate(FlxColor from, FlxColor to, double factor) {
    // A factor outside 0 to 1 runs past the ends, until `fromRGB` clamps it.
    auto between = [factor](int a, int b) { return wholeNumber(a + (b - a) * factor); };
    return fromRGB(between(from.red, to.red), between(from.green, to.green), between(from.blue, to.blue),
                   between(from.alpha, to.alpha));
}

// Gives back the value as it was passed, not as stored: 300 stores 255 and returns 300. The other
// setters do likewise.
int FlxColor::set_red(int value) { return argb = fromRGB(value, green, blue, alpha), value; }
int FlxColor::set_green(int value) { return argb = fromRGB(red, value, blue, alpha), value; }
int FlxColor::set_blue(int value) { return argb = fromRGB(red, green, value, alpha), value; }
int FlxColor::set_alpha(int value) { return argb = fromRGB(red, green, blue, value), value; }

static double strongest(const FlxColor& c) {
    return std::max({c.get_red(), c.get_green(), c.get_blue()}) / 255.0;
}
static double weakest(const FlxColor& c) {
    return std::min({c.get_red(), c.get_green(), c.get_blue()}) / 255.0;
}

double FlxColor::get_hue() const {
    // Divided just as in `strongest`, so that the comparisons with `high` below are exact.
    double r = red / 255.0, g = green / 255.0, b = blue / 255.0;
    double high = strongest(*this), range = high - weakest(*this);
    // Greys have no hue, and the range is a divisor below.
    if (range == 0) return 0;
    // Adding 6 keeps hues just below red positive: -0.5 becomes 5.5, or 330 degrees.
    double sixth = high == r   ? std::fmod((g - b) / range + 6, 6)
                   : high == g ? (b - r) / range + 2
                               : (r - g) / range + 4;
    return sixth * 60;
}
double FlxColor::get_brightness() const { return strongest(*this); }
double FlxColor::get_saturation() const {
    return brightness > 0 ? (strongest(*this) - weakest(*this)) / brightness : 0;
}
double FlxColor::get_lightness() const { return (strongest(*this) + weakest(*this)) / 2; }

double FlxColor::set_hue(double value) {
    return *this = fromHSB(value, saturation, brightness, alpha / 255.0), value;
}
double FlxColor::set_saturation(double value) {
    return *this = fromHSB(hue, value, brightness, alpha / 255.0), value;
}
double FlxColor::set_brightness(double value) {
    return *this = fromHSB(hue, saturation, value, alpha / 255.0), value;
}
double FlxColor::set_lightness(double value) {
    // The `saturation` property is that of HSB, so the one for HSL is worked out here. For
    // channels 255, 128, 128 it is 1, while `saturation` reads about 0.5. Black and white have no
    // range and count as unsaturated.
    double range = 1 - std::abs(2 * lightness - 1);
    double part = range > 0 ? (strongest(*this) - weakest(*this)) / range : 0;
    return *this = fromHSL(hue, part, value, alpha / 255.0), value;
}

} // namespace flixel::util
