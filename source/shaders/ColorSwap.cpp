/*
 * Shifts the hue, saturation and brightness of a sprite by one of two ways. The setters of the
 * wrapper pass their numbers to shift(), which keeps them in a plain array until findParameters()
 * moves them into uTime. When the sprite is drawn, dress() writes them into the quad, or leaves
 * the work to the shader's own program if the outline is on.
 */
#include "shaders/ColorSwap.h"

#include "platform/graphics/renderer.h"
#include "settings/ClientPrefs.h"

using openfl::display::ShaderParameter;

// The hue may leave 0 to 1, as toRgb() takes its fraction; the saturation is clamped instead. The
// tiny e keeps greys, where d is 0, from dividing by zero. The outline whitens pixels of at most
// half alpha that have a visible one three pixels to a side, above or below.
static constexpr char FRAGMENT[] = R"(
#pragma header
uniform vec3 uTime;
uniform bool awesomeOutline;

vec3 toHsv(vec3 c) {
    vec4 p = mix(vec4(c.bg, -1.0, 2.0 / 3.0), vec4(c.gb, 0.0, -1.0 / 3.0), step(c.b, c.g));
    vec4 q = mix(vec4(p.xyw, c.r), vec4(c.r, p.yzx), step(p.x, c.r));
    float d = q.x - min(q.w, q.y);
    float e = 1.0e-10;
    return vec3(abs(q.z + (q.w - q.y) / (6.0 * d + e)), d / (q.x + e), q.x);
}

vec3 toRgb(vec3 c) {
    vec3 p = abs(fract(c.xxx + vec3(1.0, 2.0 / 3.0, 1.0 / 3.0)) * 6.0 - 3.0);
    return c.z * mix(vec3(1.0), clamp(p - 1.0, 0.0, 1.0), c.y);
}

bool shows(vec2 distance) { return flixel_texture2D(bitmap, openfl_TextureCoordv + distance).a != 0.0; }

void main() {
    vec4 color = flixel_texture2D(bitmap, openfl_TextureCoordv);
    vec3 hsv = toHsv(color.rgb);
    hsv = vec3(hsv.x + uTime.x, clamp(hsv.y + uTime.y, 0.0, 1.0), hsv.z * (1.0 + uTime.z));
    color.rgb = toRgb(hsv);

    vec2 width = 3.0 / openfl_TextureSize;
    if (awesomeOutline && color.a <= 0.5 &&
        (shows(vec2(width.x, 0.0)) || shows(vec2(-width.x, 0.0)) || shows(vec2(0.0, width.y)) || shows(vec2(0.0, -width.y))))
        color = vec4(1.0, 1.0, 1.0, 1.0);
    gl_FragColor = color;
}
)";

// Put together on the first call and shared by all these shaders.
const String& ColorSwapShader::text() {
    static const String text = withHeader(FRAGMENT);
    return text;
}

ColorSwapShader::ColorSwapShader() : FlxGraphicsShader(text()) {}

void ColorSwapShader::shift(int element, double value) {
    // Once the parameters are in use, the array is out of date and must not be written or read.
    if (!isAsked) {
        shifts[element] = value;
        return;
    }
    uTime->setElement(element, value);
}

void ColorSwapShader::findParameters() {
    FlxGraphicsShader::findParameters();
    // A second pass would put the old shifts back over what has been set since.
    if (isAsked) return;
    isAsked = true;
    uTime->value = Array<>(Array<double>{shifts[0], shifts[1], shifts[2]});
    awesomeOutline->value = {false};
}

void ColorSwapShader::dress(platform::Quad& quad) {
    double now[3] = {shifts[0], shifts[1], shifts[2]};
    if (isAsked) {
        // A quad carries only three numbers and no outline, so this case needs the full program.
        if (awesomeOutline->element(0).toBool()) return FlxGraphicsShader::dress(quad);
        // Scripts can write uTime past the wrapper, so the parameter counts here and not hue_ and
        // its like.
        Ref<ShaderParameter> time = uTime;
        for (int i = 0; i < 3; ++i) now[i] = time->element(i).toFloat();
    }
    quad.hue = float(now[0]), quad.saturation = float(now[1]), quad.brightness = float(now[2]);
}

// ---- the wrapper ----

double ColorSwap::set_hue(double value) {
    shader->shift(0, value);
    return hue_ = value;
}

double ColorSwap::set_saturation(double value) {
    shader->shift(1, value);
    return saturation_ = value;
}

double ColorSwap::set_brightness(double value) {
    shader->shift(2, value);
    return brightness_ = value;
}

void ColorSwap::set(double hue, double saturation, double brightness) {
    set_hue(hue);
    set_saturation(saturation);
    set_brightness(brightness);
}

void ColorSwap::takeColoursOf(int lane) {
    if (lane < 0 || lane >= ClientPrefs::arrowHSV.length) return;
    const Array<int> row = ClientPrefs::arrowHSV[lane];
    // A row of 180, -50, 20 becomes 0.5, -0.5 and 0.2: half a turn, 0.5 less saturation and 1.2
    // times the brightness.
    if (!row.isNull()) set(row[0] / 360.0, row[1] / 100.0, row[2] / 100.0);
}
