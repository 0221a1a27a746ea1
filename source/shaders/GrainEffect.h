/*
 * Lays moving noise over a picture. The constructor fills the parameters and signs update() up for
 * each frame of a song; update() moves uTime on, which changes both the random numbers and the
 * angle of the grain's grid. The shader then weakens the noise by the brightness of each pixel and
 * adds it equally to red, green and blue.
 */
#pragma once

#include "shaders/Effect.h"

class Grain : public EffectShader {
  public:
    // noise() blends slopes from the eight corners of a cell, with a curve that is flat at the
    // cell's borders so that no seams show. With a grainsize of 2, a picture 1280 pixels wide
    // spans 640 cells. `calm` holds the grain back at both ends: with a lumamount of 1, black and
    // white give 1 and so no grain, while a light of 0.5 gives 1 - 0.0625, nearly all of it.
    Grain()
        : EffectShader(R"(
#pragma header
uniform float uTime;
uniform float coloramount;
uniform float grainsize;
uniform float lumamount;
uniform bool lockAlpha;

vec4 random(vec2 place) {
    float noise = sin(dot(place + uTime, vec2(12.9898, 78.233))) * 43758.5453;
    return fract(noise * vec4(1.0, 1.2154, 1.3453, 1.3647)) * 2.0 - 1.0;
}

float slope(vec3 cell, vec3 part, vec3 corner) {
    vec3 at = cell + corner / 256.0;
    vec3 gradient = random(vec2(random(at.xy).a, at.z)).rgb * 4.0 - 1.0;
    return dot(gradient, part - corner);
}

float noise(vec3 place) {
    vec3 cell = (floor(place) + 0.5) / 256.0, part = fract(place);
    vec3 blend = part * part * part * (part * (part * 6.0 - 15.0) + 10.0);
    vec4 alongX = mix(vec4(slope(cell, part, vec3(0.0, 0.0, 0.0)), slope(cell, part, vec3(0.0, 1.0, 0.0)),
                           slope(cell, part, vec3(0.0, 0.0, 1.0)), slope(cell, part, vec3(0.0, 1.0, 1.0))),
                      vec4(slope(cell, part, vec3(1.0, 0.0, 0.0)), slope(cell, part, vec3(1.0, 1.0, 0.0)),
                           slope(cell, part, vec3(1.0, 0.0, 1.0)), slope(cell, part, vec3(1.0, 1.0, 1.0))),
                      blend.x);
    vec2 alongY = mix(alongX.xz, alongX.yw, blend.y);
    return mix(alongY.x, alongY.y, blend.z);
}

vec2 turned(vec2 at, float angle) {
    float aspect = openfl_TextureSize.x / openfl_TextureSize.y;
    vec2 p = (at * 2.0 - 1.0) * vec2(aspect, 1.0);
    p = vec2(p.x * cos(angle) - p.y * sin(angle), p.y * cos(angle) + p.x * sin(angle));
    return p / vec2(aspect, 1.0) * 0.5 + 0.5;
}

void main() {
    vec4 color = texture2D(bitmap, openfl_TextureCoordv);
    if (grainsize > 0.0) {
        vec2 place = turned(openfl_TextureCoordv, uTime + 1.425) * openfl_TextureSize / grainsize;
        float light = lumamount * dot(color.rgb, vec3(0.299, 0.587, 0.114));
        float calm = light + smoothstep(0.0, 0.2, 0.2 - light);
        color.rgb += 0.05 * noise(vec3(place, 0.0)) * (1.0 - pow(calm, 4.0));
        if (!lockAlpha) color.a = 1.0;
    }
    gl_FragColor = color;
}
)") {}
    SHADER_PROPERTY(uTime)
    SHADER_PROPERTY(coloramount) // scripts may set it, nothing reads it
    SHADER_PROPERTY(grainsize)   // in pixels of the picture; 0: none
    SHADER_PROPERTY(lumamount)   // how much brightness weakens the grain
    SHADER_PROPERTY(lockAlpha)   // else the whole picture becomes opaque
};

// Film grain, strongest in dark middle tones.
class GrainEffect : public Effect {
  public:
    GrainEffect(double grainSize, double lumAmount, bool lockAlpha) {
        shader->lumamount->value = {lumAmount};
        shader->grainsize->value = {grainSize};
        // Counts only with grain: at a grainSize of 0 the shader leaves alpha as it is.
        shader->lockAlpha->value = {lockAlpha};
        shader->uTime->value = {FlxG::random->float_(0, 8)}; // two of them look different
        // Comes last, as update() adds to the time set above.
        updateWithSong(this);
    }
    // During a song this is called already; a further call in the same frame moves the time twice.
    void update(double elapsed) { advance(shader->uTime, elapsed); }

    Ref<Grain> shader = make<Grain>();
};
