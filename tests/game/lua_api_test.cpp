/*
 * Runs short Lua snippets against a prepared play state and compares what they return, and at
 * times the C++ objects behind them, with the expected values. The snippets of one table run in
 * order, each in a fresh script but on the same play state, so a sprite or save made by one row is
 * there for the next. Longer scripts are started by hand where callbacks have to arrive over
 * several frames.
 */
#include "game/lua_test.h"
#include "play/CustomSubstate.h"
#include "runtime/std/Sys.h"

namespace {

// What the functions of the Lua interface do to the game.
class LuaApi : public LuaTest {
  protected:
    // Rows build on the rows above them, so their order matters. A failure also prints the newest
    // debug line, where script errors appear.
    void expectAll(std::initializer_list<std::pair<const char*, const char*>> cases) {
        for (const auto& [code, result] : cases) EXPECT_EQ(run(code), result) << code << "\n" << shown();
    }
    // Runs code now, and the screen's frames until the time has passed.
    void runFor(double seconds) {
        // Adds up the frames' own lengths, so it can run over by up to a frame. It relies on
        // elapsed being above zero, or the loop would not end.
        for (double time = 0; time < seconds; time += FlxG::elapsed) frame();
    }
};

TEST_F(LuaApi, SpritesAndTheirPlace) {
    // The dot is dropped from a tag, since dots separate the parts of a path. A sprite first goes
    // behind the three groups, at 0, and adding it again doesn't move it; after a removal that
    // keeps it, it can go in front, at 3. With x 5 and width 10 the midpoint is 10. Width 40
    // scales height 20 to 80, and centring gives (1280 - 40) / 2 = 620.
    expectAll({
        {"makeLuaSprite('a.b', nil, 5, 6) return luaSpriteExists('ab')", "true"},
        {"luaSpriteExists('a.b')", "false"},
        {"getProperty('ab.x') + getProperty('ab.y')", "11"},
        {"getProperty('ab') == nil", "true"},
        {"addLuaSprite('ab') return getObjectOrder('ab')", "0"},
        {"addLuaSprite('ab', true) return getObjectOrder('ab')", "0"},
        {"removeLuaSprite('ab', false) return getObjectOrder('ab')", "-1"},
        {"addLuaSprite('ab', true) return getObjectOrder('ab')", "3"},
        {"makeGraphic('ab', 10, 20, '80FF00FF') return getPixelColor('ab', 1, 1)", "-1"},
        {"makeGraphic('ab', 10, 20, 'FF0000') return getPixelColor('ab', 1, 1)", "-65536"},
        {"getMidpointX('ab')", "10"},
        {"setGraphicSize('ab', 40) return getProperty('ab.height')", "80"},
        {"scaleObject('ab', 2, 2, false) return getProperty('ab.width')", "40"},
        {"screenCenter('ab', ' X ') return getProperty('ab.x') .. ' ' .. getProperty('ab.y')", "620 6"},
        {"setObjectCamera('ab', 'HUD')", "true"},
        {"setBlendMode('ab', ' Add ') return runHaxeCode('return game.getLuaObject(\"ab\").blend + 1')",
         "ADD1"},
        {"setProperty('ab.blend', nil) return runHaxeCode('return game.getLuaObject(\"ab\").blend + 1')",
         "NORMAL1"},
        {"objectsOverlap('ab', 'nobody')", "false"},
        {"makeLuaSprite('ab') return getObjectOrder('ab')", "-1"}, // the old one has left the screen
        {"removeLuaSprite('ab') return luaSpriteExists('ab')", "false"},
    });
    // Only the fixture's three groups are left, so removed sprites leave no empty places among the
    // members.
    EXPECT_EQ(play->members.length, 3);
}

TEST_F(LuaApi, TextsOfScriptsAndOfTheGame) {
    // A name is looked up among the script's texts and also among the play state's fields, which
    // is how scoreTxt can be changed. An object that isn't a text gives false, and an unknown one
    // has size -1.
    expectAll({
        {"makeLuaText('t', 'Hello', 0, 1, 2) addLuaText('t') return getTextString('t')", "Hello"},
        {"setTextString('t', 5) return getTextString('t')", "5"},
        {"setTextSize('t', 32) return getTextSize('t')", "32"},
        {"setTextAlignment('t', ' Right') return getProperty('t.alignment')", "right"},
        {"setTextColor('t', 'FF0000') return getProperty('t.color')", "-65536"},
        {"setTextString('scoreTxt', 'new') return getProperty('scoreTxt.text')", "new"},
        {"setTextString('boyfriend', 'new')", "false"},
        {"getTextSize('nobody')", "-1"},
        {"getObjectOrder('t')", "3"},
        {"removeLuaText('t') return luaTextExists('t')", "false"},
    });
    EXPECT_EQ(play->members.length, 3);
}

TEST_F(LuaApi, TweensTellWhenTheyArrive) {
    // Strum 8 wraps round the eight strums to 8 % 8 = 0. When x arrives, its callback starts a
    // tween under the same tag and cancels it at once, so the finished tween must not disturb the
    // new entry. The flag "again" keeps that to one round.
    Ref<TembraLua> script = start("mods/a.lua", R"(
        function begin()
            doTweenX('x', 'boyfriend', 100, 0.1, ' QuadOut ')
            noteTweenAlpha('note', 8, 0, 0.1)
            doTweenColor('color', 'boyfriend', '00FF00', 0.1)
            doTweenY('stopped', 'boyfriend', 500, 0.1)
            cancelTween('stopped')
            for i = 1, 30000 do doTweenAngle('later' .. i, 'boyfriend', i, 100) end
        end
        done = ''
        function onTweenCompleted(tag)
            done = done .. tag .. ' '
            if tag == 'x' and not again then
                again = true
                doTweenX('x', 'boyfriend', 900, 10)
                cancelTween('x')
            end
        end)");
    script->call("begin", {});
    runFor(0.2);
    EXPECT_EQ(script->lua->get("done").text(), "x note color ");
    EXPECT_EQ(play->boyfriend->x, 100);
    EXPECT_EQ(play->boyfriend->y, 100);
    EXPECT_EQ(play->boyfriend->color, FlxColor(0xFF00FF00));
    EXPECT_EQ(play->strumLineNotes->at(0)->alpha, 0);
    // Tweens that arrived or were cancelled have left the map; the 30000 that need 100 seconds are
    // still in it.
    EXPECT_EQ(play->modchartTweens.size(), 30000);
}

TEST_F(LuaApi, TimersTellEveryLoop) {
    Ref<TembraLua> script = start("mods/a.lua", R"(
        function begin()
            runTimer('t', 0.05, 3) runTimer('endless', 0.05, 0)
            for note = 1, 25000 do runTimer('note' .. note, 100) end
        end
        done = ''
        function onTimerCompleted(tag, loops, left)
            if tag == 'endless' then cancelTimer(tag) end
            done = done .. tag .. loops .. left .. ' '
        end)");
    script->call("begin", {});
    runFor(0.3);
    // Each entry is tag, loops and loops left: "t32" is timer t with 3 loops and 2 to go. An
    // endless timer has 0 loops, so after the first it reports 0 - 1 = -1, and here it cancels
    // itself from its own callback.
    EXPECT_EQ(script->lua->get("done").text(), "t32 endless0-1 t31 t30 ");
    EXPECT_EQ(play->modchartTimers.size(), 25000);
}

TEST_F(LuaApi, SavesAndFilesStayInTheirFolders) {
    write("mods/notes.txt", "read me");
    write("assets/data/a.txt", "asset");
    write("play", "the game");
    const String here = Sys::getCwd();
    // The default 5 is given only when the save was never opened; a missing key in an open save is
    // nil. Files are looked for in mods and in assets, and paths that lead out of them are
    // refused. The listing counts from 1, as Lua does, and also holds the test.lua that run
    // writes.
    expectAll({
        {"initSaveData('slot') setDataFromSave('slot', 'x', {1, 2}) flushSaveData('slot') return "
         "getDataFromSave('slot', 'x')",
         "[1,2]"},
        {"getDataFromSave('slot', 'y', 5) == nil", "true"},
        {"getDataFromSave('closed', 'y', 5)", "5"},
        {"getTextFromFile('notes.txt')", "read me"},
        {"getTextFromFile('data/a.txt')", "asset"},
        {"saveFile('new.txt', 'text')", "true"},
        {"checkFileExists('new.txt')", "true"},
        {"deleteFile('new.txt')", "true"},
        {"checkFileExists('new.txt')", "false"},
        {"directoryFileList('mods')[1]", "notes.txt"},
        {"saveFile('../play', 'x')", "false"},
        {"checkFileExists('/etc/passwd', true)", "false"},
        {"deleteFile('../play')", "false"},
        {"#directoryFileList('/etc')", "0"},
        {"getTextFromFile('../../../../etc/passwd') == nil", "true"},
        {"getTextFromFile('../../../../etc/passwd', true) == nil", "true"},
    });
    // An absolute path is accepted when it leads into the mods folder.
    EXPECT_EQ(run("return saveFile('" + here.std() + "/mods/absolute.txt', 'x', true)"), "true");
}

TEST_F(LuaApi, ShadersComeFromMods) {
    write("mods/shaders/wave.frag", "void main() {}");
    expectAll({
        {"initLuaShader('wave', 'shadertoy')", "true"},
        {"initLuaShader('nothing')", "false"},
        {"initLuaShader('../shaders/wave')", "false"},
    });
    // The entry holds the fragment source, null for the vertex source that has no file, and the
    // second argument as given.
    EXPECT_EQ(play->runtimeShaders["wave"].join("|"), "void main() {}|null|shadertoy");

    write("mods/shaders/sky.frag", "void mainImage(out vec4 color, in vec2 place) { color = vec4(iTime); }");
    expectAll({
        {"initLuaShader('sky', 'shadertoy')", "true"},
        {"setSpriteShader('boyfriend', 'sky')", "true"},
    });
    // The shader is kept twice, on the sprite and in shaderFixThing under the sprite's name, so
    // removing it has to clear both.
    EXPECT_EQ(play->boyfriend->shader, play->shaderFixThing["boyfriend"]);
    EXPECT_TRUE(play->boyfriend->shader);
    expectAll({{"removeSpriteShader('boyfriend')", "true"}});
    EXPECT_FALSE(play->boyfriend->shader || play->shaderFixThing.size());
}

TEST_F(LuaApi, SubScreensOfScriptsAreForgottenHoweverTheyEnd) {
    Ref<CustomSubstate> screen = make<CustomSubstate>("menu");
    screen->create();
    EXPECT_EQ(CustomSubstate::instance, screen);
    // Destroyed directly, without being closed first. The instance must be forgotten here too, or
    // closeCustomSubstate would still find a dead screen.
    screen->destroy();
    expectAll({{"closeCustomSubstate()", "false"}});
}

TEST_F(LuaApi, UtilitiesAndScore) {
    // Without a 0x prefix the text is read as if 0xff stood before it: FF0000 becomes 0xFFFF0000,
    // or -65536, while a # ends the number at 0xff, 255. Excluding both 0 and 1 must still return
    // a number. The score stops at 2147483647 instead of wrapping round to a negative one.
    expectAll({
        {"getColorFromHex('FF0000')", "-65536"},
        {"getColorFromHex('0xFF0000')", "16711680"},
        {"getColorFromHex('#FF0000')", "255"},
        {"getColorFromHex()", "255"},
        {"getRandomInt(0, 1, '1')", "0"},
        {"local seen = {} for i = 1, 200 do seen[getRandomInt(0, 1)] = true end return {seen[0], seen[1]}",
         "[true,true]"},
        {"getRandomInt(0, 1, '0, 1') ~= nil", "true"},
        {"getRandomBool(0)", "false"},
        {"stringSplit('a,,b', ',')", "[a,,b]"},
        {"stringTrim('  a b ')", "a b"},
        {"stringStartsWith('abc', 'ab') and stringEndsWith('abc', 'bc')", "true"},
        {"setHealth(1.5) addHealth(0.25) return getHealth()", "1.75"},
        {"addScore(350) addScore() return getScore()", "350"},
        {"setScore(2147483647) addScore(350) return getScore()", "2147483647"},
        {"setProperty('songMisses', 2) return getMisses()", "2"},
        {"keyboardPressed('NOKEY') == nil and keyboardPressed('SPACE') == false", "true"},
        {"keyPressed('accept')", "false"},
        {"gamepadPressed(0, 'A')", "false"},
    });
}

TEST_F(LuaApi, EveryFunctionTakesAnything) {
    // Calls the named function with five values of the same kind, for five kinds, and then with
    // none. Lua errors end in pcall, so what is tested is that the C++ side survives.
    Ref<TembraLua> script = start("mods/a.lua", R"(
        function poke(name)
            for _, v in ipairs({false, 5, 'x', {1, 2}, {a = 1}}) do pcall(_G[name], v, v, v, v, v) end
            pcall(_G[name])
        end)");
    // With these names gone poke finds nil, and pcall turns the call into a plain failure, so the
    // state stays in place for the rest of the loop.
    for (const char* leaves :
         {"loadSong", "restartSong", "exitSong", "endSong", "startCountdown", "startDialogue"})
        script->lua->remove(leaves);
    int count = 0;
    LuaFunctions::forEach([&](const lua::NamedFunction& function) {
        script->call("poke", {function.name});
        ++count;
    });
    EXPECT_GT(count, 200) << "a whole family is missing";
    // A new script and one more frame show that the play state still works after all that.
    EXPECT_EQ(run("1"), "1");
    frame();
}

} // namespace
