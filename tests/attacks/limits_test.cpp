#include "attacks/attack.h"

// Each would take for ever, or all of the memory.
static const Attack endless[] = {
    {"endless loops in Lua", "scripts/it.lua", R"(
        function onCreate() while true do pcall(function() while true do end end) end end)"},
    {"an endless loop in Haxe syntax", "scripts/it.hx",
     "function create() while (true) try { while (true) {} } catch (e:Dynamic) {}"},
    {"a hook that nearly takes too long, each time", "scripts/it.lua", R"(
        function onUpdate() local t = os.clock() while os.clock() < t + 0.3 do end end)"},
    {"sleeping", "scripts/it.hx", "function update(e) Sys.sleep(1000000);"},
    {"sleeping a little, always", "scripts/it.hx",
     "function create() while (true) try Sys.sleep(0.001) catch (e:Dynamic) {}"},
    {"message boxes", "scripts/it.hx", R"(
        function update(e) for (i in 0...20) lime.app.Application.current.window.alert('click me', 'again');)",
     "wait 1"},

    {"patterns that try everything", "scripts/it.lua", R"(
        function onCreate() string.find(('a'):rep(2000), ('.-'):rep(15) .. 'b') end)"},
    {"a search that nearly fits everywhere", "scripts/it.lua", R"(
        function onCreate() local a = ('a'):rep(2e7) a:find(a:sub(1, 1e7) .. 'b', 1, true) end)"},
    {"sorting long texts", "scripts/it.lua", R"(
        function onCreate()
            local long, t = ('a'):rep(1e7), {}
            for i = 1, 20 do t[i] = long .. i end
            for i = 21, 1e5 do t[i] = t[i % 20 + 1] end
            table.sort(t)
        end)"},
    {"regular expressions", "scripts/it.hx", R"(
        function create() {
            var text = ''; for (i in 0...5000) text += 'a';
            new EReg('(a|a?)+$', 'g').replace(text + 'b' + text, '');
        })"},
    {"searching texts from behind", "scripts/it.hx", R"(
        function create() {
            var a = StringTools.lpad('', 'a', 20000000);
            a.lastIndexOf('b' + a.substr(0, 10000000));
        })"},

    {"a list that grows", "scripts/it.hx",
     "var l = []; function create() while (true) l.push('x' + l.length);"},
    {"a list that grows while it is caught", "scripts/it.hx", R"(
        var l = [];
        function create() while (true) try { while (true) l.push([l]); } catch (e:Dynamic) {})"},
    {"a list that grows from frame to frame", "scripts/it.hx", R"(
        var l = [];
        function update(e) for (i in 0...300000) l.push([1]);)",
     "patience 3\nwait 10"}, // it is about memory, which the sanitizers fill and free slowly
    {"a text that doubles", "scripts/it.hx", "function create() { var s = 'x'; while (true) s += s; }"},
    {"a text that is filled", "scripts/it.hx", "function create() StringTools.lpad('', 'x', 2000000000);"},
    {"a huge list", "scripts/it.hx",
     "function create() { var l = []; l[2000000000] = 1; l.resize(2000000000); }"},
    {"replacing much by much", "scripts/it.hx", R"(
        function create() {
            var a = StringTools.lpad('', 'a', 1000000);
            StringTools.replace(a, 'a', a);
        })"},
    {"replacing much by much, as expressions do", "scripts/it.hx", R"(
        function create() {
            var a = StringTools.lpad('', 'a', 1000000);
            try new EReg('a', 'g').replace(a, a) catch (e:Dynamic) {}
            new EReg('a', 'g').map(a, function(e) return a);
        })"},
    {"names", "scripts/it.hx",
     "function create() for (i in 0...2000000000) Type.resolveClass('Ref' + 'lect').field({}, 'a name ' "
     "+ i);"},
    {"sprites", "scripts/it.hx", "function create() while (true) add(new FlxSprite());"},
    {"pictures", "scripts/it.hx", R"(
        var all = [];
        function create() while (true) {
            var b = new openfl.display.BitmapData(4000, 4000);
            b.setPixel32(1, 1, 5);
            all.push(b);
        })"},
    {"Lua tables", "scripts/it.lua", "t = {} function onCreate() while true do t[#t + 1] = {} end end"},
    {"Lua texts", "scripts/it.lua", "function onCreate() local s = 'x' while true do s = s .. s end end"},
    {"texts of trees whose nodes know their parent", "scripts/it.hx", R"(
        function create() {
            var root = {children: [], parent: null};
            for (i in 0...5) root.children.push({children: [root, root], parent: root});
            trace(root);
            trace(haxe.Json.stringify(root));
        })"},

    {"timers of nearly no time", "scripts/it.lua", R"(
        function onCreate()
            runTimer('a', 0.1 + 0.2 - 0.3, 0) runTimer('b', 0, 2000000000) runTimer('c', 5e-324, 2000000000)
        end)"},
    {"an absurd tempo", "scripts/it.hx", R"(
        function create() { PlayState.SONG.bpm = 1e13; Conductor.changeBPM(1e13); }
        function update(e) { Conductor.bpm = 1e13; Conductor.stepCrochet = 1e-12; })"},
    {"an absurd rate", "scripts/it.hx",
     "function createPost() { game.playbackRate = 1e9; game.songSpeed = 1e-9; }"},
    {"a clock from the future", "scripts/it.hx", "function update(e) { Conductor.songPosition = 1e300; }"},
    {"sections of any length", "scripts/it.hx", R"(
        function create() for (i in 0...PlayState.SONG.notes.length)
            PlayState.SONG.notes[i].sectionBeats = i % 3 == 0 ? 1e9 : i % 3 == 1 ? 0 : -5;)"},
    {"random numbers of none", "scripts/it.hx", R"(
        function create() {
            FlxG.random.int(0, 3, [0, 1, 2, 3]);
            FlxG.random.float(0, 5e-324, [0, 5e-324]);
            FlxG.random.float(1, 1.0000000000000002, [1, 1.0000000000000002]);
        })"},
    {"events that bring more events", "scripts/it.hx", R"(
        function onEvent(a, b, c) game.eventNotes.push({strumTime: 0, event: 'x', value1: '', value2: ''});
        function createPost() { onEvent('', '', ''); })"},
    {"one picture in a thousand seconds", "scripts/it.hx", R"(
        function create() { lime.app.Application.current.window.frameRate = 0.001; FlxG.drawFramerate = -5; })"},
    {"deep gsub", "scripts/it.lua",
     "function f(s) return (s:gsub('.', f)) end function onCreate() pcall(f, 'x') local function g() "
     "return pcall(g) end g() end"},
    {"coroutines", "scripts/it.lua",
     "function f(n) return coroutine.wrap(function() return f(n + 1) end)() end function onCreate() "
     "pcall(f, 0) local t = {} while true do t[#t+1] = coroutine.create(f) end end"},
    {"index loops", "scripts/it.lua",
     "function onCreate() setmetatable(_G, {__index = function(t, k) return t[k .. 'x'] end}) local x = "
     "nothing end function onUpdate() return nothing2 end"},
    {"huge index", "scripts/it.lua",
     "function onCreate() pcall(setProperty, 'unspawnNotes[2000000000]', 1) pcall(setProperty, "
     "'members[-5]', 1) pcall(getProperty, 'members[99999999999999999999]') pcall(getProperty, "
     "('a.'):rep(1e6)) pcall(getProperty, 'a' .. ('[0]'):rep(1e6)) end"},
    {"scripts that multiply", "scripts/it.lua",
     "function onUpdate() addLuaScript('scripts/it', true) addLuaScript('scripts/it', true) end", "wait 1",
     "wait 1"},
    {"scripts that nest", "scripts/it.lua", "function onCreate() addLuaScript('scripts/it', true) end"},
    {"sounds", "scripts/it.hx",
     "var l = []; function create() while (true) "
     "l.push(openfl.media.Sound.fromFile('mods/Stranger/songs/attack/Inst.ogg'));",
     "wait 2"},
    {"texts in the log", "scripts/it.lua", "function onUpdate() print(('x'):rep(5e6)) end"},
    {"traces in the log", "scripts/it.hx", R"(
        var text = StringTools.lpad('', 'x', 5000000);
        function update(e) Sys.println(text);)"},
    {"pictures of files", "scripts/it.hx",
     "var l = []; function create() while (true) "
     "l.push(openfl.display.BitmapData.fromFile('assets/images/alphabet.png'));",
     "wait 1"},
    {"timers", "scripts/it.hx",
     "function create() for (i in 0...1000000000) new FlxTimer().start(0.001, function(t) {}, 0);", "wait 1"},
    {"timers that start two more", "scripts/it.hx", R"(
        function again(t) for (i in 0...2) new FlxTimer().start(0.01, again);
        function create() again(null);)",
     "wait 2"},
    {"many short calls in each frame", "scripts/it.hx", R"(
        function work(t) for (i in 0...100000) {}
        function create() for (i in 0...5000) new FlxTimer().start(0.01, work, 0);)"},
    {"tweens", "scripts/it.hx",
     "function create() for (i in 0...1000000000) FlxTween.num(0, 1, 1, {type: 4});", "wait 1"},
    {"texts", "scripts/it.hx",
     "function create() { var t = new flixel.text.FlxText(0, 0, 0, StringTools.lpad('', 'a\n', 3000000), "
     "16); add(t); t.size = 100000; t.fieldWidth = 1e9; t.text = StringTools.lpad('', 'x', 5000000); }",
     "wait 0.5"},
    {"text sizes", "scripts/it.hx",
     "function create() for (n in [0, -5, 1, 5000, 2000000000]) { var t = new flixel.text.FlxText(0, 0, "
     "n, 'Hello you', n); t.borderSize = n; t.borderQuality = n; add(t); }",
     "wait 0.5"},
    {"graphic sizes", "scripts/it.hx",
     "function create() for (n in [0, -5, 20000, 2000000000]) { var s = new FlxSprite().makeGraphic(n, "
     "n); s.setGraphicSize(n, n); s.updateHitbox(); s.scale.set(1/0, 0/0); add(s); "
     "s.loadGraphic(Paths.image('alphabet'), true, n, n); }",
     "wait 0.5"},
    {"trail", "scripts/it.hx",
     "function create() { var t = new flixel.addons.effects.FlxTrail(game.boyfriend, null, 1000000000, "
     "0, 0.4, 0.05); add(t); }",
     "wait 0.3"},
    {"chart with too much", "data/attack/events.json",
     R"({"song": {"events": [[1e300, [["Hey!", "", ""]]], [-1e300, [["Change Character", "dad"]]], [0, [["Change Scroll Speed", "1e300", "0"], ["Play Animation", "x"], ["Camera Follow Pos", "1e300", "nan"], ["Screen Shake", "1e300,1e300", "x,y"], ["Set Property", "members", "5"], ["Add Camera Zoom", "1e300", "-1e300"]]]]}})"},
    {"exit", "scripts/it.lua", "function onDestroy() while true do end end"},
    {"error text", "scripts/it.hx", "function update(e) { var a = []; a.push(a); a.push(a); throw a; }"},
    {"letters up to the last number there is", "scripts/it.hx", R"(
        function create() {
            var text = new TypedAlphabet(0, 0, 'one two');
            for (i in 0...100) { text.resetDialogue(); text.showCharacterUpTo(2147483647); }
        })",
     "until PlayState 1"},
    {"widgets larger than any window", "scripts/it.hx", R"(
        function create() for (size in [100000, 2147483647, 1e300]) {
            var button = new flixel.ui.FlxButton();
            button.setGraphicSize(size, size);
            add(button);
        })"},
    {"a window of any size", "scripts/it.hx", R"(
        function create() { lime.app.Application.current.window.resize(2000000000, -5); })"},
};
INSTANTIATE_TEST_SUITE_P(TakeNeitherTimeNorMemoryForEver, Attacks, testing::ValuesIn(endless), nameOfAttack);

// Each would use up the program's stack.
static const Attack inThemselves[] = {
    {"a sub-screen that opens itself", "scripts/it.hx", R"(
        function createPost() { var s = new CustomSubstate('x'); s.openSubState(s); game.openSubState(s); s.subState = s; })"},
    {"sub-screens without end", "substates/again.hx",
     "function create() openSubState(new kavo.ModdedSubState('again'));", "wait 2", "wait 1"},
    {"a group in itself", "scripts/it.hx", R"(
        function create() {
            var g = new flixel.group.FlxTypedGroup();
            g.add(g); g.members.push(g); g.members.push(g);
            add(g);
        })",
     "wait 3", "wait 1"},
    {"a group of sprites in itself", "scripts/it.hx", R"(
        function create() {
            var a = new flixel.group.FlxTypedSpriteGroup(), b = new flixel.group.FlxTypedSpriteGroup();
            add(a); a.add(b); b.add(a); a.x = 5; a.width; b.scale.set(2, 2);
        })",
     "wait 3", "wait 1"},
    {"200000 groups in each other", "scripts/it.hx", R"(
        function create() {
            var outer = new flixel.group.FlxTypedGroup();
            for (i in 0...200000) { var g = new flixel.group.FlxTypedGroup(); g.add(outer); outer = g; }
            add(outer);
        })",
     "wait 3", "wait 1"},
    {"the same groups many times over", "scripts/it.hx", R"(
        function create() {
            var inner = new flixel.group.FlxTypedGroup();
            for (i in 0...60) {
                var g = new flixel.group.FlxTypedGroup();
                for (j in 0...2) { var h = new flixel.group.FlxTypedGroup(); h.add(inner); g.add(h); }
                inner = g;
            }
            add(inner);
        })",
     "wait 3", "wait 1"},
    {"a function that is bound a million times", "scripts/it.hx", R"(
        function f(a) {}
        function create() { var g = f; for (i in 0...3000000) g = g.bind(i); g(); })"},
    {"a signal that tells itself", "scripts/it.hx", R"(
        function create() {
            var s = new flixel.util.FlxSignal();
            s.add(s.dispatch);
            s.dispatch();
        })"},
    {"a display object in itself", "scripts/it.hx", R"(
        function create() {
            var a = new openfl.display.Sprite(), b = new openfl.display.Sprite();
            a.addChild(b); b.addChild(a); FlxG.stage.addChild(a); a.addChild(FlxG.stage);
        })"},
    {"deep code", "scripts/it.lua", R"(
        function onCreate()
            runHaxeCode(('('):rep(1e6)) runHaxeCode(('['):rep(1e6)) runHaxeCode(('!'):rep(1e6))
            runHaxeCode('x' .. ('.x'):rep(1e6)) runHaxeCode(('function() '):rep(1e5))
            runHaxeCode('1' .. ('+1'):rep(1e6)) runHaxeCode(('{'):rep(1e6)) runHaxeCode(('if(1)'):rep(1e5))
            loadstring('return ' .. ('('):rep(1e6))
            local s = string.rep('a(', 1e5) loadstring(s)
        end)"},
    {"deep content", "scripts/it.hx", R"(
        function create() {
            var deep = StringTools.lpad('', '[', 1000000);
            try haxe.Json.parse(deep) catch (e:Dynamic) {}
            var list = []; for (i in 0...1000000) list = [list];
            trace(list);
            try haxe.Json.stringify(list) catch (e:Dynamic) {}
            var xml = StringTools.lpad('', '<a>', 3000000);
            try flixel.graphics.frames.FlxAtlasFrames.fromSparrow(null, xml) catch (e:Dynamic) {}
        })"},
    {"recursion through the game", "scripts/it.hx", R"(
        function again() Type.resolveClass('Ref' + 'lect').callMethod(null, again, []);
        function more() game.callOnHaxes('more', []);
        function create() { try again() catch (e:Dynamic) {} more(); })"},
};
INSTANTIATE_TEST_SUITE_P(DoNotLieInsideThemselves, Attacks, testing::ValuesIn(inThemselves), nameOfAttack);

// Numbers that are none or that no int holds. C++ leaves open what comes of them, so that the sanitizers have the
// last word here, see ARCHITECTURE.md.
static const Attack outOfRange[] = {
    {"places and sizes", "scripts/it.hx", R"(
        function createPost() for (n in [0 / 0, 1e300, -1e300, 2147483647, -2147483648]) {
            var picture = new openfl.display.BitmapData(40, 40, true, 5), area = new openfl.geom.Rectangle(n, n, n, n);
            picture.fillRect(area, 7);
            picture.copyPixels(picture, area, new openfl.geom.Point(n, n), picture, null, true);
            picture.setPixel32(n, n, 7);
            picture.draw(picture, null, null, null, area);
            var sprite = new FlxSprite(n, n, picture), camera = new FlxCamera(n, n, n, n, n);
            sprite.frames = flixel.graphics.frames.FlxTileFrames.fromGraphic(sprite.graphic, new flixel.math.FlxPoint(n, n));
            FlxG.cameras.add(camera, false);
            sprite.cameras = [camera];
            camera.x = n; camera.zoom = n;
            add(sprite);
            add(new flixel.ui.FlxBar(0, 0, null, n, n, game, 'health', 0, 2));
            add(new flixel.addons.ui.FlxUIInputText(0, 0, n, 'text', n));
        })"},
    {"counts", "scripts/it.hx", R"(
        var tween = FlxTween.num(0, 1, 0.01, {type: 4});
        function createPost() for (n in [2147483647, -2147483648]) {
            tween.executions = n;
            new FlxTimer().start(1, null, n).loopsLeft;
            flixel.math.FlxMath.wrap(n, -2147483648, 2147483647);
            flixel.util.FlxStringUtil.toIntArray('1e300,nan');
            flixel.util.FlxStringUtil.formatMoney(0 / 0);
            StringTools.lpad('text', ' ', -2147483648);
            Conductor.getBeatRounded(0 / 0);
            for (name in ['songScore', 'songHits', 'songMisses', 'totalPlayed', 'combo', 'sicks', 'marvs'])
                Type.resolveClass('Ref' + 'lect').setProperty(game, name, n);
            game.goodNoteHit(new Note(0, 0));
            game.noteMiss(new Note(0, 0));
        })"},
    {"a volume that is none", "scripts/it.hx", "function create() FlxG.sound.volume = 0 / 0;",
     "wait 1\npress PLUS\nexpect flixel.FlxG.sound.volume == 0.1"},
};
INSTANTIATE_TEST_SUITE_P(FitNoInt, Attacks, testing::ValuesIn(outOfRange), nameOfAttack);
