#pragma once
#include <epoxy/gl.h>
#include <string>

namespace platform {

// Goes before the texts below. Quads are flat: a driver that is told so divides nothing by the distance,
// which a software renderer feels in every pixel.
inline std::string withVersion(bool vertex, const char* text) {
    if (epoxy_gl_version() < 30) return std::string("#version 120\n") + text;
    const char* words = vertex ? "#define attribute in\n#define varying noperspective out\n"
                               : "#define varying noperspective in\n";
    return std::string("#version 130\n") + words + text;
}

// Places are in pixels of the target; `view` (scale, shift) takes them to OpenGL's -1..1.
inline constexpr const char* plainVertex = R"(
uniform vec4 view;
attribute vec2 openfl_Position;
attribute vec2 openfl_TextureCoord;
attribute vec4 colorMultiplier;
varying vec2 place;
varying vec4 tint;
void main() {
    place = openfl_TextureCoord;
    tint = colorMultiplier;
    gl_Position = vec4(openfl_Position * view.xy + view.zw, 0.0, 1.0);
}
)";

// The tint is premultiplied; additive quads have alpha 0 in it.
inline constexpr const char* plainFragment = R"(
uniform sampler2D bitmap;
varying vec2 place;
varying vec4 tint;
void main() { gl_FragColor = texture2D(bitmap, place) * tint; }
)";

inline constexpr const char* fullVertex = R"(
uniform vec4 view;
attribute vec2 openfl_Position;
attribute vec2 openfl_TextureCoord;
attribute float alpha;
attribute vec3 colorMultiplier;
attribute vec4 colorOffset;
attribute vec4 shift;
varying vec2 place;
varying vec4 multiplier;
varying vec4 offset;
varying vec4 shifts;
void main() {
    place = openfl_TextureCoord;
    multiplier = vec4(colorMultiplier, alpha);
    offset = colorOffset / 255.0;
    shifts = shift;
    gl_Position = vec4(openfl_Position * view.xy + view.zw, 0.0, 1.0);
}
)";

// Multiplies and offsets the plain colour, then shifts hue, saturation and brightness of the premultiplied
// one. Free of branches: a software renderer computes both sides anyway.
inline constexpr const char* fullFragment = R"(
uniform sampler2D bitmap;
varying vec2 place;
varying vec4 multiplier;
varying vec4 offset;
varying vec4 shifts; // hue, saturation, brightness, and what remains of alpha: 0 for additive quads

vec3 toHsv(vec3 c) {
    vec4 p = mix(vec4(c.bg, -1.0, 2.0 / 3.0), vec4(c.gb, 0.0, -1.0 / 3.0), step(c.b, c.g));
    vec4 q = mix(vec4(p.xyw, c.r), vec4(c.r, p.yzx), step(p.x, c.r));
    float d = q.x - min(q.w, q.y);
    return vec3(abs(q.z + (q.w - q.y) / (6.0 * d + 1.0e-10)), d / (q.x + 1.0e-10), q.x);
}

vec3 toRgb(vec3 c) {
    vec3 p = abs(fract(c.xxx + vec3(1.0, 2.0 / 3.0, 1.0 / 3.0)) * 6.0 - 3.0);
    return c.z * mix(vec3(1.0), clamp(p - 1.0, 0.0, 1.0), c.y);
}

void main() {
    vec4 texel = texture2D(bitmap, place);
    vec4 colour = vec4(texel.rgb / max(texel.a, 1.0e-4), texel.a);
    colour = clamp(colour * vec4(multiplier.rgb, 1.0) + offset, 0.0, 1.0);
    colour.a *= multiplier.a * step(1.0e-4, texel.a);
    vec3 hsv = toHsv(colour.rgb * colour.a);
    hsv = vec3(hsv.x + shifts.x, clamp(hsv.y + shifts.y, 0.0, 1.0), hsv.z * (1.0 + shifts.z));
    gl_FragColor = vec4(toRgb(hsv), colour.a * shifts.w);
}
)";

} // namespace platform
