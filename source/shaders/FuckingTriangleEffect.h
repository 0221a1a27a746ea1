/*
 * Draws a textured pyramid without any geometry of its own, inside a fragment shader. For each
 * pixel main() builds the view and hands six triangles, two for the base and four for the sides,
 * to paint(), which checks whether the pixel lies in the triangle and keeps the nearest hit. The
 * effect object only sets the two angles.
 */
#pragma once

#include "shaders/Effect.h"

// Colour and depth are passed through all six calls of paint(). The depth starts at 1, the far
// limit, and a triangle behind the nearest one so far is dropped, so the sides need no sorting.
// The final alpha is 1, so the sky also covers what was transparent.
class FuckingTriangle : public EffectShader {
  public:
    // In paint(), `place` turns picture coordinates into those of the projection, with y upwards:
    // (0, 0) becomes (-1, 1). The picture's points are divided by w before they are blended and
    // the result by the blended 1 / w, or the texture would bend with distance. Halfway on the
    // screen between u = 0 at w = 1 and u = 1 at w = 3 this gives (1/6) / (2/3) = 0.25, not 0.5.
    FuckingTriangle()
        : EffectShader(R"(
#pragma header
uniform float rotX;
uniform float rotY;

mat4 perspective(float degrees, float aspect, float near, float far) {
    float focus = 1.0 / tan(radians(degrees) / 2.0), depth = near - far;
    return mat4(focus / aspect, 0.0, 0.0, 0.0, 0.0, focus, 0.0, 0.0,
                0.0, 0.0, (far + near) / depth, -1.0, 0.0, 0.0, 2.0 * far * near / depth, 0.0);
}

mat4 translate(vec3 by) {
    return mat4(1.0, 0.0, 0.0, 0.0, 0.0, 1.0, 0.0, 0.0, 0.0, 0.0, 1.0, 0.0, by, 1.0);
}

mat4 rotateX(float degrees) {
    float s = sin(radians(degrees)), c = cos(radians(degrees));
    return mat4(1.0, 0.0, 0.0, 0.0, 0.0, c, -s, 0.0, 0.0, s, c, 0.0, 0.0, 0.0, 0.0, 1.0);
}

mat4 rotateY(float degrees) {
    float s = sin(radians(degrees)), c = cos(radians(degrees));
    return mat4(c, 0.0, s, 0.0, 0.0, 1.0, 0.0, 0.0, -s, 0.0, c, 0.0, 0.0, 0.0, 0.0, 1.0);
}

// The weights of the corners at a point of their triangle; one is negative outside.
vec3 bary(vec2 a, vec2 b, vec2 c, vec2 point) {
    vec2 ab = b - a, ac = c - a, ap = point - a;
    float area = ab.x * ac.y - ac.x * ab.y;
    float toB = (ap.x * ac.y - ac.x * ap.y) / area, toC = (ab.x * ap.y - ap.x * ab.y) / area;
    return vec3(1.0 - toB - toC, toB, toC);
}

float baryLerp(float a, float b, float c, vec3 weights) { return dot(vec3(a, b, c), weights); }
vec2 uvLerp(vec2 a, vec2 b, vec2 c, vec3 weights) { return a * weights.x + b * weights.y + c * weights.z; }

// The corners of the triangle as places, each with its point of the picture.
void paint(mat4 view, vec3 a, vec2 uvA, vec3 b, vec2 uvB, vec3 c, vec2 uvC, inout vec3 color, inout float depth) {
    vec4 seenA = view * vec4(a, 1.0), seenB = view * vec4(b, 1.0), seenC = view * vec4(c, 1.0);
    vec2 place = vec2(2.0, -2.0) * openfl_TextureCoordv + vec2(-1.0, 1.0);
    vec3 weights = bary(seenA.xy / seenA.w, seenB.xy / seenB.w, seenC.xy / seenC.w, place);
    if (weights != clamp(weights, 0.0, 1.0)) return;
    float z = baryLerp(seenA.z / seenA.w, seenB.z / seenB.w, seenC.z / seenC.w, weights);
    if (z > depth || abs(z) > 1.0) return;
    depth = z;
    vec2 uv = uvLerp(uvA / seenA.w, uvB / seenB.w, uvC / seenC.w, weights) /
              baryLerp(1.0 / seenA.w, 1.0 / seenB.w, 1.0 / seenC.w, weights);
    vec4 texel = flixel_texture2D(bitmap, uv);
    color = mix(color, texel.rgb, texel.a);
}

void main() {
    float aspect = openfl_TextureSize.x / openfl_TextureSize.y;
    mat4 view = perspective(70.0, aspect, 0.1, 10.0) * translate(vec3(0.0, -0.3, -2.0)) * rotateX(rotX) * rotateY(rotY);
    vec3 farLeft = vec3(-0.5, 0.0, -0.5), farRight = vec3(0.5, 0.0, -0.5);
    vec3 nearLeft = vec3(-0.5, 0.0, 0.5), nearRight = vec3(0.5, 0.0, 0.5), top = vec3(0.0, 1.0, 0.0);
    vec2 start = vec2(0.0, 1.0), end = vec2(1.0, 1.0), middle = vec2(0.5, 0.0);

    vec3 color = vec3(0.4, 0.6, 0.9);
    float depth = 1.0;
    paint(view, farLeft, start, farRight, end, nearLeft, vec2(0.0), color, depth);
    paint(view, nearLeft, vec2(0.0), farRight, end, nearRight, vec2(1.0, 0.0), color, depth);
    paint(view, farLeft, start, farRight, end, top, middle, color, depth);
    paint(view, nearLeft, start, nearRight, end, top, middle, color, depth);
    paint(view, farLeft, start, nearLeft, end, top, middle, color, depth);
    paint(view, farRight, start, nearRight, end, top, middle, color, depth);
    gl_FragColor = vec4(color, 1.0);
}
)") {}
    // The matrix applies rotY first, around the pyramid's upright axis, and then rotX, which tilts
    // the turned pyramid around the horizontal one.
    SHADER_PROPERTY(rotX) // degrees
    SHADER_PROPERTY(rotY)
};

// Wraps a picture around a pyramid in front of a blue sky.
class FuckingTriangleEffect : public Effect {
  public:
    // Nothing here keeps the pyramid turning; to move it, write the shader's parameters again.
    FuckingTriangleEffect(double rotX, double rotY) {
        shader->rotX->value = {rotX};
        shader->rotY->value = {rotY};
    }

    Ref<FuckingTriangle> shader = make<FuckingTriangle>();
};
