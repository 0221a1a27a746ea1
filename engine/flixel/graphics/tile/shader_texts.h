/*
 * Holds the GLSL pieces that carry alpha and colour changes from the vertices to the pixels. The
 * vertex texts fill the varyings, and the fragment texts apply them to a texel whose colour is
 * already multiplied by its alpha.
 */
#pragma once

// What "#pragma header" and "#pragma body" stand for in shaders of sprites, and the shader that draws
// normally. Scripts can read these texts and replace them.
namespace flixel::graphics::tile {

// The varyings have to match those in fragmentHeader by name and type, or the program won't link.
inline constexpr char vertexHeader[] = R"(
#pragma version
#pragma precision
attribute float openfl_Alpha;
attribute vec4 openfl_ColorMultiplier;
attribute vec4 openfl_ColorOffset;
attribute vec4 openfl_Position;
attribute vec2 openfl_TextureCoord;
varying float openfl_Alphav;
varying vec4 openfl_ColorMultiplierv;
varying vec4 openfl_ColorOffsetv;
varying vec2 openfl_TextureCoordv;
uniform mat4 openfl_Matrix;
uniform bool openfl_HasColorTransform;
uniform vec2 openfl_TextureSize;
)";

// Offsets come in on a scale of 0 to 255: 51 becomes 0.2. Without a colour transform both colour
// varyings stay unwritten, so fragments must check the flag before they read them.
inline constexpr char vertexBody[] = R"(
openfl_Alphav = openfl_Alpha;
openfl_TextureCoordv = openfl_TextureCoord;
if (openfl_HasColorTransform) {
    openfl_ColorMultiplierv = openfl_ColorMultiplier;
    openfl_ColorOffsetv = openfl_ColorOffset / 255.0;
}
gl_Position = openfl_Matrix * openfl_Position;
)";

// flixel_texture2D() divides the alpha out before it changes colours, and multiplies it in again
// after. Red 0.25 at alpha 0.5 is really 0.5; an offset of 0.2 makes it 0.7, stored as 0.35. The
// early return for alpha 0 avoids a division by zero.
inline constexpr char fragmentHeader[] = R"(
#pragma version
#pragma precision
varying float openfl_Alphav;
varying vec4 openfl_ColorMultiplierv;
varying vec4 openfl_ColorOffsetv;
varying vec2 openfl_TextureCoordv;
uniform bool openfl_HasColorTransform;
uniform vec2 openfl_TextureSize;
uniform sampler2D bitmap;
uniform bool hasTransform;
uniform bool hasColorTransform;
vec4 flixel_texture2D(sampler2D bitmap, vec2 coord) {
    vec4 color = texture2D(bitmap, coord);
    if (!hasTransform) return color;
    if (color.a == 0.0) return vec4(0.0, 0.0, 0.0, 0.0);
    if (!hasColorTransform) return color * openfl_Alphav;
    color = vec4(color.rgb / color.a, color.a);
    color = clamp(color * openfl_ColorMultiplierv + openfl_ColorOffsetv, 0.0, 1.0);
    if (color.a > 0.0) return vec4(color.rgb * color.a * openfl_Alphav, color.a * openfl_Alphav);
    return vec4(0.0, 0.0, 0.0, 0.0);
}
)";

// The alpha multiplier is fixed at 1.0 here, so that openfl_Alphav alone scales the alpha.
inline constexpr char fragmentBody[] = R"(
vec4 color = texture2D(bitmap, openfl_TextureCoordv);
if (color.a == 0.0) {
    gl_FragColor = vec4(0.0, 0.0, 0.0, 0.0);
} else if (openfl_HasColorTransform) {
    color = vec4(color.rgb / color.a, color.a);
    vec4 colorMultiplier = vec4(openfl_ColorMultiplierv.rgb, 1.0);
    color = clamp(color * colorMultiplier + openfl_ColorOffsetv, 0.0, 1.0);
    if (color.a > 0.0) gl_FragColor = vec4(color.rgb * color.a * openfl_Alphav, color.a * openfl_Alphav);
    else gl_FragColor = vec4(0.0, 0.0, 0.0, 0.0);
} else {
    gl_FragColor = color * openfl_Alphav;
}
)";

inline constexpr char defaultFragment[] = R"(
#pragma header
void main(void) {
    gl_FragColor = flixel_texture2D(bitmap, openfl_TextureCoordv);
}
)";

// The lines after the body marker must stay there, as they overwrite what the body wrote: alphas
// of 0.5 and 0.5 give 0.25, and the sprite's own colours replace the general ones.
inline constexpr char defaultVertex[] = R"(
#pragma header
attribute float alpha;
attribute vec4 colorMultiplier;
attribute vec4 colorOffset;
uniform bool hasColorTransform;
void main(void) {
#pragma body
    openfl_Alphav = openfl_Alpha * alpha;
    if (hasColorTransform) {
        openfl_ColorOffsetv = colorOffset / 255.0;
        openfl_ColorMultiplierv = colorMultiplier;
    }
}
)";

} // namespace flixel::graphics::tile
