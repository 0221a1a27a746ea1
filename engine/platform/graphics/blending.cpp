/*
 * Settles how a drawn colour meets the one below it. useBlending sets the card's fixed arithmetic
 * for the modes it can do; for the others mixingFragment writes a program that reads both colours
 * from textures and puts out the finished mixture.
 */
#include "platform/graphics/blending.h"

#include <epoxy/gl.h>

namespace platform {

void useBlending(Blend blend) {
    struct Arithmetic {
        unsigned equation, source, target, sourceAlpha, targetAlpha;
    };
    // Where a mode only changes colours that are there already, alpha stays as it is.
    static constexpr Arithmetic table[] = {
        /* Normal   */ {GL_FUNC_ADD, GL_ONE, GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA},
        /* Add      */ {GL_FUNC_ADD, GL_ONE, GL_ONE, GL_ZERO, GL_ONE},
        /* Multiply */ {GL_FUNC_ADD, GL_DST_COLOR, GL_ONE_MINUS_SRC_ALPHA, GL_ZERO, GL_ONE},
        /* Screen   */ {GL_FUNC_ADD, GL_ONE, GL_ONE_MINUS_SRC_COLOR, GL_ONE, GL_ONE_MINUS_SRC_ALPHA},
        /* Subtract */ {GL_FUNC_REVERSE_SUBTRACT, GL_ONE, GL_ONE, GL_ZERO, GL_ONE},
        /* Erase    */ {GL_FUNC_ADD, GL_ZERO, GL_ONE_MINUS_SRC_ALPHA, GL_ZERO, GL_ONE_MINUS_SRC_ALPHA},
    };
    // The rows follow the values of Blend. Modes that needsCopy names have no row, so it must be
    // asked first.
    const Arithmetic& use = table[int(blend)];
    // The mode's equation is for colours only: Subtract gives target minus source, 0.8 - 0.3 =
    // 0.5, while alpha is always added.
    glBlendEquationSeparate(use.equation, GL_FUNC_ADD);
    glBlendFuncSeparate(use.source, use.target, use.sourceAlpha, use.targetAlpha);
}

const char* const mixingVertex = "#version 120\nvoid main() { gl_Position = gl_Vertex; }\n";

std::string mixingFragment(Blend blend) {
    // s: the colour drawn, d: the colour below it, neither premultiplied.
    static constexpr const char* formulas[] = {
        /* Darken     */ "min(s, d)",
        /* Lighten    */ "max(s, d)",
        /* Difference */ "abs(s - d)",
        /* HardLight  */ "mix(2.0 * s * d, 1.0 - 2.0 * (1.0 - s) * (1.0 - d), step(0.5, s))",
        /* Invert     */ "1.0 - d",
        /* Overlay    */ "mix(2.0 * s * d, 1.0 - 2.0 * (1.0 - s) * (1.0 - d), step(0.5, d))",
    };
    // The 1.0e-4 prevents division by an alpha of 0. The result weighs source alone, target alone
    // and the mixture where both lie; two alphas of 0.5 give 0.5 + 0.5 - 0.25 = 0.75.
    return std::string(R"(#version 120
uniform sampler2D layer;
uniform sampler2D below;
uniform vec2 size;
void main() {
    vec4 source = texture2D(layer, gl_FragCoord.xy / size);
    vec4 target = texture2D(below, gl_FragCoord.xy / size);
    vec3 s = source.rgb / max(source.a, 1.0e-4);
    vec3 d = target.rgb / max(target.a, 1.0e-4);
    vec3 mixed = )") +
           formulas[int(blend) - int(Blend::Darken)] + R"(;
    gl_FragColor = vec4(source.rgb * (1.0 - target.a) + target.rgb * (1.0 - source.a) + mixed * source.a * target.a,
                        source.a + target.a - source.a * target.a);
}
)";
}

} // namespace platform
