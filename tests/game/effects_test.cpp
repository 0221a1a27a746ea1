/*
 * Draws small pictures through shaders in a 128 by 16 game and compares single pixels of the
 * finished frame with numbers reckoned by hand. The table test makes its effects by class name
 * with script values, sets their fields or shader parameters, and hands the shader to the fixture,
 * which turns two frames into one colour with alpha. Two more tests look at grain and at ShaderToy
 * bodies in the same way. The last one draws nothing: it calls the clock functions that an effect
 * leaves with the play state.
 */
#include "flixel/FlxSprite.h"
#include "game/lua_test.h"
#include "shaders/GlitchEffect.h"
#include "shaders/ShaderToy.h"
#include "support/test_game.h"

using openfl::display::BitmapData;
using openfl::display::Shader;
using openfl::display::ShaderParameter;

namespace {

// Four texels a side by default, so that one texel is 0.25 of the picture's width and height. A
// colour of 0 gives a wholly transparent picture.
Ref<BitmapData> plain(FlxColor colour, int width = 4, int height = 4) {
    return make<BitmapData>(width, height, true, colour);
}

struct EffectsTest : testing::Test {
    // What a shader makes of one pixel of a picture, premultiplied. Its alpha shows on a white ground.
    Array<double> drawn(const Ref<BitmapData>& picture, const Ref<Shader>& shader, int x, int y) {
        // A pixel with premultiplied colour c and alpha a shows c on black and c + (1 - a) on
        // white. The black frame thus gives the colour itself, and the difference of the two gives
        // 1 - a. With c = 0.2 and a = 0.7 the frames show 0.2 and 0.5, and 1 - 0.3 is 0.7 again.
        // Green stands for the three channels here, as the ground is grey.
        platform::Image seen[2];
        for (FlxColor ground : {FlxColor::BLACK, FlxColor::WHITE}) {
            Ref<FlxSprite> below = game.add(make<FlxSprite>(0, 0, plain(ground, 128, 16)));
            Ref<FlxSprite> sprite = game.add(make<FlxSprite>(0, 0, picture));
            sprite->shader = shader;
            // Black has red 0 and white 255, so the frames land in places 0 and 1.
            seen[ground.red / 255] = game.frame();
            // Both sprites must go before the next round, or the black ground and its sprite would
            // still lie in the white frame, and in those of later calls.
            FlxG::state->remove(sprite, true);
            FlxG::state->remove(below, true);
        }
        FlxColor onBlack = seen[0].pixel(x, y), onWhite = seen[1].pixel(x, y);
        return {onBlack.red / 255.0, onBlack.green / 255.0, onBlack.blue / 255.0,
                1 - (onWhite.green - onBlack.green) / 255.0};
    }

    TestGame game{128, 16};
};

struct EffectCase {
    const char* name;
    // Handed to the effect's constructor in this order.
    Array<> arguments;
    Record settings; // of the effect, or parameters of its shader
    Ref<BitmapData> picture;
    int x, y;
    // Red, green, blue and alpha, with the colours premultiplied as drawn() returns them.
    Array<double> expected;
};

// Each by name, as scripts make them.
TEST_F(EffectsTest, ChangeSinglePixelsAsReckonedByHand) {
    // The sine of a quarter turn is 1, so a wave stands at its full amplitude, here one texel.
    // That makes the expected colour simply that of a neighbour: pixel 0 of the row RGBW shows
    // green.
    const double quarterTurn = M_PI / 2, oneTexel = 0.25;
    const Ref<BitmapData> row = bitmapOf({"RGBW"}), column = bitmapOf({"R", "G", "B", "W"}),
                          square = bitmapOf({"KKGK", "KRKK", "KKBK", "KKKK"}), white = plain(FlxColor::WHITE);
    const Array<double> black = {0, 0, 0, 1}, nothing = {0, 0, 0, 0}, red = {1, 0, 0, 1},
                        green = {0, 1, 0, 1}, blue = {0, 0, 1, 1};
    const Record wave = {{"uTime", quarterTurn}, {"waveSpeed", 1}, {"waveAmplitude", oneTexel}};
    auto withType = [&](WiggleEffectType type, double time) -> Record {
        return {{"uTime", time}, {"waveSpeed", 1}, {"waveAmplitude", oneTexel}, {"effectType", type}};
    };
    // Neighbours explain many of the numbers. The aberration takes red from one texel to the left
    // and blue from one to the right, so the white texel at 2 shows up red at 3 and blue at 1. The
    // tilt shift averages nine texels; those around 1, 1 of the square hold one red, one green and
    // one blue, hence 1/9 each. For the grey building, 128 / 255 - 0.3 is about 0.2.
    const EffectCase cases[] = {
        {"WiggleEffect", {}, wave, row, 0, 0, green},
        {"WiggleEffect", {}, withType(WiggleEffectType::WAVY, quarterTurn), column, 0, 1, blue},
        {"WiggleEffect", {}, withType(WiggleEffectType::HEAT_WAVE_HORIZONTAL, quarterTurn), row, 1, 0, blue},
        {"WiggleEffect",
         {},
         withType(WiggleEffectType::HEAT_WAVE_VERTICAL, quarterTurn),
         column,
         0,
         0,
         green},
        {"WiggleEffect", {}, withType(WiggleEffectType::FLAG, quarterTurn - 0.625), square, 0, 0, red},
        {"GlitchEffect", {1, 0, oneTexel}, {{"uTime", quarterTurn}}, square, 1, 1, green},
        {"DistortBGEffect",
         {1, 0, oneTexel},
         {{"uTime", quarterTurn}},
         bitmapOf({"..W.", "...."}),
         1,
         1,
         nothing},
        {"DistortBGEffect",
         {1, 0, oneTexel},
         {{"uTime", quarterTurn}},
         bitmapOf({"..W.", "....", "....", "...."}),
         1,
         1,
         black},
        {"PulseEffect", {1, 0, 1}, {}, white, 0, 0, {1, 1, 1, 1}},
        {"PulseEffect", {1, 0, 1}, {{"uampmul", 1}}, white, 0, 0, {0.479, 0, 0, 1}},
        {"PulseEffect", {1, 0, 1}, {{"uampmul", 0.5}}, white, 0, 0, {0.740, 0.302, 0.5, 1}},
        {"VCRDistortionEffect", {1}, {}, plain(FlxColor::BLACK, 3, 3), 1, 1, {0.0295, 0.0295, 0.0295, 0.95}},
        {"VCRDistortionEffect", {1}, {}, plain(FlxColor::WHITE, 128, 3), 0, 1, nothing}, // past the curve
        {"BuildingEffect", {}, {{"alphaShit", 0.3}}, plain(0xFF808080), 0, 0, {0.2, 0.2, 0.2, 0.7}},
        {"BuildingEffect", {}, {{"alphaShit", 0.3}}, plain(0), 0, 0, nothing},
        {"GrainEffect", {1.6, 1, false}, {}, plain(0), 0, 0, black},
        {"GrainEffect", {1.6, 1, true}, {}, white, 0, 0, {1, 1, 1, 1}}, // brightness keeps the grain away
        {"GrainEffect", {0, 1, false}, {}, plain(0), 0, 0, nothing},
        {"ChromaticAberrationEffect", {oneTexel}, {}, bitmapOf({"KKWK"}), 3, 0, red},
        {"ChromaticAberrationEffect", {oneTexel}, {}, bitmapOf({"KKWK"}), 2, 0, green},
        {"ChromaticAberrationEffect", {oneTexel}, {}, bitmapOf({"KKWK"}), 1, 0, blue},
        {"TiltshiftEffect", {oneTexel / 0.004, 0}, {}, square, 1, 1, {1 / 9.0, 1 / 9.0, 1 / 9.0, 1}},
        {"TiltshiftEffect", {0, 1}, {}, plain(0), 0, 0, {0, 0, 0, 1 / 9.0}},
        {"ThreeDEffect", {M_PI, 0, 0, -0.5}, {}, square, 2, 2, blue},
        {"ThreeDEffect", {M_PI, 0, 0, -0.5}, {}, square, 1, 1, {1, 0, 0, 0}}, // without blue: not opaque
        {"ThreeDEffect", {M_PI, 0, 0, -1}, {}, white, 0, 0, nothing},
        {"FuckingTriangleEffect", {0, 0}, {}, plain(FlxColor::RED, 15, 15), 0, 0, {0.4, 0.6, 0.9, 1}},
        {"FuckingTriangleEffect", {0, 0}, {}, plain(FlxColor::RED, 15, 15), 7, 7, red},
        {"BloomEffect", {0.1, 0.5}, {}, plain(0xFF404040), 1, 1, {0.497, 0.497, 0.497, 1}},
        {"GreyscaleEffect", {}, {}, row, 0, 0, {0.299, 0.299, 0.299, 1}},
        {"InvertColorsEffect", {}, {}, white, 0, 0, nothing},
        {"InvertColorsEffect", {}, {}, plain(0), 0, 0, {1, 1, 1, 1}},
        {"ScanlineEffect", {false}, {}, plain(0), 0, 2, black},
        {"ScanlineEffect", {true}, {}, plain(0), 0, 2, nothing},
        {"ScanlineEffect", {false}, {}, white, 0, 3, {1, 1, 1, 1}},
    };
    for (const EffectCase& c : cases) {
        SCOPED_TRACE(testing::Message()
                     << c.name << " " << Value(c.settings).text().std() << " at " << c.x << ", " << c.y);
        const Class* type = Class::resolve(c.name);
        ASSERT_TRUE(type);
        Value effect = createInstance(type, c.arguments.getBody()->data(), c.arguments.length);
        Ref<Shader> shader = getProperty(effect, "shader").to<Ref<Shader>>();
        ASSERT_TRUE(shader);
        // A setting that the effect has as a field goes through the effect, so that its setter can
        // pass it on. The others are parameters of the shader, whose value is a list even for one
        // number.
        for (const String& name : c.settings.fields()) {
            if (hasField(effect, name)) setProperty(effect, name, c.settings[name]);
            else shader->data.get(name).to<Ref<ShaderParameter>>()->value = {c.settings[name]};
        }
        Array<double> seen = drawn(c.picture, shader, c.x, c.y);
        // One step of an 8-bit channel is about 0.0039, so the tolerance forgives one step of
        // rounding but not two.
        for (int i = 0; i < 4; ++i) EXPECT_NEAR(seen[i], c.expected[i], 0.006) << "channel " << i;
    }
}

TEST_F(EffectsTest, GrainIsFineAndNeverTheSameTwice) {
    Ref<BitmapData> grey = plain(0xFF404040, 16, 16);
    // Each call makes its own effect and reads the red of sixteen neighbours in row 8. Grey 0x40
    // is about 0.25, so the grain may move it between 0 and 0.5. The values are joined as text,
    // and one that differs is enough to tell two runs apart.
    auto grain = [&] {
        Array<> arguments = {1.6, 1, true};
        Value effect = createInstance(Class::resolve("GrainEffect"), arguments.getBody()->data(), 3);
        std::string values;
        for (int x = 0; x < 16; ++x) {
            double light = drawn(grey, getProperty(effect, "shader").to<Ref<Shader>>(), x, 8)[0];
            EXPECT_NEAR(light, 0.25, 0.25);
            values += std::to_string(light) + " ";
        }
        return values;
    };
    EXPECT_NE(grain(), grain());
}

TEST_F(EffectsTest, ShaderToyBodiesCountFromTheLowerLeftCorner) {
    using shadertoy::FlxShaderToyRuntimeShader;
    Ref<FlxShaderToyRuntimeShader> shader =
        make<FlxShaderToyRuntimeShader>("void mainImage(out vec4 fragColor, in vec2 fragCoord) {\n"
                                        "    fragColor = vec4(fragCoord / iResolution.xy, iTime, 1.0);\n"
                                        "}",
                                        10, 10);
    // The time adds up to 0.75 while the delta keeps just the last step, 0.25.
    shader->update(0.5);
    shader->update(0.25);
    EXPECT_EQ(shader->getFloat("iTimeDelta").toFloat(), 0.25);
    // Pixel 2, 1 has its centre at 2.5 from the left and 1.5 from the top, which is 8.5 from
    // below. Divided by 10 that gives 0.25 and 0.85; blue is the time.
    Array<double> seen = drawn(plain(FlxColor::WHITE, 10, 10), shader, 2, 1),
                  expected = {0.25, 0.85, 0.75, 1};
    for (int i = 0; i < 4; ++i) EXPECT_NEAR(seen[i], expected[i], 0.006) << i;
    EXPECT_TRUE(make<FlxShaderToyRuntimeShader>("", 1, 1)->fragment.contains("mainImage"));
}

TEST_F(LuaTest, EffectsWithAClockFollowTheSongThatIsPlayed) {
    // Made while the play state isn't the current one, so it must not register there.
    make<GlitchEffect>(2, 10, 0.05);
    EXPECT_EQ(play->shaderUpdates.length, 0);

    // The play state is current only while the constructor runs, since that is when the effect
    // signs up. Afterwards the clock has to work without it.
    Ref<FlxState> before = std::exchange(FlxG::state, play);
    Ref<GlitchEffect> effect = make<GlitchEffect>(2, 10, 0.05);
    FlxG::state = before;
    ASSERT_EQ(play->shaderUpdates.length, 1);
    play->shaderUpdates[0](0.5);
    play->shaderUpdates[0](0.25);
    EXPECT_EQ(effect->shader->uTime->value.join(","), "0.75");
}

} // namespace
