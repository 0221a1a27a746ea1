/*
 * Makes a picture look like a worn tape on a curved screen: it bends the coordinates, reads the
 * picture through tape(), which tears and rolls it, then darkens the edges and mixes in noise. The
 * effect gives the uniforms their first values and signs up for updates; update() moves the clock
 * that drives the movement and passes on the window's present size.
 */
#include "shaders/VCRDistortionEffect.h"

#include "openfl/Lib.h"

// tape() runs seven times for a pixel, once for the base colour and twice for each of red, green
// and blue, so work added there costs sevenfold. Its band passes from top to bottom in four
// seconds; the tear has full strength at its centre and a sixth of it half a picture away. On the
// curved screen the corner (1, 1) lands near (1.03, 1.05), outside the picture, and becomes
// transparent. A still vignette leaves 0.75 * 0.75, about 0.56, of the brightness at a corner of
// the picture.
VCRDistortionShader::VCRDistortionShader()
    : EffectShader(R"(
#pragma header
uniform float iTime;
uniform bool vignetteOn;
uniform bool perspectiveOn;
uniform bool distortionOn;
uniform bool scanlinesOn;
uniform bool vignetteMoving;
uniform float glitchModifier;
uniform vec3 iResolution;

float onOff(float a, float b, float threshold) { return step(threshold, sin(iTime + a * cos(iTime * b))); }

// The picture, torn sideways in a band that wanders down, and rolling.
vec4 tape(vec2 at) {
    if (distortionOn) {
        float distance = at.y - fract(iTime / 4.0);
        float band = 1.0 / (1.0 + 20.0 * distance * distance);
        float tear = sin(at.y * 10.0 + iTime) / 50.0 * onOff(4.0, 4.0, 0.3) * (1.0 + cos(iTime * 80.0)) * band;
        float roll = sin(iTime) * sin(iTime * 20.0) + 0.5 + 0.1 * sin(iTime * 200.0) * cos(iTime);
        at.x += tear * glitchModifier * 2.0;
        at.y = fract(at.y + 0.4 * onOff(2.0, 3.0, 0.9) * roll * glitchModifier);
    }
    return flixel_texture2D(bitmap, at);
}

vec2 onCurvedScreen(vec2 at) {
    vec2 p = (at - 0.5) * 2.2;
    p.x *= 1.0 + p.y * p.y / 25.0;
    p.y *= 1.0 + p.x * p.x / 16.0;
    return (p / 2.0 + 0.5) * 0.92 + 0.04;
}

float random(vec2 p) {
    return fract(sin(dot(p, vec2(15.5151, 42.2561))) * 12341.14122 * sin(iTime * 0.03));
}

float noise(vec2 p) {
    vec2 cell = floor(p), part = fract(p);
    vec2 blend = part * part * (3.0 - 2.0 * part);
    float upper = mix(random(cell), random(cell + vec2(1.0, 0.0)), blend.x);
    float lower = mix(random(cell + vec2(0.0, 1.0)), random(cell + vec2(1.0, 1.0)), blend.x);
    return mix(upper, lower, blend.y);
}

void main() {
    vec2 at = perspectiveOn ? onCurvedScreen(openfl_TextureCoordv) : openfl_TextureCoordv;
    vec4 color = tape(at);
    // Fringes, and faint ghosts further off.
    color.r = tape(at + vec2(0.001, 0.001)).r + 0.05 + 0.08 * tape(at + vec2(0.01975, -0.01925)).r;
    color.g = tape(at + vec2(0.0, -0.002)).g + 0.05 + 0.05 * tape(at + vec2(-0.0165, -0.017)).g;
    color.b = tape(at + vec2(-0.002, 0.0)).b + 0.05 + 0.08 * tape(at + vec2(-0.017, -0.0135)).b;
    color = clamp(0.6 * color + 0.4 * color * color, 0.0, 1.0);

    float strength = vignetteMoving ? 3.0 + 0.3 * sin(iTime + 5.0 * cos(iTime * 5.0)) : 1.0;
    vec2 dark = 1.0 - strength * (at - 0.5) * (at - 0.5);
    if (vignetteOn) color *= dark.x * dark.y;

    color = mix(color, vec4(noise(at * 75.0)), 0.05);
    bool isInside = at == clamp(at, 0.0, 1.0);
    gl_FragColor = isInside ? color : vec4(0.0);
}
)") {}

// Needs the current display object to be on a stage already, as the pointer is used unchecked.
static Array<> windowSize() {
    Ref<openfl::display::Stage> stage = openfl::Lib::current->stage;
    return {double(stage->stageWidth), double(stage->stageHeight)};
}

// Vignette and scanlines have no parameter and start switched on; their setters change them later.
VCRDistortionEffect::VCRDistortionEffect(double glitch, bool distortion, bool perspective,
                                         bool vignetteMoving) {
    shader->iTime->value = {0};
    shader->vignetteOn->value = {true};
    shader->scanlinesOn->value = {true};
    shader->perspectiveOn->value = {perspective};
    shader->distortionOn->value = {distortion};
    shader->vignetteMoving->value = {vignetteMoving};
    shader->glitchModifier->value = {glitch};
    shader->iResolution->value = windowSize();
    // Comes last, so the uniforms have their values before updates can arrive.
    updateWithSong(this);
}

void VCRDistortionEffect::update(double elapsed) {
    advance(shader->iTime, elapsed);
    // Read anew with each update, so a resized window is followed.
    shader->iResolution->value = windowSize();
}
