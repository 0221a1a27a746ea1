/*
 * Runs scripts and files that break the screen being shown or one that comes later, as data for
 * the parameterised Attacks tests. Where an entry has two strings of steps after its text, the
 * second mostly walks on through the menus with key presses, so that reaching a named screen shows
 * the game still answers. Some scripts hook themselves to global signals and not to one screen, so
 * their errors go along from screen to screen. Others put a folder where a file is expected, or a
 * file whose text is no picture.
 */
#include "attacks/attack.h"

// Each breaks a screen, and the player gets back to the menus.
static const Attack onScreens[] = {
    {"nothing where the game needs something", "scripts/it.hx", R"(
        function createPost() {
            for (name in ['game', 'stage', 'cameras', 'bitmap', 'sound', 'inputs', 'signals', 'keys', 'mouse', 'gamepads'])
                Type.resolveClass('Ref' + 'lect').setProperty(FlxG, name, null);
            FlxTween.globalManager = null; FlxTimer.globalManager = null;
            lime.app.Application.current.window = null; lime.app.Application.current = null;
            PlayerSettings.player1 = null;
            CoolUtil.difficulties = null; WeekData.weeksList = 'none'; Paths.globalMods = null;
            game.members = null; game.unspawnNotes = 5;
        })"},
    {"a song that is broken by a script which removes itself", "scripts/it.lua", R"(
        function onBeatHit() setProperty('iconP1', nil) setProperty('scoreTxt', nil) removeLuaScript('scripts/it') end)",
     "until FreeplayState 10", "wait 0.5\npress ESCAPE\nuntil MainMenuState 5"},
    {"a song that is thrown away", "scripts/it.hx", R"(
        function update(e) { PlayState.SONG = null; game.boyfriend = null; game.notes = null; game.destroy(); })",
     "until FreeplayState 10", "wait 0.5\npress ESCAPE\nuntil MainMenuState 5"},
    {"a song that never begins", "scripts/it.lua", "function onCreatePost() restartSong(true) end",
     "until FreeplayState 10", "wait 0.5\npress ESCAPE\nuntil MainMenuState 5"},
    {"a countdown that never ends", "scripts/it.lua", "function onCountdownStarted() restartSong(true) end",
     "until FreeplayState 30", "wait 0.5\npress ESCAPE\nuntil MainMenuState 5"},
    {"an error in every frame of every screen", "scripts/it.hx", R"(
        function f(a) throw 'again';
        function create() {
            FlxG.signals.preUpdate.add(f); FlxG.signals.postStateSwitch.add(f); FlxG.signals.postUpdate.add(f);
            FlxG.stage.addEventListener('enterFrame', f);
            lime.app.Application.current.window.onResize.add(f);
        })"},
    {"a sheet description that is a folder", "images/alphabet.xml/nothing", ""},
    {"a list of weeks that is a folder", "weeks/weekList.txt/nothing", ""},
    {"sheets that are none", "images/alphabet.png", "no picture"},
    {"a main menu that breaks", "states/extendable/MainMenuState.hx", R"(
        function update(e) { state.members.resize(0); state.camFollow = null; state.menuItems = null; state.magenta = null; })",
     "wait 1",
     "press ENTER\nwait 0.5\npress UP\npress ENTER\nuntil FreeplayState 5\nwait 0.5\npress ESCAPE\n"
     "until MainMenuState 5\nwait 3\npress ENTER\nuntil StoryMenuState 5"},
    {"a mod that switches others off in the menu", "scripts/it.hx", R"(
        function create() {
            var lasting = new kavo.TembraHX('
                function choose() {
                    if (FlxG.state.modsList == null) return;
                    FlxG.state.modsList[0][1] = false;
                    FlxG.state.buttonDisableAll.onClick();
                    FlxG.state.saveTxt();
                    FlxG.state.canExit = false;
                }', function(script) {}, 1);
            FlxG.signals.preUpdate.add(lasting.runFunc.bind('choose', []));
        })",
     "wait 1",
     "press ENTER\nwait 0.5\npress UP\npress ENTER\nuntil FreeplayState 5\nwait 0.5\npress ESCAPE\n"
     "until MainMenuState 5\nwait 1\nset MainMenuState.curSelected 2\npress ENTER\nuntil ModsMenuState 5\n"
     "wait 0.1\npress ESCAPE\nuntil MainMenuState 5"},
    {"a menu that hangs", "states/override/FreeplayState.hx", "function update(e) while (true) {}", "wait 1",
     "press ENTER\nwait 0.5\npress UP\npress ENTER\nwait 3\npress F8\nwait 2"},
    {"screens that are none", "scripts/it.hx", R"(
        function update(e) { FlxG.switchState(null); FlxG.switchState(FlxG.state); game.openSubState(null); })",
     "wait 0.2"},
};
// The order inside the scripts matters. The Lua script that removes itself first sets both
// properties to nil, since the damage has to be done while it still runs. The script for the mods
// menu is called before every update and returns at once while the state has no modsList, so it
// acts only when that menu is open, and there it also sets canExit to false before ESCAPE is
// pressed. The override of FreeplayState never returns from update, so no later frame can come
// unless something outside the script ends the loop.
INSTANTIATE_TEST_SUITE_P(LeaveEveryScreenAWayBack, Attacks, testing::ValuesIn(onScreens), nameOfAttack);
