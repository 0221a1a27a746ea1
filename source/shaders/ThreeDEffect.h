/*
 * Draws a picture on a flat board in space by following a ray from the eye through every pixel and
 * looking up the colour where it meets the board. The effect creates the shader and fills its four
 * uniforms in the constructor; later changes go to the shader's own properties.
 */
#pragma once

#include "shaders/Effect.h"

class ThreeDShader : public EffectShader {
  public:
    // The board turns about x first, then y, then z. A ray almost parallel to it has its slant
    // held at 0.001 or more, so the division stays finite; one exactly parallel gets a hit far
    // outside and stays transparent. With x at half a turn and depth -0.5, a pixel at 0.75 across
    // hits at -0.444, which along() turns back into 0.75.
    ThreeDShader()
        : EffectShader(R"(
#pragma header
uniform float xrot;
uniform float yrot;
uniform float zrot;
uniform float dept;

const float aspect = 1280.0 / 720.0;

// Where the ray from the eye meets the board, in lengths of one of its edges.
float along(vec3 edge, vec3 hit) { return dot(hit, edge) / dot(edge, edge) + 0.5; }

void main() {
    vec3 ray = normalize(vec3((2.0 * openfl_TextureCoordv - 1.0) * vec2(aspect, 1.0), 1.0));
    vec3 s = sin(vec3(xrot, yrot, zrot)), c = cos(vec3(xrot, yrot, zrot));
    mat3 turn = mat3(c.y * c.z, c.y * s.z, -s.y,
                     s.x * s.y * c.z - c.x * s.z, s.x * s.y * s.z + c.x * c.z, s.x * c.y,
                     c.x * s.y * c.z + s.x * s.z, c.x * s.y * s.z - s.x * c.z, c.x * c.y);
    vec3 right = turn * vec3(-aspect, 0.0, 0.0), up = turn * vec3(0.0, 1.0, 0.0);
    vec3 normal = normalize(cross(right, up)), middle = vec3(0.0, 0.0, dept);

    float slant = dot(normal, ray);
    slant = sign(slant) * max(abs(slant), 0.001);
    vec3 hit = slant == 0.0 ? vec3(1.0e9) : ray * dot(normal, middle) / slant - middle;
    vec2 at = vec2(along(right, hit), along(up, hit));
    gl_FragColor = vec4(0.0);
    if (abs(at.x - 0.5) < 0.5 && abs(at.y - 0.5) < 0.5) {
        vec3 color = flixel_texture2D(bitmap, at).rgb;
        gl_FragColor = vec4(color, color.b == 0.0 ? 0.0 : 1.0);
    }
}
)") {}
    SHADER_PROPERTY(xrot) // radians
    SHADER_PROPERTY(yrot)
    SHADER_PROPERTY(zrot)
    SHADER_PROPERTY(dept) // place along the line of sight
};

// Shows a picture as a board in space, turned by three angles. With half a turn about x, at a depth of -0.5,
// it looks as if nothing had been done.
class ThreeDEffect : public Effect {
  public:
    // At depth 0 the eye lies in the board's plane, and rays that cross it all hit the middle.
    explicit ThreeDEffect(double xRotation = 0, double yRotation = 0, double zRotation = 0,
                          double depth = 0) {
        shader->xrot->value = {xRotation};
        shader->yrot->value = {yRotation};
        shader->zrot->value = {zRotation};
        shader->dept->value = {depth};
    }

    Ref<ThreeDShader> shader = make<ThreeDShader>();
};
