/*
 * Builds shaders from text, draws a white sprite or a whole camera through them, and reads back
 * one pixel and the log. The fixture collects log lines in a string, because a refused shader
 * shows itself mainly there: the sprite is then drawn as if it had no shader. Parameters are found
 * by reading the text, not by asking the compiler, and their values are fetched when a frame is
 * drawn. Texts are compiled as soon as the shader is made, so messages can be checked without a
 * frame.
 */
#include "flixel/FlxCamera.h"
#include "flixel/FlxSprite.h"
#include "flixel/addons/display/FlxRuntimeShader.h"
#include "openfl/filters/BitmapFilter.h"
#include "platform/log.h"
#include "support/test_game.h"

#include <gtest/gtest.h>

using namespace flixel;
using addons::display::FlxRuntimeShader;
using openfl::display::ShaderInput;
using openfl::display::ShaderParameter;

struct ShaderTest : testing::Test {
    ShaderTest() {
        // The string is static, since the listener captures nothing, and so it outlives a single
        // test. What the making of the game wrote is dropped here too.
        log.clear();
        platform::setLogListener([](std::string_view line) { log.append(line).append("\n"); });
    }
    // Runs before the game member is destroyed, so messages from its end are not collected.
    ~ShaderTest() override { platform::setLogListener(nullptr); }

    // The pixel that a white sprite shows with the shader.
    uint32_t drawnWith(const Ref<FlxRuntimeShader>& shader) {
        Ref<FlxSprite> sprite = game.add(make<FlxSprite>(4, 4, bitmapOf({"WW", "WW"})));
        sprite->shader = shader;
        uint32_t pixel = game.frame().pixel(5, 5);
        // Without this the sprites of earlier calls would stay at the same place and be drawn
        // along with the next one.
        FlxG::state->remove(sprite, true);
        return pixel;
    }

    static inline std::string log;
    TestGame game;
};

// Mods rely on what is found in their texts, odd as some of it is.
TEST_F(ShaderTest, FindsWhatTheTextDeclares) {
    struct Case {
        const char *text, *name;
        int components; // -1: not found, 0: never sent
    };
    const Case cases[] = {
        {"uniform vec3 place;", "place", 3},
        {"// uniform float inComment;", "inComment", 1},
        {"uniform float many[8];", "many", 1},
        {"uniform float a, b;", "a", 1},
        {"uniform float a, b;", "b", -1},
        {"uniform  float spaced;", "spaced", -1},
        {"uniform float\tspaced;", "spaced", -1},
        {"uniform highp float precise;", "precise", -1},
        {"uniform highp float precise;", "float", 0},
        {"uniform float gl_own; uniform mat4 after;", "after", 16},
        {"uniform float gl_own;", "gl_own", -1},
        {"uniform mat2x3 odd;", "odd", 0},
    };
    // The search is plain text: one space, a type, one space, a name. In "uniform highp float
    // precise;" it takes highp for the type and float for the name, so precise is not found and
    // float has an unknown type with 0 components. A declaration inside a comment counts like a
    // real one, and names that start with gl_ are left out.
    for (const Case& c : cases) {
        SCOPED_TRACE(c.text);
        Ref<ShaderParameter> found =
            make<FlxRuntimeShader>(c.text)->data.get(c.name).to<Ref<ShaderParameter>>();
        EXPECT_EQ(found ? found->components : -1, c.components);
    }
    Ref<FlxRuntimeShader> shader = make<FlxRuntimeShader>("uniform sampler2D sheet;");
    EXPECT_TRUE(shader->data.get("sheet").to<Ref<ShaderInput>>());
    // Only a fragment text was given, so this parameter comes from the vertex text that is filled
    // in by default.
    EXPECT_TRUE(shader->colorMultiplier); // of the standard vertex text
}

constexpr char painter[] = R"(#pragma header
uniform vec3 paint;
uniform bool dark;
void main() { gl_FragColor = dark ? vec4(0.0, 0.0, 0.0, 1.0) : vec4(paint, 1.0) * flixel_texture2D(bitmap, openfl_TextureCoordv).a; })";

TEST_F(ShaderTest, DrawsWithTheValuesOfTheMoment) {
    Ref<FlxRuntimeShader> shader = make<FlxRuntimeShader>(painter);
    EXPECT_EQ(drawnWith(shader), 0xFF000000); // nothing set
    Array<double> paint = {1, 0, 1};
    shader->setFloatArray("paint", paint);
    EXPECT_EQ(drawnWith(shader), 0xFFFF00FF);
    // The shader keeps the array itself, not a copy, so a change made after the call shows in the
    // next frame: {0, 0, 1} is blue.
    paint.set(0, 0);
    EXPECT_EQ(drawnWith(shader), 0xFF0000FF);
    shader->setFloatArray("paint", {1, 1}); // too short counts as nothing
    EXPECT_EQ(drawnWith(shader), 0xFF000000);
    shader->setFloatArray("paint", paint);
    shader->setBool("dark", true);
    EXPECT_EQ(drawnWith(shader), 0xFF000000);

    shader->setBool("dark", false);
    shader->glFragmentSource = shader->glFragmentSource.replace("vec4(paint, 1.0)", "vec4(paint.zyx, 1.0)");
    // The values outlive the new text: paint is still {0, 0, 1}, and read backwards as zyx it
    // gives red.
    EXPECT_EQ(drawnWith(shader), 0xFFFF0000); // another text, the same value
}

TEST_F(ShaderTest, DrawsNormallyWhenTheTextIsRefused) {
    for (const char* text :
         {"no program at all", "", "#pragma header\nvoid main() { gl_FragColor = nothing; }"}) {
        log.clear();
        EXPECT_EQ(drawnWith(make<FlxRuntimeShader>(text)), 0xFFFFFFFF);
        // A second shader with the same refused text must draw as well, but without a second
        // message in the log.
        EXPECT_EQ(drawnWith(make<FlxRuntimeShader>(text)), 0xFFFFFFFF);
        size_t told = log.find("Can't compile shader");
        EXPECT_NE(told, log.npos) << text;
        EXPECT_EQ(log.find("Can't compile shader", told + 1), log.npos) << text;
    }
    EXPECT_EQ(drawnWith(make<FlxRuntimeShader>()), 0xFFFFFFFF);
}

TEST_F(ShaderTest, TakesNewerWordsAndWhatOthersWriteBeforeTheHeader) {
    for (const char* text :
         {"#pragma header\nvoid main() { gl_FragColor = round(texture(bitmap, openfl_TextureCoordv)) * "
          "float(5 % 2); }",
          "precision mediump float;\n#pragma header\nvoid main() { gl_FragColor = vec4(1.0); }"}) {
        EXPECT_EQ(drawnWith(make<FlxRuntimeShader>(text)), 0xFFFFFFFF);
        // White is also what a refused text gives, so only the log tells that these were accepted.
        // In the first text 5 % 2 is 1 and leaves the white as it is.
        EXPECT_EQ(log.find("Can't compile"), log.npos) << log;
    }
}

TEST_F(ShaderTest, NamesFileAndLineOfWhatIsWrong) {
    make<FlxRuntimeShader>("#pragma header\n\nvoid main() {\n    gl_FragColor = missing;\n}", nullptr,
                           nullptr, "mods/shaders/wave");
    EXPECT_NE(log.find("Can't compile shader: mods/shaders/wave.frag:4"), log.npos) << log;
    make<FlxRuntimeShader>(nullptr, "#pragma header\nvoid main() {\n#pragma body\n  oops; }", nullptr,
                           "mods/shaders/wave");
    EXPECT_NE(log.find("mods/shaders/wave.vert:"), log.npos) << log;
}

TEST_F(ShaderTest, NamesMissingParametersInTheLog) {
    Ref<FlxRuntimeShader> shader = make<FlxRuntimeShader>(painter);
    EXPECT_TRUE(shader->getFloat("paint").isNull()); // never set
    EXPECT_TRUE(shader->getFloat("dark").isNull());  // another kind
    // Two calls with the same missing name, of which only the first may be logged.
    for (int frame : {1, 2}) shader->setInt("nowhere", frame);
    shader->setSampler2D("paint", nullptr);
    EXPECT_TRUE(shader->getFloatArray("paint").isNull());
    shader->setFloat("paint", 0.5);
    // One number is stored and returned although paint is declared with three components.
    EXPECT_EQ(shader->getFloat("paint").toFloat(), 0.5);
    // The first and the last place of a line are the same only if it stands in the log exactly
    // once.
    for (const char* line :
         {"[WARN] Shader float property paint not found.", "[WARN] Shader float property dark not found.",
          "[WARN] Shader int property nowhere not found.",
          "[WARNING] Shader sampler2D property paint not found."})
        EXPECT_TRUE(log.find(line) != log.npos && log.find(line) == log.rfind(line)) << line;
    // Asking for the array above gave null without a message, unlike the single float.
    EXPECT_EQ(log.find("float[]"), log.npos);
}

TEST_F(ShaderTest, FiltersAWholeCamera) {
    game.add(make<FlxSprite>(4, 4, bitmapOf({"R"})));
    Ref<FlxRuntimeShader> swap =
        make<FlxRuntimeShader>("#pragma header\nvoid main() { gl_FragColor = flixel_texture2D(bitmap, "
                               "openfl_TextureCoordv).bgra; }");
    FlxG::camera->setFilters({make<openfl::filters::ShaderFilter>(swap)});
    // Red is (1, 0, 0, 1), and read as bgra it becomes (0, 0, 1, 1), which is blue.
    EXPECT_EQ(game.frame().pixel(4, 4), 0xFF0000FF);
}
