/*
 * Runs scripts that leave the game holding broken, replaced or dropped objects, as data for the
 * parameterised Attacks tests. An entry gives a name, the path and text of a file and, for some,
 * strings of steps with waits and key presses. Several scripts prepare the damage in create and
 * touch it again in a later callback, because a stale object shows itself only on its next use.
 * The first one, for instance, stores the new object in held before it throws, so update can still
 * call an object whose construction never finished.
 */
#include "attacks/attack.h"

// Each would leave somebody with memory that is no longer theirs.
static const Attack onMemory[] = {
    {"a script object whose constructor fails", "scripts/it.hx", R"(
        var held = null;
        function create() {
            try { new kavo.TembraHX('function f() return 1;', function(made) { held = made; throw 1; }, 1); }
            catch (e:Dynamic) {}
        }
        function update(e) { held.runFunc('f', []); held.set('a', 'b'); trace(held.scriptName); })"},
    {"a pause menu that fails", "scripts/it.hx", "function createPost() CoolUtil.difficulties = null;"},
    {"screens that fail after a script has them", "substates/broken.hx", R"(
        PlayState.instance.variables.set('screen', subState);
        FlxG.cameras.list = null;)",
     "wait 1", "wait 1"},
    {"letters of no text", "scripts/it.hx", R"(
        function create() {
            var a = new Alphabet(0, 0, 'one\ntwo\nthree');
            a.createLetters(''); a.letters[0].row = -7; a.createLetters('x'); a.letters.push(null);
            add(a);
        })"},
    {"keys that no keyboard has", "scripts/it.hx", R"(
        function create() {
            game.keysArray = [[-2], [1000000], [-1000000], [-1]];
            for (key in [-2, -1, 320, 1000000000, -1000000000]) game.controls.NOTE_LEFT;
            ClientPrefs.keyBinds.set('note_left', [-2, 999999999]);
            ClientPrefs.reloadControls();
        })",
     "press A\nwait 0.3\npress LEFT\nwait 0.5"},
    {"a sound without a sound", "scripts/it.hx", R"(
        function create() {
            var s = new flixel.sound.FlxSound();
            s.time = -5; s.play(); s.time = 0 / 0; s.play(true, -1e300); s.loadEmbedded(null); s.time = -1; s.resume(); s.play();
        })"},
    {"numbers that are no places", "scripts/it.hx", R"(
        function createPost() {
            for (n in [-1, 4, 2147483647, -2147483648]) {
                for (note in game.unspawnNotes) note.noteData = n;
                for (strum in game.strumLineNotes.members) strum.noteData = n;
                PlayState.storyDifficulty = n;
                game.boyfriend.animation.frameIndex = n;
                game.boyfriend.animation.curAnim.curFrame = n;
                game.iconP1.animation.curAnim.curFrame = n;
                game.curSection = n;
            }
        })",
     "wait 2"},
    {"lists that change while somebody walks them", "scripts/it.hx", R"(
        function onSpawnNote(n) { game.notes.clear(); game.unspawnNotes.resize(1); }
        function update(e) { game.members.resize(5); game.members.reverse(); })",
     "wait 4", "wait 1"},
    {"timers and tweens that are none", "scripts/it.hx", R"(
        function create() for (what in [null, 5, new FlxSprite()]) {
            FlxTimer.globalManager._timers.push(what);
            FlxTween.globalManager._tweens.push(what);
        })"},
    {"ends in the middle", "scripts/it.hx", R"(
        function update(e) { script.destroy(); game.haxeArray.resize(0); game.luaArray = null; })"},
    {"a Lua script that removes itself", "scripts/it.lua", R"(
        function onCreate() runTimer('x', 0.1, 3) end
        function onTimerCompleted() removeLuaScript('scripts/it') setProperty('luaArray', nil) end
        function onUpdate() removeLuaScript('scripts/it') end)"},
};
// Makes one test of each entry, and googletest wants the names from nameOfAttack to be unique
// here, so a new entry needs a name of its own. When changing numbers, keep the extremes:
// 2147483647 and -2147483648 are the ends of a 32-bit int, where adding or subtracting one
// overflows, and 0 / 0 gives NaN, which fails every ordered comparison.
INSTANTIATE_TEST_SUITE_P(HoldNoFreedMemory, Attacks, testing::ValuesIn(onMemory), nameOfAttack);
