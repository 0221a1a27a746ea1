/*
 * Checks how scripts live inside the play state: the variables they start with, how they reach
 * members by path, how mistakes are reported, how hooks are answered and how scripts act on each
 * other. Most checks are tables of snippets given to run, which makes a new script for each, while
 * the play state and the shared Haxe interpreter carry changes from row to row. Scripts that have
 * to stay loaded are started by hand and called through callOnLuas, which asks them in the order
 * they were started.
 */
#include "game/lua_test.h"

namespace {

class LuaScripts : public LuaTest {};

TEST_F(LuaScripts, StartWithTheGamesVariables) {
    // The song's values come from the SONG record of the fixture, with "Dad Battle" turned into
    // the path dad-battle. The default strum positions read 0 although the fixture sets its strums
    // 100 apart, so they aren't taken from those strums when a script starts.
    const struct {
        const char *variable, *text;
    } cases[] = {
        {"kavoEngineVersion", "0.7.0"},
        {"version", "0.6.3"},
        {"buildTarget", "windows"},
        {"luaDeprecatedWarnings", "true"},
        {"songPath", "dad-battle"},
        {"scrollSpeed", "2.5"},
        {"bpm", "150"},
        {"curStage", "spooky"},
        {"defaultPlayerStrumX3", "0"},
        {"defaultPlayerStrumX4", "0"},
        {"screenWidth", "1280"},
        {"downscroll", "false"},
        {"boyfriendName", "bf"},
        {"defaultBoyfriendX", "770"},
        {"scriptName", "mods/test.lua"},
        {"Function_StopLua", "2"},
    };
    for (const auto& c : cases) EXPECT_EQ(run(c.variable), c.text) << c.variable;
}

TEST_F(LuaScripts, ReachMembersByPath) {
    // Script variables are found by the same paths as real fields. Indexes count from 0, unlike
    // Lua's own, so list[1][0] is the 2 in {1, {2, 3}}, and getPropertyFromGroup('keysArray', 1,
    // 0) is the 3 of the second inner array.
    play->variables.set("x", 5);
    play->variables.set("list", Array<>{1, Array<>{2, 3}});
    play->keysArray = {Array<int>{1, 2}, Array<int>{3}};
    const struct {
        const char *code, *result;
    } cases[] = {
        {"getProperty('boyfriend.x')", "770"},
        {"setProperty('boyfriend.scale.x', 3) return getProperty('boyfriend.scale.x')", "3"},
        {"setProperty('boyfriend.angle', '30') return getProperty('boyfriend.angle')", "30"},
        {"setProperty('boyfriend.visible', 'true') return getProperty('boyfriend.visible')", "true"},
        {"setProperty('scoreTxt', 'Hi') return getProperty('scoreTxt.text')", "Score: 0"},
        {"getProperty('x')", "5"},
        {"setProperty('x', 6) return getProperty('x')", "6"},
        {"setProperty('x', '1:30') return getProperty('x')", "1:30"},
        {"getProperty('list[1][0]')", "2"},
        {"setProperty('list[1][1]', 9) return getProperty('list[ 1][1]')", "9"},
        {"getProperty('boyfriend[0]') == nil", "true"},
        {"getProperty('nobody') == nil and getProperty('nobody.x') == nil", "true"},
        {"getProperty('strumLineNotes.members[2].x') == getPropertyFromGroup('strumLineNotes', 2, 'x')",
         "true"},
        {"setPropertyFromGroup('strumLineNotes', 2, 'scale.x', 0.5) return "
         "getPropertyFromGroup('strumLineNotes', 2, 'scale.x')",
         "0.5"},
        {"getPropertyFromGroup('keysArray', 1, 0)", "3"},
        {"getPropertyFromGroup('keysArray', 7, 0) == nil", "true"},
        {"getPropertyFromClass('ClientPrefs', 'ghostTapping')", "true"},
        {"setPropertyFromClass('ClientPrefs', 'noteOffset', 7) return getPropertyFromClass('ClientPrefs', "
         "'noteOffset')",
         "7"},
        {"getPropertyFromClass('flixel.FlxG', 'width')", "1280"},
        {"getPropertyFromClass('NoClass', 'x') == nil", "true"},
        {"getPropertyFromClass('flixel.FlxG', 'keys.justPressed.SPACE')", "false"},
        {"setPropertyFromClass('openfl.Lib', 'application.window.title', 'Hi') return "
         "getPropertyFromClass('openfl.Lib', 'application.window.title')",
         "Hi"},
        {"getProperty('singAnimations.length')", "4"},
        {"getProperty('singAnimations[3]')", "singRIGHT"},
        {"_G['defaultPlayerStrumX' .. 3]", "0"},
        {"getObjectOrder('gfGroup')", "0"},
        {"setObjectOrder('gfGroup', 2) return getObjectOrder('gfGroup')", "2"},
        {"removeFromGroup('strumLineNotes', 7) return getProperty('strumLineNotes.length')", "7"},
    };
    // Typed fields convert what they are given, so the string '30' becomes an angle, and a text
    // object ignores a plain string set in its place. A script variable has no fixed type and
    // keeps '1:30' as it is. Missing names and indexes out of range read as nil.
    for (const auto& c : cases) EXPECT_EQ(run(c.code), c.result) << c.code << "\n" << shown();
}

TEST_F(LuaScripts, MistakesAreToldOnTheScreenAndEndNothingElse) {
    // Reading an unknown name is nil, but indexing into that nil with nobody[0] is an error. The
    // snippet stands on the first line of its file, hence the ":1:". Haxe errors count lines
    // within their own code, so the second line of that string is reported as 2.
    const struct {
        const char *code, *line;
    } cases[] = {
        {"return nobody.x", "ERROR (test): mods/test.lua:1: attempt to index global 'nobody' (a nil value)"},
        {"return setProperty('boyfriend.nothing', 1)", "ERROR (test): mods/test.lua: Invalid field:nothing"},

        {"local x = getProperty('nobody[0]') return x",
         "ERROR (test): mods/test.lua:1: Null Object Reference"},
        {"return callScript()",
         "ERROR (test): mods/test.lua: bad argument #1 to 'callScript' (string expected, got nil)"},
        {"return getPropertyFromGroup('strumLineNotes', 99, 'x')",
         "getPropertyFromGroup: Object #99 from group: strumLineNotes doesn't exist!"},
        {"return getObjectOrder('nobody')", "getObjectOrder: Object nobody doesn't exist!"},
        {"return doTweenX('a', 'nobody.here', 1, 1)", "doTweenX: Couldnt find object: nobody.here"},
        {"return runHaxeCode('1 +')", "mods/test.lua:test - script:1: "},
        {"return runHaxeCode('var a = 1;\\ngame.dance();')",
         "mods/test.lua:test - script:2: There is no function dance in PlayState"},
        {"return addHaxeFunction('nothing')", "addHaxeFunction: Function 'nothing' doesn't exist!"},
        {"return addLuaScript('nothing')", "addLuaScript: Script doesn't exist!"},
        {"return saveFile('/tmp/x', 'x', true)", "saveFile: Error trying to save /tmp/x: "},
        {"return debugPrint('a', nil, 1.5, true)", "a1.5true"},
    };
    for (const auto& c : cases) {
        run(c.code);
        // Only the beginning is compared, because the rest of some messages comes from the parser
        // or the system. Neighbouring rows expect different lines, so a mistake that prints
        // nothing fails on the line left by the row before.
        EXPECT_EQ(shown().substr(0, std::string_view(c.line).size()), c.line) << c.code;
    }
}

TEST_F(LuaScripts, BrokenFilesAreReportedOnce) {
    // The syntax error is on the second line, which the log must name. Afterwards the script
    // object still exists without a Lua state, so call, set and stop have to cope with that, and
    // call answers like a script that has no such hook.
    Ref<TembraLua> script = start("mods/broken.lua", "function onCreate()\n  x = = 1\nend");
    EXPECT_EQ(script->scriptName, "");
    EXPECT_NE(log.find("Error on lua script! mods/broken.lua:2: "), std::string::npos) << log;
    EXPECT_EQ(script->call("onCreate", {}), TembraLua::Function_Continue);
    script->set("x", 1);
    script->stop();
    // The error value is a table, not a string, so reporting it can't count on having a text.
    EXPECT_FALSE(start("mods/error.lua", "error({})")->lua);
    // The path leads out of the mods folder. The file does exist, since start writes it first, and
    // being empty it would load without any error, so a null state means the path was refused.
    EXPECT_FALSE(start("mods/missing/../../../etc/passwd.lua", "")->lua);
    // That file landed beside the working folder, so it has to be removed by hand.
    std::filesystem::remove_all("../etc");
}

TEST_F(LuaScripts, AnswerHooks) {
    start("mods/a.lua",
          "function stop() return Function_Stop end function last() return 5 end function both() "
          "return Function_StopLua end number = 5");
    Ref<TembraLua> second =
        start("mods/b.lua", "function last() end function both() called = true return false end");
    // Script a is asked before b. For "last" the 5 of a stands, since b returns nothing and no
    // answer doesn't replace one. A hook that nobody has, or a global that is a number and not a
    // function, gives Function_Continue.
    EXPECT_EQ(play->callOnLuas("stop", {}), TembraLua::Function_Stop);
    EXPECT_EQ(play->callOnLuas("last", {}), Value(5));
    EXPECT_EQ(play->callOnLuas("nobodysHook", {}), TembraLua::Function_Continue);
    EXPECT_EQ(play->callOnLuas("number", {}), TembraLua::Function_Continue);
    // Function_StopLua from a ends the round when the last argument is false, so b is never asked
    // and its "called" stays unset.
    play->callOnLuas("both", {}, false);
    EXPECT_FALSE(second->getBool("called"));
    play->setOnLuas("curBeat", 8);
    EXPECT_EQ(second->lua->get("curBeat"), Value(8));
}

TEST_F(LuaScripts, DriveEachOther) {
    Ref<TembraLua> other =
        start("mods/scripts/other.lua",
              "text = '12' function add(a, b) sum = a + b end function hook() hooked = true end "
              "function onCreate() created = true end");
    // The count of 2 is the other script and the snippet itself, since run takes its script out of
    // the list afterwards. Adding a running script again does nothing unless the second argument
    // is true, which makes it 3. An event without a value passes nil and not an empty string,
    // which Lua would count as true.
    const struct {
        const char *code, *result;
    } cases[] = {
        {"isRunning('scripts/other')", "true"},
        {"isRunning('scripts/nobody')", "false"},
        {"getGlobalFromScript('scripts/other', 'text') + 1", "13"},
        {"callScript('scripts/other', 'add', {1, 2}) return getGlobalFromScript('scripts/other', 'sum')",
         "3"},
        {"setGlobalFromScript('scripts/other', 'text', 'new') return "
         "getGlobalFromScript('scripts/other.lua', 'text')",
         "new"},
        {"function onEvent(name, value) heard = value or 'nothing' end triggerEvent('Mine') return heard",
         "nothing"},
        {"callOnLuas('hook') return getGlobalFromScript('scripts/other', 'hooked')", "true"},
        {"#getRunningScripts()", "2"},
        {"addLuaScript('scripts/other') return #getRunningScripts()", "2"},
        {"addLuaScript('scripts/other', true) return #getRunningScripts()", "3"},
        {"removeLuaScript('scripts/other') return #getRunningScripts()", "2"},
        {"return runHaxeCode('function twice(x) return 2 * x; twice(21)')", "42"},
        {"runHaxeCode('game.boyfriend') == nil", "true"},
        {"runHaxeCode('FlxG.keys.pressed.SPACE')", "false"},
        {"runHaxeCode('var times = 0; function count() times++;') addHaxeFunction('count') count() count() "
         "return runHaxeCode('times')",
         "2"},
        {"removeHaxeFunction('getProperty') return getProperty == nil", "true"},
        {"getProperty ~= nil", "true"}, // what one script removes stays for the others
        {"close() return getProperty('boyfriend.x')", "770"},
    };
    // Haxe code gives back its last expression, but an object such as game.boyfriend arrives in
    // Lua as nil. Variables of one runHaxeCode call are there in the next, so two calls of count
    // leave times at 2. A script that closes itself still finishes the function it is in.
    for (const auto& c : cases) EXPECT_EQ(run(c.code), c.result) << c.code << "\n" << shown();
}

// Written as modders write them.
TEST_F(LuaScripts, MoveASong) {
    play->notes = make<GroupOf<Note>>();
    // The two notes have noteData 1 and 2, and the script's onCreate marks only the second. No
    // line here calls onCreate: it has already run when start returns.
    play->unspawnNotes = {make<Note>(1000, 1), make<Note>(2000, 2)};
    Ref<TembraLua> script = start("mods/data/song/script.lua", R"(
        local strums = {}
        local drain = 0.023 -- per note

        function onCreate()
            makeLuaSprite('sky', 'nowhere/sky', -600, -200);
            setScrollFactor('sky', 0.1, 0.1);
            addLuaSprite('sky', false);
            for i = 0, getProperty('unspawnNotes.length') - 1 do
                if getPropertyFromGroup('unspawnNotes', i, 'noteData') == 2 then
                    setPropertyFromGroup('unspawnNotes', i, 'noAnimation', true);
                end
            end
            runHaxeCode([[
                var sprite = new FlxSprite(10, 20);
                sprite.alpha = 0.5;
                setVar('fromHaxe', sprite);
                game.add(sprite);
            ]]);
        end

        function onSongStart()
            for i = 0, 7 do strums[i] = getPropertyFromGroup('strumLineNotes', i, 'y') end
        end

        function onUpdate(elapsed)
            local beat = getSongPosition() / 1000 * (curBpm / 60)
            for i, y in pairs(strums) do
                setPropertyFromGroup('strumLineNotes', i, 'y', y + 32 * math.cos((beat + i * 0.25) * math.pi))
            end
        end

        function opponentNoteHit(id, direction, noteType, isSustainNote)
            if getProperty('health') > drain then setProperty('health', getProperty('health') - drain) end
        end

        function onEvent(name, value1, value2)
            if name == 'Zoom' then doTweenZoom('zoom', 'camGame', tonumber(value1), tonumber(value2), 'sineOut') end
        end)");
    // onSongStart has to come first, as it fills the table that onUpdate loops over. The script
    // has no onBeatHit, which must pass without harm, and Lua drops the argument that onSongStart
    // doesn't take.
    for (const char* hook : {"onSongStart", "onUpdate", "onBeatHit"}) play->callOnLuas(hook, {0.016});
    play->callOnLuas("opponentNoteHit", {0, 2, "", false});
    play->callOnLuas("onEvent", {"Zoom", "1.5", "0.01"});
    for (int i = 0; i < 3; ++i) frame();
    // At song position 0 the beat is 0, so the first strum is at 50 + 32 * cos(0) = 82.
    EXPECT_EQ(play->strumLineNotes->at(0)->y, 82);
    EXPECT_NEAR(play->health, 1 - 0.023, 1e-9);
    // The tween lasts 0.01 seconds, so the three frames above are enough for the zoom to arrive.
    EXPECT_EQ(play->camGame->zoom, 1.5);
    EXPECT_TRUE(play->unspawnNotes[1]->noAnimation);
    EXPECT_FALSE(play->unspawnNotes[0]->noAnimation);
    // setVar put the sprite among the play state's variables, so a different script can read it by
    // path.
    EXPECT_EQ(run("getProperty('fromHaxe.alpha')"), "0.5");
}

TEST_F(LuaScripts, CloseOnlyThemselves) {
    Ref<TembraLua> first =
        start("mods/a.lua", "function stopIt() close() end function count() n = (n or 0) + 1 end");
    Ref<TembraLua> second = start("mods/b.lua", "function count() n = (n or 0) + 1 end");
    // The closed script is no longer called, so its n stays null, but its Lua state can still be
    // read. The count of 1 in the second shows that the round goes on past a closed script.
    first->call("stopIt", {});
    play->callOnLuas("count", {});
    EXPECT_TRUE(first->lua->get("n").isNull());
    EXPECT_EQ(second->lua->get("n"), Value(1));
}

} // namespace
